import { ActivityIndicator, Image, StatusBar, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Colors, styles } from 'src/foundation/theme';
import { Text } from './Text';

/** Fills the screen while the session loads or the customer is signed in. */
export function LoadingScreen({ text }: { text: string }) {
  return (
    <View style={[styles.container, styles.justifyAlignCenter]}>
      <StatusBar barStyle="dark-content" />
      <Image source={ImageCatalog.headerLogoBlack} accessible={false} />
      <View style={styles.loadingPlaceholder} accessibilityLiveRegion="polite">
        <ActivityIndicator accessibilityLabel={text} color={Colors.black} />
        <Text adjustsFontSizeToFit style={styles.loadingPlaceholderText}>
          {text}
        </Text>
      </View>
    </View>
  );
}
