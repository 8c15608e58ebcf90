import type { ReactNode } from 'react';
import { ActivityIndicator, Animated, type DimensionValue, StyleSheet, View } from 'react-native';
import { t } from 'src/foundation/i18n';
import { Colors, Palette, Spacing, styles } from 'src/foundation/theme';
import { useLoopAnimation } from './animation';
import { Text } from './Text';

const PULSE_DURATION_MS = 1600;

/** A large spinner with a text, for a list or a whole screen. */
export function PlaceholderLoader({ text }: { text: string }) {
  return <Spinner size="large" text={text} />;
}

/** A small spinner with a text. */
export function LoadPlaceholderSmall({ text }: { text: string }) {
  return <Spinner size="small" text={text} />;
}

function Spinner({ size, text }: { size: 'large' | 'small'; text: string }) {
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

/** A skeleton for a card, graph or row: an image and three lines. */
export function PlaceholderWithMedia() {
  return (
    <Pulse>
      <View style={local.media} />
      <View style={local.lines}>
        <View style={[local.line, { width: 80 }]} />
        <View style={[local.line, { width: '90%' }]} />
        <View style={[local.line, { width: 80 }]} />
      </View>
    </Pulse>
  );
}

/** A skeleton for a single value. */
export function TextPlaceholder({ width, height }: { width: DimensionValue; height: number }) {
  return (
    <Pulse>
      <View style={[local.line, { borderRadius: height / 2, height, width }]} />
    </Pulse>
  );
}

function Pulse({ children }: { children: ReactNode }) {
  const opacity = useLoopAnimation(PULSE_DURATION_MS).interpolate({
    inputRange: [0, 0.5, 1],
    outputRange: [1, 0.4, 1],
  });
  return (
    <Animated.View
      accessibilityElementsHidden
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[local.pulse, { opacity }]}
    >
      {children}
    </Animated.View>
  );
}

const local = StyleSheet.create({
  pulse: { alignItems: 'center', flexDirection: 'row', gap: Spacing.m },
  media: { backgroundColor: Palette.surface, borderRadius: 10, height: 44, width: 44 },
  lines: { flex: 1, gap: Spacing.s },
  line: { backgroundColor: Palette.surface, borderRadius: 5, height: 9 },
});
