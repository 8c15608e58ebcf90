import { Image, type ImageSourcePropType, Pressable, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { RESOURCESPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import {
  type ResourceListParams,
  type ResourceListRoute,
  resourceListRoutes,
  STACK_ROOT,
} from 'src/foundation/routes';
import { PRESSED_OPACITY, styles } from 'src/foundation/theme';
import { EventType, postAnalytics } from 'src/telemetry';
import { SectionHeader } from '../SectionHeader';

const cards = [
  ['HomeScreen.compute', 'resourceCompute', resourceListRoutes.instances],
  ['HomeScreen.vtp', 'resourceVTP', resourceListRoutes.vtp],
  ['HomeScreen.vdw', 'resourceVDW', resourceListRoutes.vdw],
  ['HomeScreen.loadBalancer', 'resourceLoadBalancer', resourceListRoutes.loadBalancers],
  ['HomeScreen.blockStorage', 'resourceBlockStorage', resourceListRoutes.blockVolumes],
  ['HomeScreen.objectStorage', 'resourceObjectStorage', resourceListRoutes.objectStorage],
] as const;

/** The home screen's shortcuts to the resource lists. */
export function ResourceCards({ navigation }: { navigation: AppNavigation }) {
  return (
    <>
      <SectionHeader title={t('HomeScreen.resourceTypes')} />
      <View style={styles.resourceContainer}>
        {cards.map(([title, image, route]) => (
          <ResourceCard
            key={route}
            title={t(title)}
            resource={ImageCatalog[image]}
            navigation={navigation}
            navigationRoute={route}
          />
        ))}
      </View>
    </>
  );
}

interface Props {
  title: string;
  resource: ImageSourcePropType;
  navigation: AppNavigation;
  navigationRoute: ResourceListRoute;
}

function ResourceCard({ title, resource, navigation, navigationRoute }: Props) {
  function open() {
    postAnalytics(title, EventType.CLICK_EVENT);
    const params: ResourceListParams = { screenDisplayName: navigationRoute, homepageView: true };
    // Replaces whatever the tab showed before: a new list, with only the resources menu under it.
    navigation.navigate(RESOURCESPAGE, {
      state: { routes: [{ name: STACK_ROOT }, { name: navigationRoute, params }] },
    });
  }
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      testID={title}
      onPress={open}
      style={({ pressed }) => [styles.box, pressed && { opacity: PRESSED_OPACITY }]}
    >
      <Image source={resource} style={styles.logo} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.resourceText}>
        {title}
      </Text>
    </Pressable>
  );
}
