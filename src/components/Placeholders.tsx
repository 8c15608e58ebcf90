import type { ReactNode } from 'react';
import { ActivityIndicator, Animated, type DimensionValue, StyleSheet, View } from 'react-native';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { useLoopAnimation } from './animation';
import { Text } from './Text';

/** A list, a details page or a whole page loads. */
export function PlaceholderLoader({ text }: { text: string }) {
  return <Waiting size="large" text={text} />;
}

/** The same with a small spinner. */
export function LoadPlaceholderSmall({ text }: { text: string }) {
  return <Waiting size="small" text={text} />;
}

function Waiting({ size, text }: { size: 'large' | 'small'; text: string }) {
  return (
    <View
      accessibilityLiveRegion="polite"
      style={[styles.loadingPlaceholder, size === 'small' && { minHeight: 0 }]}
    >
      <ActivityIndicator
        color={Colors.black}
        size={size}
        accessibilityLabel={text || t('AppContainer.loading')}
      />
      {text !== '' && (
        <Text adjustsFontSizeToFit style={styles.loadingPlaceholderText}>
          {text}
        </Text>
      )}
    </View>
  );
}

/** A card, a graph or a row loads: a picture and three lines keep its place. */
export function PlaceholderWithMedia() {
  return (
    <Fading>
      <View style={blocks.media} />
      <View style={blocks.lines}>
        <View style={[blocks.line, { width: 80 }]} />
        <View style={[blocks.line, { width: '90%' }]} />
        <View style={[blocks.line, { width: 80 }]} />
      </View>
    </Fading>
  );
}

/** A single value loads. */
export function TextPlaceholder({ width, height }: { width: DimensionValue; height: number }) {
  return (
    <Fading>
      <View style={[blocks.line, { borderRadius: height / 2, height, width }]} />
    </Fading>
  );
}

function Fading({ children }: { children: ReactNode }) {
  const opacity = useLoopAnimation(1600).interpolate({ inputRange: [0, 0.5, 1], outputRange: [1, 0.4, 1] });
  return (
    <Animated.View
      accessibilityElementsHidden
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[blocks.fading, { opacity }]}
    >
      {children}
    </Animated.View>
  );
}

const blocks = StyleSheet.create({
  fading: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  media: { backgroundColor: Colors.grey1, borderRadius: 10, height: 44, width: 44 },
  lines: { flex: 1, gap: 8 },
  line: { backgroundColor: Colors.grey1, borderRadius: 5, height: 9 },
});
