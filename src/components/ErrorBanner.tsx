import { Image, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

interface Props {
  message: string;
  /** All is well: the message is no failure. */
  positive?: boolean;
  testID?: string;
  accessibilityLabel?: string;
}

/** Takes the place of a card's content when there is none, or when it could not be told. */
export function ErrorBanner({ message, positive, testID, accessibilityLabel }: Props) {
  return (
    <View style={styles.errorBanner}>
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
