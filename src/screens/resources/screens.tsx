import type { ScreenProps } from 'src/components/navigators';
import type { ResourceDetailsRoute, ResourceListRoute } from 'src/foundation/routes';
import { ResourceDetailsView } from './details/ResourceDetailsView';
import { resourceKinds } from './kinds';
import { ResourceListView } from './list/ResourceListView';
import type { ResourceType } from './records';

const list = (type: ResourceType) => (props: ScreenProps<ResourceListRoute>) => (
  <ResourceListView kind={resourceKinds[type]} navigation={props.navigation} params={props.route.params} />
);

/** The key makes sure that a screen that is given another resource keeps nothing of the previous one. */
const details =
  (type: ResourceType) =>
  ({ navigation, route: { params } }: ScreenProps<ResourceDetailsRoute>) => (
    <ResourceDetailsView
      key={[params.region, params.id, params.bucketName].join()}
      kind={resourceKinds[type]}
      navigation={navigation}
      params={params}
    />
  );

export const VDWListScreen = list('VDW');
export const VTPListScreen = list('VTP');
export const BlockVolumesListScreen = list('BlockVolume');
export const LoadBalancersListScreen = list('LoadBalancer');
export const ObjectStorageListScreen = list('ObjectStorage');
export const InstanceListScreen = list('Compute');

export const VDWDetailsScreen = details('VDW');
export const VTPDetailsScreen = details('VTP');
export const BlockStorageDetailsScreen = details('BlockVolume');
export const LoadBalancerDetailsScreen = details('LoadBalancer');
export const ObjectStorageDetailsScreen = details('ObjectStorage');
export const ComputeDetailsScreen = details('Compute');
