/*
 * Builds a table of picture records, each with a file name, a size in points, a viewBox and SVG
 * markup: the fields that `draw` in draw.mjs takes. Small builders turn a drawing from shapes.mjs
 * and a colour into a record, so several entries can share one drawing, while the larger launch
 * pictures arrive finished from launchImages.mjs. A key and its `file` are independent, but two
 * entries with the same `file` would overwrite each other's PNG. The table is evaluated once, at
 * import, so the builders and `focused` must be defined above it.
 */
import { launchBackground, slides } from './launchImages.mjs';
import * as c from './shapes.mjs';

/**
 * `shapes` here is the table of outline drawings by name, while the `shapes` field of a record is
 * its finished markup. `icon` looks a drawing up by name, and a misspelt name gives undefined
 * there, not an error. The status card entries read the table themselves and hand over markup,
 * which lets `resourceNeutral` put a diamond around `shapes.alert`.
 */
const { textColour, line, secondary, shapes, statuses, white } = c;

/** An outline icon; `size` is its usual size on the screen, in points. */
const icon = (file, shape, colour = textColour, size = 24, backdrop = '') => ({
  file,
  width: size,
  height: size,
  box: '24 24',
  shapes: backdrop + line(colour, shapes[shape]),
});

/**
 * Unlike `icon`, this takes no colour and does not call `line`: the entries of `statuses` go into
 * the picture as they are. Their box is 30 by 30, so one unit is one point here, and
 * launchImages.mjs passes the same 30 when it embeds them. The limit pictures use this table too,
 * with the kinds `free`, `nearlyFull` and `full`.
 */
const status = (file, kind) => ({ file, width: 30, height: 30, box: '30 30', shapes: statuses[kind] });

/** The icon on a details screen's status card. */
const statusCardIcon = (file, colour, strokes) => ({
  file,
  width: 44,
  height: 44,
  box: '24 24',
  shapes: line(colour, strokes, 2.2),
});

/** A logo that is plain text in the app's font. */
const wordmark = (file, colour, lines, width) => ({
  file,
  width,
  height: 26 * lines.length,
  box: `${width} ${26 * lines.length}`,
  shapes: lines.map((words, i) => c.text(0, 19 + 24 * i, 21, words, { colour, weight: 700 })).join(''),
});

/** The focused tab's icon is filled, so that it differs by more than colour. */
const focused = {
  bell: '<path d="M6 16V11a6 6 0 0 1 12 0v5l2 2H4z"/>',
  gauge: '<path d="M4 18a9 9 0 1 1 16 0z"/>',
  home: '<path d="M4 11 12 4l8 7v9h-5v-6H9v6H4z"/>',
  stack: '<path d="M4 5h16v5H4zM4 14h16v5H4z"/>',
};
/**
 * An unfocused tab is only the outline in the secondary colour, at `icon`'s usual 24 points. Both
 * pictures of a pair must use the same `shape`, so that the symbol does not change when the tab
 * gains focus.
 */
const tab = (file, shape) => icon(file, shape, secondary);
/**
 * `shape` is looked up twice, in `shapes` for the outline and in `focused` for the fill, so it
 * must be a key of both. Only bell, gauge, home and stack have a fill; another name would put the
 * word undefined into the markup. The fill is passed as the backdrop, which `icon` places before
 * the outline, so the line is painted on top. At an opacity of .28 the fill is a pale tint of the
 * primary colour, and the outline stays visible against it.
 */
const activeTab = (file, shape) =>
  icon(file, shape, c.primary, 24, `<g fill="${c.primary}" fill-opacity=".28">${focused[shape]}</g>`);

/** Every image, by its name in `ImageCatalog`. */
export const images = {
  transitionStatus: status('alert-circle', 'transitioning'),
  loader: {
    file: 'loader',
    width: 50,
    height: 50,
    box: '50 50',
    shapes:
      line(white, '<circle cx="25" cy="25" r="21" stroke-opacity=".3"/>', 4) +
      line(white, '<path d="M25 4a21 21 0 0 1 21 21"/>', 4),
  },
  warningAlarms: status('warningAlarm', 'warning'),
  infoAlarms: status('infoAlarm', 'info'),
  errorAlarms: status('errorAlarm', 'error'),
  criticalAlarms: status('criticalAlarm', 'critical'),
  announcementError: icon('announcement-error', 'octagon', '#B3311F'),
  announcementDismiss: icon('announcement-dismiss', 'cross', white),
  announcementInfo: icon('announcement-info', 'info', '#00688C'),
  announcementWarning: icon('announcement-warning', 'triangle', '#89723F'),
  arrowdownBlack: icon('arrow-down-black', 'down'),
  arrowdown: icon('arrow-down', 'down', white),
  arrowright: icon('chevron-right', 'right', c.disabled),
  creditCard: icon('cc-card', 'card'),
  clearButton: icon('close', 'cross', secondary),
  closeButtonLarge: icon('close-large', 'cross', textColour, 32),
  doubleLeftChevron: icon('doubleLeftChevron', 'doubleLeft'),
  runningCheck: status('green-check', 'running'),
  resourceListNegative: status('resourceListNegative', 'terminated'),
  errorLoadingIcon: icon('errorLoadIcon', 'alertCircle', secondary, 40),
  headerLogo: wordmark('header-logo', textColour, ['KYR Mobile'], 108),
  headerLogoWhite: wordmark('VelkorLogo-White', white, ['Velkor Cloud'], 122),
  headerLogoBlack: wordmark('VelkorLogo-Black', textColour, ['Velkor Cloud'], 122),
  headerLogo2Lines: wordmark('VelkorLogo-TwoLines', textColour, ['Velkor', 'Cloud'], 64),
  headerMenuActive: icon(
    'header-menu-act',
    'menu',
    white,
    24,
    '<rect width="24" height="24" rx="6" fill="#FFFFFF" fill-opacity=".2"/>',
  ),
  hamburgerMenu: icon('hamburgerMenu', 'menu', white),
  help: icon('help', 'question'),
  homeRegion: icon('home', 'home', white),
  infoAbout: icon('info_about', 'info'),
  limitAvailable: status('limit-available', 'free'),
  limitNear: status('limit-near', 'nearlyFull'),
  limitReached: status('limit-reached', 'full'),
  launchPageBackground: launchBackground,
  launchPageAskVelkor: slides.ask,
  launchPageVelkorCloud: {
    file: 'launchVelkorCloud',
    width: 240,
    height: 52,
    box: '240 52',
    shapes: c.text(0, 38, 42, 'Velkor Cloud', { colour: white, weight: 700 }),
  },
  launchPageHomeView: slides.home,
  launchPageResourcesView: slides.resources,
  velkorBadge: {
    file: 'velkor-badge',
    width: 52,
    height: 20,
    box: '52 20',
    shapes: `<rect width="52" height="20" rx="10" fill="#7B7593"/>${c.text(26, 14.2, 12.5, 'Velkor', { colour: white, weight: 600, anchor: 'middle' })}`,
  },
  resourceVDW: icon('resource-vdw', 'warehouse', textColour, 26),
  resourceVTP: icon('resource-vtp', 'cylinder', textColour, 26),
  resourceBlockStorage: icon('resource-block-storage', 'disk', textColour, 26),
  resourceCompute: icon('resource-compute', 'cpu', textColour, 26),
  resourceDatabase: icon('database', 'tables', textColour, 26),
  resourceLoadBalancer: icon('resource-load-balancers', 'tree', textColour, 26),
  resourceDetailsStopped: statusCardIcon('resourceDetailsStopped', textColour, shapes.square),
  resourceListStopped: status('resourceListStopped', 'stopped'),
  resourceObjectStorage: icon('resource-object-storage', 'bucket', textColour, 26),
  resourcePositive: statusCardIcon('resourceDetailsPositive', white, shapes.check),
  resourceNegative: statusCardIcon('resourceDetailsNegative', textColour, shapes.cross),
  resourceNeutral: statusCardIcon(
    'resourceDetailsNeutral',
    textColour,
    `<path d="M12 3l9 9-9 9-9-9z"/>${shapes.alert}`,
  ),
  signout: icon('signout', 'signOut'),
  support: icon('support', 'headset'),
  success: icon('success', 'check', white),
  settings: icon('settings', 'sliders'),
  search: icon('search', 'search', white),
  searchIcon: icon('searchIcon', 'search', secondary),
  backButton: icon('title-bar-back-arrow', 'left'),
  toolbarAlarmsActive: activeTab('toolbar-alarms-act', 'bell'),
  toolbarAlarmsInactive: tab('toolbar-alarms-ena', 'bell'),
  toolbarHomeActive: activeTab('toolbar-home-act', 'home'),
  toolbarHomeInactive: tab('toolbar-home-ena', 'home'),
  toolbarLimitsActive: activeTab('toolbar-limits-act', 'gauge'),
  toolbarLimitsInactive: tab('toolbar-limits-ina', 'gauge'),
  toolbarResourcesActive: activeTab('toolbar-resources-act', 'stack'),
  toolbarResourcesInactive: tab('toolbar-resources-ena', 'stack'),
  warning: icon('warning', 'triangle', c.danger),
  searchActive: icon('searchActive', 'search', c.primary),
  searchDisabled: icon('searchDisabled', 'search', c.disabled),
  calendar: icon('calendar', 'calendar'),
  coins: icon('coins', 'coins'),
  verified: icon('verified', 'shield', c.primary),
  accounts: icon('accounts', 'person'),
  trashBin: icon('trash', 'trashCan', white),
  threeDotsVertical: icon('three-dots-vertical', 'dots'),
  rebootResource: icon('reboot', 'restart', textColour, 25),
  startResource: icon('start', 'play', textColour, 25),
  stopResource: icon('stop', 'square', textColour, 25),
  terminateResource: icon('terminate', 'trashCan', textColour, 25),
  rebootResourceInactive: icon('reboot_inactive_action', 'restart', c.disabled, 25),
  startResourceInactive: icon('start_inactive_action', 'play', c.disabled, 25),
  stopResourceInactive: icon('stop_inactive_action', 'square', c.disabled, 25),
  terminateResourceInactive: icon('terminate_inactive_action', 'trashCan', c.disabled, 25),
};
