import { PixelRatio, Platform, type TextStyle } from 'react-native';
import { appWindow } from 'src/platform/appWindow';
import { fontStyle } from 'src/platform/font';
import { IOS } from './constants';

export const { width: windowWidth, height: windowHeight } = appWindow;

const fontScale = PixelRatio.getFontScale();
export const platformFactor = Platform.OS === IOS ? 1.1 : 1;

/**
 * Follows a larger system font, capped so that layouts don't break. A smaller one is left to the system, which scales
 * every text once more.
 */
export function fontSize(base: number): number {
  return base * Math.min(platformFactor, Math.max(fontScale, 1));
}

/** Colours by purpose. `Colors` has the ones that stand for a state, such as a resource's status. */
export const Palette = {
  background: '#F9F7F4',
  card: '#FFFFFF',
  border: '#E4E0D9',
  text: '#222222',
  secondaryText: '#615C55',
  surface: '#ECE8E1',
  header: '#222222',
  panel: '#312D2A',
  action: '#4C835C',
  /** Behind the icon of the active tab. */
  actionTint: '#E6EFE8',
  danger: '#D0543F',
  link: '#0572CE',
  /** Dims the screen behind a dialog. */
  backdrop: 'rgba(0,0,0,0.5)',
} as const;

const { background, card, border, text, secondaryText, surface, header, panel, action, danger, link } =
  Palette;

export const Spacing = { xxs: 2, xs: 4, s: 8, m: 12, l: 16, xl: 20, xxl: 24 } as const;
export const Radius = { field: 8, banner: 12, card: 14, dialog: 18 } as const;
/** Between the screen's edge and a page's cards and texts. */
export const PAGE_MARGIN = 20;
/** The minimum width and height of a touch target. */
export const MIN_TOUCH_SIZE = 44;
export const PRESSED_OPACITY = 0.7;
export const PRESSED_OPACITY_ON_DARK = 0.3;

export const Colors = {
  black: text,
  black1: header,
  white: card,

  grey3: background,
  /** Chevrons and field borders. */
  grey4: '#8C8780',
  darkGray1: '#3D3935',
  darkGray2: '#AEAEAE',
  darkGray3: '#717171',
  lightgray: '#D3D3D3',
  lightgray2: border,
  lightgray4: '#EFEFEF',
  lightgray5: '#E9E5DE',
  greyPurple: '#7B7593',

  green: '#5F7D4F',
  green1: '#6A9D67',
  lightGreen: action,

  blue: link,
  informationalBlue: '#0E7295',
  lightblue: '#3396FF',
  lightblue2: link,
  paleBlue: '#E4F1F7',
  realBlue: '#0000FF',
  textBlue: '#00688C',
  vibrantBlue: '#0081EB',

  tomato: danger,
  deepBrownAndRed: panel,
  lightRed: '#C0533F',
  paleRed: '#FFEBE8',
  textRed: '#B3311F',

  darkYellow: '#DEB068',
  paleYellow: '#FCEFCB',
  textYellow: '#89723F',

  // Nothing reads these, so changing one has no effect.
  whiteBorder: border,
  zeroOpacity: 'rgba(0,0,0,0)',
  grey: secondaryText,
  grey1: surface,
  grey2: border,
  darkGray: secondaryText,
  lightgray1: background,
  lightgray3: surface,
  darkBlue: '#00688C',
  lightblue1: '#E4F1F7',
  darkRed: '#B3311F',
} as const;

export const Fonts = {
  velkorSansRegular: 'VelkorSans-Regular',
  velkorSansBold: 'VelkorSans-Bold',
  velkorSansSemiBold: 'VelkorSans-SemiBold',
  velkorSansLight: 'VelkorSans-Light',
  helveticaNeue: 'Helvetica Neue',
} as const;

export const light = fontStyle(Fonts.velkorSansLight, '300');
export const regular = fontStyle(Fonts.velkorSansRegular, '400');
export const semiBold = fontStyle(Fonts.velkorSansSemiBold, '600');
export const bold = fontStyle(Fonts.velkorSansBold, '700');

export function font(size: number, weight: TextStyle = regular, color: string = text): TextStyle {
  return { ...weight, fontSize: fontSize(size), color };
}

/** Body text, with a larger line height. */
export function paragraph(size: number, color: string = secondaryText): TextStyle {
  return { ...font(size, regular, color), lineHeight: Math.round(fontSize(size) * 1.4) };
}

/** Text styles by purpose. */
export const Typography = {
  pageTitle: font(20, bold),
  dialogTitle: font(16, bold),
  sectionTitle: font(15, semiBold),
  rowTitle: font(14, semiBold),
  body: font(14),
  paragraph: paragraph(14),
  label: font(13, semiBold),
  fieldLabel: font(12, regular, secondaryText),
  caption: font(13, regular, secondaryText),
  link: font(13, semiBold, link),
  button: font(15, semiBold),
} satisfies Record<string, TextStyle>;
