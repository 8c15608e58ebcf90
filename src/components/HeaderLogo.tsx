/*
 * Wraps an image in one accessible element with a translated label, so that a screen reader
 * announces it as a single image.
 */
import { Image, type ImageSourcePropType, type StyleProp, View, type ViewStyle } from 'react-native';
import { t } from 'src/foundation/i18n';

export function HeaderLogo({ source, style }: { source: ImageSourcePropType; style?: StyleProp<ViewStyle> }) {
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={t('AccessibilityLabelsAndHints.headerLogo')}
      style={style}
    >
      <Image source={source} />
    </View>
  );
}
