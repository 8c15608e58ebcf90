import { Image, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { ImageCatalog } from 'src/assets/icons';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { ModalInTurn } from './ModalInTurn';
import { Text } from './Text';

interface Props {
  /** Milliseconds for one turn. */
  duration?: number;
  showMessage?: boolean;
  textMessage?: string;
}

/** Covers the screen while the app does what cannot be interrupted. */
export function LoadingSpinnerModal({ duration = 1000, showMessage, textMessage }: Props) {
  const message = textMessage || t('AppContainer.loading');
  return (
    <ModalInTurn transparent animationType="fade" visible>
      <View accessibilityViewIsModal style={styles.eulaModalContainer}>
        <Animated.View
          accessible
          accessibilityRole="progressbar"
          accessibilityLabel={message}
          style={{ ...turn, animationDuration: duration }}
        >
          <Image source={ImageCatalog.loader} style={styles.heightWidth50} />
        </Animated.View>
        {showMessage && <Text style={styles.centerTextWhite}>{message}</Text>}
      </View>
    </ModalInTurn>
  );
}

const turn = {
  animationName: { from: { transform: [{ rotate: '0deg' }] }, to: { transform: [{ rotate: '360deg' }] } },
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
} as const;
