/*
 * Shows the introduction cards as full-width pages of a horizontal pager, with a row of indicators
 * below. One animated value links the two: scrolling writes the position to it, counted in pages,
 * and each indicator derives its opacity from it. The indicators therefore follow the finger
 * without a state update.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Image, ScrollView, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { launchStyles as styles } from 'src/foundation/launchStyles';
import { Colors, windowWidth } from 'src/foundation/theme';
import { tabStop } from 'src/platform/keyboard';
import { pageOnMouseDrag } from 'src/platform/mousePaging';

/**
 * The text is the React key in both loops, so no two cards may share one. The texts are looked up
 * once, when the module loads.
 */
const cards = [
  { image: ImageCatalog.launchPageHomeView, text: t('LaunchPage.monitor') },
  { image: ImageCatalog.launchPageResourcesView, text: t('LaunchPage.resourcesView') },
];

/** The swipeable introduction on the launch page. */
export function LaunchCarousel() {
  // The initializer runs on the first render only, so later renders keep the same animated value.
  const [position] = useState(() => new Animated.Value(0));
  const pager = useRef<ScrollView>(null);
  // The ref is set by the time the effect runs. What `pageOnMouseDrag` returns becomes the cleanup
  // on unmount.
  useEffect(() => pageOnMouseDrag(pager.current), []);
  return (
    <View style={styles.launchCentralView}>
      <ScrollView
        {...tabStop}
        ref={pager}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => position.setValue(nativeEvent.contentOffset.x / windowWidth)}
      >
        {cards.map(({ image, text }) => (
          <View key={text} style={{ flexGrow: 1, width: windowWidth }}>
            <View style={{ flexGrow: 1 }}>
              <View style={[StyleSheet.absoluteFill, local.imageArea]}>
                <Image accessible={false} source={image} style={[styles.launchImage, local.image]} />
              </View>
            </View>
            <View style={[styles.launchcentralTextView, local.bar]}>
              <Text style={styles.launchcentralText}>{text}</Text>
            </View>
          </View>
        ))}
      </ScrollView>
      <View style={[styles.launchScrollIndicatorView, local.bar]}>
        {cards.map(({ text }, index) => {
          // At an offset of 200 in a window 400 wide, the position is 0.5, and the indicators of
          // cards 0 and 1 both get 0.65. At position 1 they get 0.3 and 1. Without the clamp, an
          // indicator two pages away would fall below zero.
          const opacity = position.interpolate({
            inputRange: [index - 1, index, index + 1],
            outputRange: [0.3, 1, 0.3],
            extrapolate: 'clamp',
          });
          return <Animated.View key={text} style={[styles.launchScrollIndicator, { opacity }]} />;
        })}
      </View>
    </View>
  );
}

const local = StyleSheet.create({
  imageArea: { alignItems: 'center', overflow: 'hidden' },
  /** The negative margin tucks the phone image behind the caption bar. A short screen shows only its top. */
  image: { marginBottom: -40, marginTop: 'auto' },
  bar: { backgroundColor: Colors.black1 },
});
