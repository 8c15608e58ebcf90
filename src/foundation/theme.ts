// With inline requires, `styles.ts` is evaluated on first use. The launch page doesn't use it.
export { styles } from './styles';
export {
  Colors,
  Fonts,
  fontSize,
  MIN_TOUCH_SIZE,
  PAGE_MARGIN,
  Palette,
  PRESSED_OPACITY,
  PRESSED_OPACITY_ON_DARK,
  Radius,
  Spacing,
  Typography,
  windowHeight,
  windowWidth,
} from './tokens';
