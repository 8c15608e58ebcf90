import { Image, type ImageSourcePropType, Pressable, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { RESOURCESPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { type ResourceListRoute, resourceListRoutes } from 'src/foundation/routes';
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
    navigation.navigate(RESOURCESPAGE, {
      screen: navigationRoute,
      params: { screenDisplayName: navigationRoute, homepageView: true },
      // Keep the resources menu under the list, and go back to the list if the stack already has it.
      initial: false,
      pop: true,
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
