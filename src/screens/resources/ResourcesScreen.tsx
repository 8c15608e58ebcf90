import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { rowPosition } from 'src/components/Card';
import { CompartmentPicker } from 'src/components/CompartmentPicker';
import { ListRow } from 'src/components/ListRow';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { Text } from 'src/components/Text';
import { RESOURCESPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { resourceListRoutes } from 'src/foundation/routes';
import { PAGE_MARGIN, Spacing, styles, Typography } from 'src/foundation/theme';

const { instances, blockVolumes, objectStorage, loadBalancers, vtp, vdw } = resourceListRoutes;

const RESOURCESTYPES = [
  { title: t('ResourcesTypes.compute'), data: [instances], image: ImageCatalog.resourceCompute },
  { title: t('ResourcesTypes.blockStorage'), data: [blockVolumes], image: ImageCatalog.resourceBlockStorage },
  {
    title: t('ResourcesTypes.objectStorage'),
    data: [objectStorage],
    image: ImageCatalog.resourceObjectStorage,
  },
  { title: t('ResourcesTypes.networking'), data: [loadBalancers], image: ImageCatalog.resourceLoadBalancer },
  { title: t('ResourcesTypes.database'), data: [vtp, vdw], image: ImageCatalog.resourceDatabase },
];

/** The first screen of the Resources tab: a menu of the resource kinds. */
export function ResourcesScreen({ navigation }: { navigation: AppNavigation }) {
  return (
    <PageFrame page={RESOURCESPAGE} navigation={navigation}>
      <View style={styles.container}>
        <BackButtonHeader title={t('ScreenRoutes.Resources')} navigation={navigation} />
        <ScrollView contentContainerStyle={styles.listItems}>
          <CompartmentPicker />
          {RESOURCESTYPES.map(({ title, data, image }) => (
            <View key={title}>
              <View accessible accessibilityRole="header" style={local.heading}>
                <Image source={image} style={styles.sectionListHeaderIcon} />
                <Text style={Typography.sectionTitle}>{title}</Text>
              </View>
              {data.map((route, index) => (
                <ListRow
                  key={route}
                  title={route}
                  testID={route}
                  position={rowPosition(index, data.length)}
                  onPress={() => navigation.navigate(route, { screenDisplayName: route })}
                />
              ))}
            </View>
          ))}
        </ScrollView>
      </View>
    </PageFrame>
  );
}

const local = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.s,
    paddingHorizontal: PAGE_MARGIN,
    paddingTop: Spacing.l,
    paddingBottom: Spacing.s,
  },
});
