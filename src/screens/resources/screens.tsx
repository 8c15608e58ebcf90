/*
 * Connects the routes of the resource lists and details pages to two shared views. Both screens
 * turn the name of their route into a resource kind through one lookup, and pass navigation and
 * params on unchanged.
 */
import type { ScreenProps } from 'src/components/navigators';
import type { ResourceDetailsRoute, ResourceListRoute } from 'src/foundation/routes';
import { ResourceDetailsView } from './details/ResourceDetailsView';
import { type ResourceKind, resourceKinds } from './kinds';
import { ResourceListView } from './list/ResourceListView';

/**
 * A kind matches by its list route or its details route, so both screens can share the lookup. A
 * route that belongs to no kind throws during render.
 */
function kindOf(route: ResourceListRoute | ResourceDetailsRoute): ResourceKind {
  const kind = Object.values(resourceKinds).find(
    ({ list, details }) => list.route === route || details.route === route,
  );
  if (!kind) throw new Error(`No resource kind has the route "${route}".`);
  return kind;
}

export function ResourceListScreen({ navigation, route: { name, params } }: ScreenProps<ResourceListRoute>) {
  return <ResourceListView kind={kindOf(name)} navigation={navigation} params={params} />;
}

/** The key makes sure that a screen that is given another resource keeps nothing of the previous one. */
export function ResourceDetailsScreen({
  navigation,
  route: { name, params },
}: ScreenProps<ResourceDetailsRoute>) {
  return (
    <ResourceDetailsView
      key={[params.region, params.id, params.bucketName].join()}
      kind={kindOf(name)}
      navigation={navigation}
      params={params}
    />
  );
}
