import { ActivityIndicator, Image, StatusBar, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Colors, styles } from 'src/foundation/theme';
import { Text } from './Text';

/** A full-screen loading view, shown during sign-in and the session load. */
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
