import { useState } from 'react';
import { Image } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { PickerList } from 'src/components/PickerList';
import { Text } from 'src/components/Text';
import { Touchable } from 'src/components/Touchable';
import { useClaims } from 'src/data';
import { ACTIONS } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { regionKeyTable } from 'src/foundation/regions';
import { store, useSection } from 'src/foundation/store';
import { PRESSED_OPACITY_ON_DARK, styles, windowWidth } from 'src/foundation/theme';
import type { RegionMapping } from 'src/foundation/types';
import { storeUserInfo, userIdOf } from 'src/foundation/userInfo';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { mapSingleRegion } from './regions';

/** The header's region button and the list that it opens. */
export function RegionPicker() {
  const { regions = [], homeRegion } = useSection(ACTIONS.RegionsSubscribed) ?? {};
  const activeRegion = useSection(ACTIONS.ActiveRegion)?.activeRegion;
  const claims = useClaims();
  const [pickerDisplayed, setPickerDisplayed] = useState(false);
  // If the region list failed to load, screens use the region that issued the token.
  const home = regionKeyTable[claims?.issuer_region ?? ''];
  const selected =
    [activeRegion, homeRegion].find((region) => region?.regionName) ??
    (home ? mapSingleRegion(home) : undefined);
  // A home region that is newer than this version is known only by its key.
  const name = selected?.friendlyName ?? selected?.regionName ?? claims?.issuer_region;

  function setPickerValue(region: RegionMapping) {
    if (claims) storeUserInfo(userIdOf(claims), { activeRegion: region });
    store.dispatch({ type: ACTIONS.ActiveRegion, payload: { activeRegion: region } });
    setPickerDisplayed(false);
  }

  function cancel() {
    setPickerDisplayed(false);
    logAllTelemetry(PageVisitMetrics.REGION_PICKER, TelemetryType.PageView);
  }

  return (
    <>
      <Touchable
        accessibilityRole="menu"
        accessibilityLabel={t('AccessibilityLabelsAndHints.selectedRegion', { regionName: name })}
        activeOpacity={PRESSED_OPACITY_ON_DARK}
        onPress={() => setPickerDisplayed(true)}
        style={styles.regionHeader}
      >
        {selected?.regionFlag ? (
          <Image source={selected.regionFlag} style={styles.regionPickerIcons} />
        ) : null}
        <Text
          numberOfLines={1}
          testID="selectedRegion"
          style={[styles.regionPickerSelectedText, { maxWidth: windowWidth / 2 }]}
        >
          {name}
        </Text>
        <Image source={ImageCatalog.arrowdown} style={styles.regionPickerdropdownArrow} />
      </Touchable>
      <PickerList
        title={t('AccessibilityLabelsAndHints.regionPicker')}
        visible={pickerDisplayed}
        rowTestID="regionList"
        rows={regions.map((region) => ({
          key: region.regionName,
          name: region.friendlyName ?? region.regionName,
          selected: region.regionName === selected?.regionName,
          icons: (
            <>
              {region.regionName === homeRegion?.regionName && <Image source={ImageCatalog.homeRegion} />}
              {region.regionName === selected?.regionName && <Image source={ImageCatalog.success} />}
            </>
          ),
          region,
        }))}
        onChoose={({ region }) => setPickerValue(region)}
        onCancel={cancel}
      />
    </>
  );
}
