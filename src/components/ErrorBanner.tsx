import { Image, View, type ViewProps } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

interface Props {
  message: string;
  /** Shows a check mark instead of the error icon and colour. */
  positive?: boolean;
  testID?: string;
  accessibilityLabel?: string;
  style?: ViewProps['style'];
}

/** Replaces a card's content when it is empty or failed to load. */
export function ErrorBanner({ message, positive, testID, accessibilityLabel, style }: Props) {
  return (
    <View style={[styles.errorBanner, style]}>
      <Image
        source={positive ? ImageCatalog.runningCheck : ImageCatalog.warning}
        style={positive ? styles.errorIconPositive : styles.errorIcon}
      />
      <Text
        accessible
        accessibilityLabel={accessibilityLabel}
        adjustsFontSizeToFit
        testID={testID}
        style={positive ? styles.errorSectionTextPositive : styles.errorSectionText}
      >
        {message}
      </Text>
    </View>
  );
}
