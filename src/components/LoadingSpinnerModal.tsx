import { Animated, Image, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { tabStop } from 'src/platform/keyboard';
import { useLoopAnimation } from './animation';
import { QueuedModal } from './QueuedModal';
import { Text } from './Text';

interface Props {
  /** Milliseconds per rotation. */
  duration?: number;
  showMessage?: boolean;
  textMessage?: string;
}

/** Blocks the screen during an operation that can't be interrupted. */
export function LoadingSpinnerModal({ duration = 1000, showMessage, textMessage }: Props) {
  const message = textMessage || t('AppContainer.loading');
  const rotate = useLoopAnimation(duration).interpolate({
    inputRange: [0, 1],
    outputRange: ['0deg', '360deg'],
  });
  return (
    <QueuedModal accessibilityLabel={message} transparent animationType="fade" visible>
      <View accessibilityViewIsModal style={styles.eulaModalContainer}>
        <Animated.View
          {...tabStop}
          accessible
          accessibilityRole="progressbar"
          accessibilityLabel={message}
          style={{ outlineWidth: 0, transform: [{ rotate }] }}
        >
          <Image source={ImageCatalog.loader} style={styles.heightWidth50} />
        </Animated.View>
        {showMessage && <Text style={styles.centerTextWhite}>{message}</Text>}
      </View>
    </QueuedModal>
  );
}
