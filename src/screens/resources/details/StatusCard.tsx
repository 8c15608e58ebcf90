import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import {
  ActivityIndicator,
  Image,
  type ImageSourcePropType,
  StyleSheet,
  type TextStyle,
  View,
} from 'react-native';
import { announceOnIOS } from 'src/components/announce';
import { Card } from 'src/components/Card';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { Colors, Palette, Spacing, styles } from 'src/foundation/theme';

interface Props {
  lifecycleState?: string;
  timeCreated: string;
  color?: string;
  icon?: ImageSourcePropType;
  styleStatus?: TextStyle;
  /** Shows a spinner in place of the icon. */
  loading: boolean;
}

export function StatusCard({ lifecycleState, timeCreated, color, icon, styleStatus, loading }: Props) {
  // The style capitalises each word, but only iOS lowers the remaining letters by itself.
  const state = lifecycleState?.toLowerCase().replaceAll('_', ' ');

  const navigation = useNavigation();
  const lastState = useRef(state);
  useEffect(() => {
    if (state && state !== lastState.current && navigation.isFocused()) announceOnIOS(state);
    lastState.current = state;
  }, [state, navigation]);

  return (
    <Card style={local.card}>
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={t('AccessibilityLabelsAndHints.resourceStatusIcon')}
        style={[local.icon, { backgroundColor: color ?? Palette.surface }]}
      >
        {loading ? (
          <ActivityIndicator aria-hidden size="large" color={Colors.white} style={styles.heightWidth50} />
        ) : (
          icon && <Image source={icon} style={styles.heightWidth50} />
        )}
      </View>
      <View style={local.texts}>
        <Text
          accessibilityRole="text"
          accessibilityLabel={lifecycleState}
          accessibilityLiveRegion="polite"
          testID={lifecycleState}
          adjustsFontSizeToFit
          numberOfLines={2}
          style={styleStatus}
        >
          {state}
        </Text>
        <Text testID={timeCreated} adjustsFontSizeToFit numberOfLines={2} style={styles.resourceStatusTime}>
          {timeCreated}
        </Text>
      </View>
    </Card>
  );
}

const local = StyleSheet.create({
  card: { flexDirection: 'row', minHeight: 88 },
  icon: { width: 88, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, justifyContent: 'center', paddingHorizontal: Spacing.l, paddingVertical: Spacing.s },
});
