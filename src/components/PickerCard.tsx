import type { Ref } from 'react';
import { Image, Pressable, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';
import { Touchable } from './Touchable';

interface Props {
  label: string;
  value: string;
  onPress: () => void;
  valueLabel?: string;
  valueTestID?: string;
  labelRef?: Ref<View>;
}

/** A picker's collapsed state: its label and selected value. */
export function PickerCard({ label, value, onPress, valueLabel, valueTestID, labelRef }: Props) {
  return (
    <View style={styles.compartmentCardContainer}>
      {/* A larger touch target. Keyboards and screen readers use the arrow button. */}
      <Pressable accessible={false} tabIndex={-1} onPress={onPress} style={styles.compartmentContent}>
        <View ref={labelRef} accessible>
          <Text style={styles.compartmentCardTitle}>{label}</Text>
        </View>
        <Text
          accessibilityLabel={valueLabel}
          accessibilityRole="text"
          ellipsizeMode="tail"
          numberOfLines={2}
          testID={valueTestID}
          style={styles.cardTextStyle}
        >
          {value}
        </Text>
      </Pressable>
      <Touchable
        accessibilityRole="button"
        accessibilityLabel={label + t('Common.dropdown')}
        onPress={onPress}
        style={styles.touchArea}
      >
        <Image source={ImageCatalog.arrowdownBlack} />
      </Touchable>
    </View>
  );
}
