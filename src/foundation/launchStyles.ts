/*
 * Builds the launch page's look from the shared design tokens, once, when the module is first
 * evaluated. The picture takes half of the window in each direction and keeps its proportions: a
 * window of 400 by 800 gives an image of 200 by 400 with an aspect ratio of 0.5. A later rotation
 * or resize does not change these values.
 */
import { StyleSheet } from 'react-native';
import { bold, font, Palette, paragraph, Spacing, semiBold, windowHeight, windowWidth } from './tokens';

/**
 * `card` goes into the header and text styles and also fills the button and the scroll indicator,
 * so another colour here changes them all together.
 */
const { card, panel } = Palette;

/** The launch page's styles. They are apart from the others, so that the app starts without evaluating those. */
export const launchStyles = StyleSheet.create({
  launchContainer: { flex: 1, backgroundColor: panel },
  launchbackgroundImage: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  launchimageSection: { paddingHorizontal: 28, paddingTop: Spacing.xxl },
  launchcentralHeaderView: { paddingHorizontal: 28, paddingTop: Spacing.s },
  launchcentralHeader: { ...font(38, bold, card), letterSpacing: -1 },
  launchCentralView: { flex: 1, marginTop: Spacing.xxl },
  // An image's intrinsic height would override the aspect ratio.
  launchImage: {
    aspectRatio: windowWidth / windowHeight,
    width: windowWidth / 2,
    height: windowHeight / 2,
    resizeMode: 'contain',
  },
  launchcentralTextView: { width: windowWidth, paddingHorizontal: 28, paddingTop: Spacing.xl },
  launchcentralText: { ...paragraph(16, card), textAlign: 'center' },
  launchScrollIndicatorView: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.s,
    paddingTop: Spacing.l,
    paddingBottom: Spacing.xl,
  },
  launchScrollIndicator: { width: 8, height: 8, borderRadius: 4, backgroundColor: card },
  launchloginScreenButton: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 56,
    paddingHorizontal: Spacing.xl,
    marginHorizontal: 28,
    marginBottom: 32,
    borderRadius: 28,
    backgroundColor: card,
  },
  launchloginText: font(20, semiBold),
});
