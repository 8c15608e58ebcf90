import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type ColorValue, Image, type ImageSourcePropType, Pressable, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { suppressClickAfterSwipe } from 'src/platform/swipes';

/** How far the action slides in from the right. */
const SLIDE_DISTANCE = 192;
/** Releasing after a drag this long opens the row. */
const OPEN_THRESHOLD = 40;
const DISABLED_OPACITY = 0.7;

interface Props<Item> {
  item: Item;
  removeFunction: (id: Item extends { id: infer Id } ? Id : never) => void;
  height: number;
  index: number;
  dismissIcon: ImageSourcePropType;
  dismissColor?: ColorValue;
  disabled?: boolean;
  children: ReactNode;
}

/** Only one row in the app is open at a time. */
let lastOpened: { index: number; row: SwipeableMethods | null } | undefined;

/** A row that reveals one action when swiped to the left. */
export function SwipeableRow<Item extends { id: unknown }>(props: Props<Item>) {
  const {
    item,
    removeFunction,
    height,
    index,
    dismissIcon,
    dismissColor = Colors.tomato,
    disabled = false,
  } = props;
  const [isOpen, setIsOpen] = useState(false);
  const row = useRef<SwipeableMethods>(null);

  const content = useRef<View>(null);
  const wasSwiped = useRef(false);
  const onDragStart = () => {
    wasSwiped.current = true;
  };
  useEffect(() => suppressClickAfterSwipe(content.current, wasSwiped), []);

  function onWillOpen() {
    setIsOpen(true);
    if (lastOpened && lastOpened.index !== index) lastOpened.row?.close();
    lastOpened = { index, row: row.current };
  }

  function closeManually() {
    setIsOpen(false);
    row.current?.close();
  }

  return (
    <Swipeable
      ref={row}
      friction={2}
      rightThreshold={OPEN_THRESHOLD}
      overshootRight={false}
      onSwipeableOpenStartDrag={onDragStart}
      onSwipeableCloseStartDrag={onDragStart}
      onSwipeableWillOpen={onWillOpen}
      onSwipeableWillClose={() => setIsOpen(false)}
      renderRightActions={(progress) => (
        <View
          aria-hidden={!isOpen}
          accessibilityElementsHidden={!isOpen}
          importantForAccessibility={isOpen ? 'auto' : 'no-hide-descendants'}
          style={{ minHeight: height }}
        >
          <RenderRightAction
            color={dismissColor}
            x={SLIDE_DISTANCE}
            progress={progress}
            close={closeManually}
            removeBanner={() => removeFunction(item.id as Parameters<typeof removeFunction>[0])}
            icon={dismissIcon}
            isDisabled={disabled}
            isOpen={isOpen}
          />
        </View>
      )}
    >
      <View ref={content}>{props.children}</View>
    </Swipeable>
  );
}

export default SwipeableRow;

interface ActionProps {
  color: ColorValue;
  x: number;
  /** From 0, closed, to 1, open. */
  progress: SharedValue<number>;
  close: () => void;
  removeBanner: () => void;
  icon: ImageSourcePropType;
  isDisabled: boolean;
  isOpen: boolean;
}

export function RenderRightAction({
  color,
  x,
  progress,
  close,
  removeBanner,
  icon,
  isDisabled,
  isOpen,
}: ActionProps) {
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateX: x * (1 - Math.min(Math.max(progress.value, 0), 1)) }],
  }));
  const opacity = isDisabled ? DISABLED_OPACITY : 1;
  return (
    <Animated.View
      role="group"
      accessibilityLabel={t('AccessibilityLabelsAndHints.swipeRow')}
      accessibilityHint={t('AccessibilityLabelsAndHints.swipeRowHint')}
      style={[{ flex: 1 }, slide]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('AccessibilityLabelsAndHints.remove')}
        accessibilityState={{ disabled: isDisabled }}
        disabled={isDisabled}
        tabIndex={isOpen ? 0 : -1}
        onPress={() => {
          close();
          removeBanner();
        }}
        style={[styles.rightAction, { flex: 1, backgroundColor: color, opacity }]}
      >
        <Image source={icon} style={{ opacity }} />
      </Pressable>
    </Animated.View>
  );
}
