import { I18nManager, PixelRatio, Platform, StyleSheet, type TextStyle } from 'react-native';
import { appWindow } from 'src/platform/appWindow';
import { face } from 'src/platform/face';
import { IOS } from './constants';

export const { width: windowWidth, height: windowHeight } = appWindow;

const fontScale = PixelRatio.getFontScale();
const platformFactor = Platform.OS === IOS ? 1.1 : 1;

/** Follows the system's font scale, capped so that layouts don't break. */
export function fontSize(base: number): number {
  return Math.min(base * platformFactor, base * fontScale);
}

/** Colours by purpose. `Colors` has the ones that stand for a state, such as a resource's status. */
export const Palette = {
  ground: '#F9F7F4',
  card: '#FFFFFF',
  line: '#E4E0D9',
  text: '#222222',
  quiet: '#615C55',
  surface: '#ECE8E1',
  bar: '#222222',
  panel: '#312D2A',
  action: '#4C835C',
  /** Behind the icon of the active tab. */
  actionTint: '#E6EFE8',
  danger: '#D0543F',
  link: '#0572CE',
  /** Dims the screen behind a dialog. */
  backdrop: 'rgba(0,0,0,0.5)',
} as const;

const { ground, card, line, text, quiet, surface, bar, panel, action, danger, link } = Palette;

export const Spacing = { xs: 4, s: 8, m: 12, l: 16, xl: 20, xxl: 24 } as const;
export const Radius = { field: 8, banner: 12, card: 14, dialog: 18 } as const;
/** Between the screen's edge and a page's cards and texts. */
export const PAGE_MARGIN = 20;
/** The least width and height of anything that can be pressed. */
export const MIN_TOUCH_SIZE = 44;
export const PRESSED_OPACITY = 0.7;

export const Colors = {
  black: text,
  black1: bar,
  white: card,
  whiteBorder: line,
  zeroOpacity: 'rgba(0,0,0,0)',

  grey: quiet,
  grey1: surface,
  grey2: line,
  grey3: ground,
  /** Chevrons and field borders. */
  grey4: '#8C8780',
  darkGray: quiet,
  darkGray1: '#3D3935',
  darkGray2: '#AEAEAE',
  darkGray3: '#717171',
  lightgray: '#D3D3D3',
  lightgray1: ground,
  lightgray2: line,
  lightgray3: surface,
  lightgray4: '#EFEFEF',
  lightgray5: '#E9E5DE',
  greyPurple: '#7B7593',

  green: '#5F7D4F',
  green1: '#6A9D67',
  lightGreen: action,

  blue: link,
  darkBlue: '#00688C',
  informationalBlue: '#0E7295',
  lightblue: '#3396FF',
  lightblue1: '#E4F1F7',
  lightblue2: link,
  paleBlue: '#E4F1F7',
  realBlue: '#0000FF',
  textBlue: '#00688C',
  vibrantBlue: '#0081EB',

  tomato: danger,
  darkRed: '#B3311F',
  deepBrownAndRed: panel,
  lightRed: '#C0533F',
  paleRed: '#FFEBE8',
  textRed: '#B3311F',

  darkYellow: '#DEB068',
  paleYellow: '#FCEFCB',
  textYellow: '#89723F',
} as const;

export const Fonts = {
  velkorSansRegular: 'VelkorSans-Regular',
  velkorSansBold: 'VelkorSans-Bold',
  velkorSansSemiBold: 'VelkorSans-SemiBold',
  velkorSansLight: 'VelkorSans-Light',
  helveticaNeue: 'Helvetica Neue',
} as const;

const light = face(Fonts.velkorSansLight, '300');
const regular = face(Fonts.velkorSansRegular, '400');
const semiBold = face(Fonts.velkorSansSemiBold, '600');
const bold = face(Fonts.velkorSansBold, '700');

function type(size: number, weight: TextStyle = regular, color: string = text): TextStyle {
  return { ...weight, fontSize: fontSize(size), color };
}

/** Running text, with a taller line. */
function prose(size: number, color: string = quiet): TextStyle {
  return { ...type(size, regular, color), lineHeight: Math.round(fontSize(size) * 1.4) };
}

/** Text styles by purpose. */
export const Typography = {
  pageTitle: type(20, bold),
  dialogTitle: type(16, bold),
  sectionTitle: type(15, semiBold),
  rowTitle: type(14, semiBold),
  body: type(14),
  paragraph: prose(14),
  label: type(13, semiBold),
  caption: type(13, regular, quiet),
  link: type(13, semiBold, link),
  button: type(15, semiBold),
} satisfies Record<string, TextStyle>;

/** Digits of equal width, for numbers in a column. */
const figures = { fontVariant: ['tabular-nums'] } satisfies TextStyle;

const fill = { flex: 1 } as const;
const row = { flexDirection: 'row', alignItems: 'center' } as const;
const spread = { ...row, justifyContent: 'space-between' } as const;
const centred = { alignItems: 'center', justifyContent: 'center' } as const;
const over = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;

const square = (side: number) => ({ width: side, height: side });
/** The size of the logo image. */
const wordmark = { width: 122, height: 26 } as const;
const touch = { minWidth: MIN_TOUCH_SIZE, minHeight: MIN_TOUCH_SIZE, ...centred } as const;

/** As wide as the page's margins allow. */
const wide = { marginHorizontal: PAGE_MARGIN, alignSelf: 'stretch' } as const;

const page = { ...fill, backgroundColor: ground } as const;
const surfaceOf = (backgroundColor: string, borderRadius: number = Radius.card) => ({
  backgroundColor,
  borderRadius,
});
const sheet = { ...surfaceOf(card), borderWidth: 1, borderColor: line } as const;
const wideCard = { ...sheet, ...wide } as const;
const hairline = { height: 1, backgroundColor: line } as const;

const button = (color: string, height = 48) => ({
  ...centred,
  ...surfaceOf(color, height / 2),
  minHeight: height,
  paddingHorizontal: 20,
});

/**
 * The outer 4 points of a tile's touch area have the page's colour, so that its visible edge lines up with the cards.
 */
const tile = (backgroundColor: string) => ({
  ...centred,
  ...surfaceOf(backgroundColor, 18),
  borderWidth: 4,
  borderColor: ground,
  boxShadow: `inset 0 0 0 1px ${line}`,
});

const dialogWidth = Math.min(320, windowWidth - 2 * PAGE_MARGIN);
const dialog = { ...surfaceOf(card, Radius.dialog), width: dialogWidth, padding: 24 } as const;
const dimmed = { backgroundColor: Palette.backdrop } as const;

const group = <Styles extends StyleSheet.NamedStyles<Styles>>(styles: Styles): Styles => styles;

const shared = group({
  wrapper: page,
  zIndex1000: { zIndex: 1000 },
  underline: { textDecorationLine: 'underline' },
  boldText: bold,
  centerAlignSelf: { alignSelf: 'center' },
  bottomMargin: { marginBottom: 20 },
  bottomMargin10: { marginBottom: 10 },
  rowFlexDirection: { flexDirection: 'row' },
  marginVertical2: { marginVertical: 2 },
  marginHorizontal15: { marginHorizontal: 15 },
  margin5: { margin: 5 },
  marginVertical10: { marginVertical: 10 },
  marginTop25: { marginTop: 25 },
  marginRight20: { marginRight: 20 },
  marginRight10: { marginRight: 10 },
  justifyAlignCenter: centred,
  centerWideImage: { ...wide, resizeMode: 'contain' },
  heightWidth50: square(50),
  baseText: type(13),
  boldText14: type(14, bold),
  regularText14: type(14),
  boldCenterText: { ...bold, color: text, fontSize: 17, textAlign: 'center' },
  container: page,
  flexContainerView: fill,
  flexGrowCenterJustify: { flexGrow: 1, justifyContent: 'center' },
  rowAlignCenter: row,
  padding10AllRound: { padding: 10 },
  paddingTop5: { paddingTop: 5 },
  paddingLeft12style: { paddingLeft: 12 },
  marginLeft50style: { marginLeft: 50 },
  windowHeightFifth: { height: windowHeight / 5 },
  windowHeightOneEight: { height: windowHeight / 8 },
  windowWidthHalf: { width: windowWidth / 2 },

  dividerCenterGray: { ...hairline, ...wide },
  dividerWrapper: { alignSelf: 'stretch', marginVertical: 12 },
  divider: hairline,
  infoText: Typography.paragraph,

  loadingPlaceholder: {
    ...row,
    justifyContent: 'center',
    gap: 12,
    minHeight: 72,
    paddingHorizontal: PAGE_MARGIN,
  },
  loadingPlaceholderText: { ...type(14), flexShrink: 1 },
  placeholderPadding: { padding: 16 },
});

const buttons = group({
  primaryButton: button(action),
  plainButton: button('transparent', MIN_TOUCH_SIZE),
  primaryRedButton: { backgroundColor: danger },
  primaryGreyButton: { backgroundColor: Colors.darkGray2 },
  secondaryButton: { ...button('transparent', 44), borderWidth: 1, borderColor: line },
  secondaryButtonText: type(12, semiBold),
});

const headers = group({
  backButtonHeader: { minHeight: 56, justifyContent: 'center', paddingHorizontal: 12, paddingVertical: 8 },
  homeHeaderSection: { ...spread, paddingHorizontal: PAGE_MARGIN, paddingTop: 16, paddingBottom: 8 },
  backButtonHeaderContentAlignment: { ...row, alignItems: 'flex-start', gap: 8 },
  backButtonContentHeight: { minHeight: 44 },
  backNavigationText: { ...Typography.pageTitle, flexShrink: 1 },
  headerLeftPos: { paddingLeft: 12 },
  drawerMenuButton: touch,
  footerImage: wordmark,
  aboutheaderLogo: wordmark,
  aboutimageSection: { ...centred, paddingVertical: 24 },
  outerHeader: { ...fill, ...centred, maxHeight: Platform.OS === IOS ? 100 : 70, backgroundColor: bar },
  accountsHeaderImage: wordmark,
  // Only iOS has this font.
  signInBackText: type(20, Platform.OS === IOS ? face(Fonts.helveticaNeue, '400') : regular),
  signInHeaderSection: { ...row, minHeight: 56, paddingHorizontal: 12, backgroundColor: ground },
  backButtonToastContainer: { ...over, bottom: undefined, zIndex: 1000 },
  backButtonToastCustom: { marginTop: 11 },
});

const drawer = group({
  drawerContainer: { ...fill, backgroundColor: card },
  drawerContentText: type(13, regular, quiet),
  drawerUserDetails: type(13, semiBold),
  drawerHeader: { gap: 12, paddingHorizontal: PAGE_MARGIN, paddingTop: 24, paddingBottom: 20 },
  drawerNavigationButton: { ...row, gap: 12, minHeight: 52, paddingHorizontal: PAGE_MARGIN },
  drawerElementText: { ...type(16, semiBold), flexShrink: 1 },
  drawerNavigationButtonImage: square(24),
  drawerFooter: { marginTop: 'auto', paddingHorizontal: PAGE_MARGIN, paddingVertical: 20 },
  hairline,
  headerLogo: { width: 64, height: 52 },
  drawerMenuPos: { ...touch, position: 'absolute', top: 12, right: 8 },
  resourceSection: { borderTopWidth: 1, borderTopColor: line },
});

const listEntry = { ...row, minHeight: 52, paddingHorizontal: PAGE_MARGIN } as const;

const pickers = group({
  regionPickerContainer: { ...fill, justifyContent: 'flex-end' },
  regionHeader: { ...row, ...centred, gap: 8, minHeight: 44 },
  regionPickerSelectedText: { ...type(18, semiBold, card), flexShrink: 1 },
  regionPickerBody: { width: '100%', height: windowHeight / 3, backgroundColor: panel },
  regionPickerActionButton: { ...touch, alignSelf: 'flex-end', paddingHorizontal: PAGE_MARGIN },
  regionPickerIcons: { width: 21, height: 14, borderRadius: 2 },
  pickerToggle: type(16, semiBold, Colors.lightblue),
  regionItemsContainer: { paddingBottom: 20 },
  regionItems: { ...listEntry, minHeight: 44, gap: 12 },
  regionPickerdropdownArrow: { ...square(20), tintColor: card },
  limitDropDownBody: {
    width: '100%',
    minHeight: windowHeight / 5,
    maxHeight: windowHeight / 3,
    backgroundColor: panel,
  },
  dropDownBody: { width: '100%', height: windowHeight / 3, backgroundColor: panel },
  dropDownText: { ...type(16, regular, card), flexShrink: 1 },
  dropDownSelectedText: { ...type(18, semiBold, card), flexShrink: 1 },
  accountMenuDropDownBody: { width: '100%', maxHeight: windowHeight / 5, backgroundColor: panel },
});

const compartments = group({
  imageCheckMark: square(20),
  centeredView: { ...fill, justifyContent: 'center', backgroundColor: ground },
  modalHeader: { ...type(16, bold), marginBottom: 12 },
  modalScrollView: fill,
  modalHorizontalContainer: { flexGrow: 1 },
  compartmentCardContainer: { ...wideCard, ...spread, minHeight: 64, paddingLeft: 16, paddingRight: 4 },
  compartmentCardActive: { backgroundColor: surface },
  compartmentContent: { ...fill, paddingVertical: 8 },
  compartmentCardTitle: type(12, regular, quiet),
  treeViewText: { ...type(16), paddingVertical: 12 },
  treeViewContainer: { ...fill, marginBottom: 16 },
  modalView: { ...sheet, ...fill, margin: 20, padding: 20 },
  openButton: { ...button(action), alignSelf: 'center', minWidth: 160 },
  cardTextStyle: {
    ...type(16, semiBold),
    minHeight: Platform.OS === 'android' ? 30 : 20,
    textAlignVertical: 'center',
  },
  textStyle: { ...type(15, semiBold, card), textAlign: 'center' },
  width55percent: { width: windowWidth * 0.7 },
});

const dialogs = group({
  eulaModalContainer: { ...fill, ...centred, ...dimmed },
  eulamodalview: { ...surfaceOf(card, Radius.dialog), width: windowWidth * 0.75, padding: 24 },
  eulaModalWarning: { ...row, gap: 8, marginBottom: 8 },
  eulaModalWarningHeader: Typography.dialogTitle,
  eulaModalContent: { marginBottom: 20 },
  eulaModalContentText: prose(12, Colors.darkGray1),
  eulaModalButtonView: { gap: 8 },
  eulaWarningButton: button(action),
  eulawarningbuttonText: type(12, semiBold, card),
  modalViewContainer: { ...fill, ...centred },
  modalViewBackground: { ...over, ...dimmed },
  infoModalView: dialog,
  infoGraphText: prose(12, Colors.darkGray1),
  infoCloseButton: { ...touch, alignSelf: 'flex-end' },
  infoQuickTip: Typography.dialogTitle,
  textBox: {
    ...type(14),
    width: Math.min(windowWidth - 80, dialogWidth - 48),
    minHeight: 44,
    paddingHorizontal: 12,
    marginTop: 4,
    borderWidth: 1,
    borderColor: Colors.grey4,
    borderRadius: Radius.field,
  },
  textBoxText: { ...type(12, regular, quiet), marginTop: 16 },
  centerTextWhite: { ...type(20, bold, card), textAlign: 'center', marginTop: 12 },
});

const licence = group({
  eulaContainerVisible: page,
  eulaView: { ...fill, paddingHorizontal: PAGE_MARGIN },
  eulamainscroll: fill,
  eulaenduserHeader: { ...type(21, bold), marginVertical: 16 },
  eulaSectionView: { marginBottom: 20 },
  eulalabel: { ...type(14, semiBold), marginBottom: 4 },
  eulasectionText: prose(14),
  eulabuttonContainer: {
    flexDirection: 'row',
    gap: 12,
    padding: PAGE_MARGIN,
    borderTopWidth: 1,
    borderTopColor: line,
    backgroundColor: card,
  },
  eulaActionButton: { ...button(action), ...fill },
  eulabuttonText: type(15, semiBold, card),
});

const picture = { aspectRatio: windowWidth / windowHeight } as const;

const launch = group({
  launchContainer: { ...fill, backgroundColor: panel },
  launchbackgroundImage: { ...over, width: '100%', height: '100%' },
  launchimageSection: { paddingHorizontal: 28, paddingTop: 24 },
  velkorCloudImage: wordmark,
  launchcentralHeaderView: { paddingHorizontal: 28, paddingTop: 8 },
  launchcentralHeader: { ...type(38, bold, card), letterSpacing: -1 },
  launchCentralView: { ...fill, marginTop: 24 },
  launchCardItem: { ...picture, ...centred },
  launchImageIndividualView: { ...picture, alignItems: 'center' },
  // An image's intrinsic height would override the aspect ratio.
  launchImage: { ...picture, width: windowWidth / 2, height: windowHeight / 2, resizeMode: 'contain' },
  launchcentralTextView: { width: windowWidth, paddingHorizontal: 28, paddingTop: 20 },
  launchcentralText: { ...prose(16, card), textAlign: 'center' },
  launchScrollIndicatorView: { ...row, justifyContent: 'center', gap: 8, paddingTop: 16, paddingBottom: 20 },
  launchScrollIndicator: { ...surfaceOf(card, 4), ...square(8) },
  launchloginScreenButton: { ...button(card, 56), marginHorizontal: 28, marginBottom: 32 },
  launchloginText: type(20, semiBold),
});

const about = group({
  aboutContainer: page,
  aboutTextSection: { paddingHorizontal: PAGE_MARGIN, paddingBottom: 20, gap: 8 },
  aboutText: type(14),
  aboutSubHeaderText: type(14, semiBold),
  aboutNavigationView: { ...spread, minHeight: 52, paddingHorizontal: PAGE_MARGIN },
  aboutHairline: { ...hairline, ...wide },
  aboutNavigationText: type(14, semiBold),
  aboutPrivacyLink: { ...type(14, regular, Colors.realBlue), textDecorationLine: 'underline' },
  aboutButton: { ...spread, minHeight: 52 },
  aboutButtonImage: square(20),
});

const home = group({
  loadErrorViewContainer: {
    ...row,
    ...wide,
    ...surfaceOf(Colors.lightRed, Radius.banner),
    gap: 12,
    padding: 12,
  },
  loadErrorTextContainer: fill,
  loadErrorMainText: type(12, semiBold, card),
  loadErrorSubTextUnderline: { ...type(12, bold, card), textDecorationLine: 'underline' },
  homeIconHeader: wordmark,
  resourceContainer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    paddingHorizontal: PAGE_MARGIN - 4,
  },
  box: { ...tile(card), ...square(windowWidth / 3 - 12) },
  disabledBox: { ...tile(Colors.lightgray4), ...square(windowWidth / 3 - 12) },
  resourceText: { ...type(13, semiBold), textAlign: 'center', marginTop: 8 },
  inactiveResourceText: { ...type(13, semiBold, Colors.grey4), textAlign: 'center', marginTop: 8 },
  logo: square(28),
  resourceSectionText: {
    ...Typography.sectionTitle,
    paddingHorizontal: PAGE_MARGIN,
    paddingTop: 20,
    paddingBottom: 8,
  },
  homePageBilling: { flexDirection: 'row', paddingHorizontal: PAGE_MARGIN - 4 },
  accountCardContent: { ...fill, flexShrink: 1 },
  accountShortcutContainer: { paddingHorizontal: PAGE_MARGIN },
  accountShortcutButton: { ...spread, minHeight: 44 },
  rightChevron: { ...square(20), tintColor: Colors.grey4 },
  rightHeaderSection: { minHeight: 44, justifyContent: 'center' },
});

const swipe = group({
  rectButton: {
    ...row,
    ...wide,
    borderRadius: Radius.banner,
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  announcementIcon: square(20),
  messageText: { ...type(12, semiBold), flexShrink: 1, minWidth: 0 },
  dismissBanner: {
    flexDirection: I18nManager.isRTL ? 'row-reverse' : 'row',
    ...centred,
    width: windowWidth / 5,
  },
  rightAction: { ...centred, width: windowWidth / 5 },
});

const alarms = group({
  carditem: { ...row, gap: 12, minHeight: 52, paddingHorizontal: 12, paddingVertical: 12 },
  alarmSectionHeaderText: { ...type(14, semiBold), fontSize: Math.floor(fontSize(14)) },
  cardItemText: { ...type(14), flexShrink: 1 },
  cardContainer: { ...wideCard, marginBottom: 8 },
  cardAlarmIcon: square(30),
  thumbnail: square(30),
  tableContainer: { ...wideCard, overflow: 'hidden' },
  tableHeader: { ...type(13, semiBold), backgroundColor: surface, padding: 12 },
  tableText: { ...type(13), ...figures, padding: 12 },
});

const lists = group({
  resourcesCardContainer: { ...wideCard, overflow: 'hidden' },
  resourceListCardContainer: {
    ...wide,
    backgroundColor: card,
    borderColor: line,
    borderLeftWidth: 1,
    borderRightWidth: 1,
  },
  resourceListCard: { ...row, gap: 12, minHeight: 52, paddingLeft: 16, paddingRight: 12 },
  noAlarmsContent: { ...centred, minHeight: 72, padding: 16 },
  sectionListHeader: {
    ...Typography.sectionTitle,
    paddingHorizontal: PAGE_MARGIN,
    paddingTop: 20,
    paddingBottom: 8,
  },
  sectionListHeaderIcon: square(24),
  itemText: { ...semiBold, color: text, fontSize: 13 * platformFactor, flexShrink: 1 },
  sectionListItem: { ...row, gap: 12, minHeight: 52, paddingLeft: 16, paddingRight: 12 },
  sectionListTitle: { ...type(14, semiBold), ...fill },
  statusIcon: square(18),
  statusIconNegative: square(18),
  listItems: { paddingBottom: 20 },
});

const details = group({
  resourceDetailRow: { ...spread, gap: 16, minHeight: 36, paddingVertical: 8 },
  leftHeaderSection: { ...fill, justifyContent: 'center' },
  detailsCardContainer: { ...wideCard, paddingHorizontal: 16, paddingVertical: 4 },
  detailsCardItem: { ...spread, gap: 16, paddingVertical: 8 },
  detailsCardTitle: type(14, regular, quiet),
  detailCardValue: { ...type(13, semiBold), ...figures, ...fill, minWidth: 0, textAlign: 'right' },
  resourceLifeCycleState: {
    ...type(26, semiBold),
    letterSpacing: -0.5,
    textAlign: 'left',
    textTransform: 'capitalize',
  },
  resourceStatusTime: { ...type(13), textAlign: 'left' },
  graphThumbnail: square(44),
  graphCardItem: { padding: 12 },

  genericButtonContainer: { ...wide, flexDirection: 'row', justifyContent: 'space-between' },
  logoOfSameWidthAndHeight25px: square(25),
  textWithSize12px: type(12, semiBold),
  /** Four to a row, so there is no room for a margin: the whole tile shows. */
  resourceActionButton: {
    width: (windowWidth - 78) / 4,
    height: 72,
    borderWidth: 0,
    borderRadius: Radius.card,
  },
  badgeLabelBody: { ...centred, ...surfaceOf(Colors.greyPurple, 10), minHeight: 20, paddingHorizontal: 8 },
  badgeLabelContent: type(10, semiBold, card),
});

const graphs = group({
  graphContainer: { ...wideCard, padding: 12 },
  graphPlots: { flexDirection: 'row', height: 160 },
  graphTitle: type(14, semiBold),
  graphXLabel: { height: 20, marginTop: 4 },
  axisLabel: { ...type(14, regular, quiet), ...figures },
  dot: { ...square(8), borderRadius: 4, borderWidth: 1, borderColor: Colors.darkGray3 },
  dotWrapper: { ...row, justifyContent: 'center', gap: 8, paddingVertical: 12 },
  graphInfoContainer: { ...spread, paddingHorizontal: PAGE_MARGIN, paddingTop: 12 },
  infoButtonContainer: { alignItems: 'flex-end' },
  infoButton: touch,
  infoHeaderTextContainer: { ...spread, marginBottom: 8 },
});

const search = group({
  searchBarContainer: { paddingVertical: 8 },
  searchParentView: { ...row, ...wide },
  searchBar: { ...row, ...wide, ...surfaceOf(Colors.lightgray5, 22), minHeight: 44, paddingLeft: 12 },
  inputSearch: { ...type(16), ...fill, minHeight: 44, paddingHorizontal: 8 },
  searchBarPlaceholder: type(16, regular, quiet),
  searchClear: touch,
  clearIcon: square(16),
  searchIcon: square(20),
  touchArea: touch,
});

const billing = group({
  billingUnitsInfoText: { ...type(14, regular, quiet), textAlign: 'center' },
  billingUnitsContainer: { ...centred, paddingVertical: 20 },
  billingIcons: square(24),
  billingBox: {
    ...tile(card),
    width: windowWidth / 2,
    minHeight: windowWidth / 4,
    flexShrink: 1,
    alignItems: 'flex-start',
    justifyContent: 'flex-start',
    paddingHorizontal: 12,
    // Top-aligned so that neighbouring tiles line up; this padding centres content with a one-line value.
    paddingVertical: windowWidth / 8 - 32,
  },
  billingCardIcon: { ...square(24), marginBottom: 8 },
  billingCardTitle: type(13, semiBold),
  billingCardValues: { ...type(12, light), ...figures },
});

const limits = group({
  limitsSearchArea: { ...wide, alignItems: 'center', paddingVertical: 12 },
  limitsSearchButton: {
    ...button(Colors.green, 44),
    ...row,
    gap: 8,
    width: windowWidth * 0.4,
    paddingHorizontal: 8,
  },
  limitsSearchImage: { ...square(20), tintColor: card },
  limitsSearchText: type(14, semiBold, card),
});

const errors = group({
  loadErrorContainer: { ...page, ...centred, paddingHorizontal: 40, paddingBottom: 60 },
  loadErrorImage: { ...square(84), ...centred, ...surfaceOf(surface, 42) },
  loadErrorMain: { ...type(15, bold), textAlign: 'center', marginTop: 20 },
  loadErrorSub: { ...prose(13), textAlign: 'center', marginTop: 8, marginBottom: 24 },
  loadErrorButton: { ...button(action), minWidth: 180 },
  loadWebViewErrorContainer: { ...page, ...centred, paddingHorizontal: 40 },
  loadWebViewErrorHeader: { ...type(15, bold), textAlign: 'center', marginBottom: 8 },
  loadErrorButtonContent: type(15, semiBold, card),
  errorBanner: { ...wideCard, ...row, gap: 12, minHeight: 52, padding: 16 },
  errorIcon: { ...square(20), tintColor: danger },
  errorIconPositive: square(18),
  errorSectionText: { ...type(14, semiBold, danger), flexShrink: 1 },
  errorSectionTextPositive: { ...type(14), flexShrink: 1 },
});

const settings = group({
  externalLink: { ...type(13, regular, link), textDecorationLine: 'underline' },
  settingItemContainer: { ...wideCard, padding: 16, marginBottom: 12 },
  settingItemRow: { ...spread, gap: 12, minHeight: 44 },
  settingItemSectionHeading: type(13, semiBold, quiet),
  settingItemHeading: { ...type(14, semiBold), minHeight: Platform.OS === IOS ? 20 : 30, flexShrink: 1 },
  settingItemDescription: prose(13),

  accountCard: { ...row, gap: 12, minHeight: 64, paddingLeft: 16, paddingRight: 12, paddingVertical: 8 },
  imageMenuAccounts: square(24),
  accountCardContainer: { ...wideCard, overflow: 'hidden' },
  accountsTopButtonView: { ...row, justifyContent: 'flex-end', paddingHorizontal: PAGE_MARGIN },
  accountsOptionButton: touch,

  toastNotifierView: { ...over, bottom: undefined, top: -7, zIndex: 1000, pointerEvents: 'box-none' },
  toastAnimation: {
    ...wide,
    marginTop: 15,
    borderRadius: Radius.banner,
    minHeight: 44,
    justifyContent: 'center',
    padding: 12,
  },
  toastText: type(13, semiBold, card),
});

/** The look of every page and widget, by name. */
export const styles = createWhenUsed({
  ...shared,
  ...buttons,
  ...headers,
  ...drawer,
  ...pickers,
  ...compartments,
  ...dialogs,
  ...licence,
  ...launch,
  ...about,
  ...home,
  ...swipe,
  ...alarms,
  ...lists,
  ...details,
  ...graphs,
  ...search,
  ...billing,
  ...limits,
  ...errors,
  ...settings,
});

/** In the browser `StyleSheet.create` inserts CSS rules, which is too slow for hundreds of styles at start-up. */
function createWhenUsed<Styles extends StyleSheet.NamedStyles<Styles>>(all: Styles): Styles {
  const created = {} as Styles;
  for (const name of Object.keys(all) as (keyof Styles)[]) {
    Object.defineProperty(created, name, {
      configurable: true,
      enumerable: true,
      get() {
        const { style } = StyleSheet.create({ style: all[name] });
        Object.defineProperty(created, name, { enumerable: true, value: style });
        return style;
      },
    });
  }
  return created;
}
