// Written by scripts/icons/draw.mjs: change the artwork there.
import { type ImageSourcePropType, type ImageURISource, PixelRatio } from 'react-native';

const density = Math.min(Math.ceil(PixelRatio.get()), 3);

/**
 * On phones the system picks the file that suits the screen. The browser is only given the address of the
 * coarsest; the finer ones lie beside it.
 */
function sharp(picture: number | ImageURISource): ImageSourcePropType {
  if (typeof picture === 'number' || density === 1) return picture;
  return { ...picture, uri: picture.uri?.replace(/\.png$/, `@${density}x.png`) };
}

/** The first page needs three of the pictures: each is looked up when it is used. */
function catalogue<Name extends string>(table: Record<Name, () => number | ImageURISource>) {
  const pictures = {} as { readonly [name in Name]: ImageSourcePropType };
  for (const name in table) {
    let picture: ImageSourcePropType | undefined;
    Object.defineProperty(pictures, name, {
      enumerable: true,
      get() {
        picture ??= sharp(table[name]());
        return picture;
      },
    });
  }
  return pictures;
}

const flag = catalogue({
  Australia: () => require('./flags/australia-au.png'),
  Brazil: () => require('./flags/brazil-br.png'),
  Canada: () => require('./flags/canada-ca.png'),
  Chile: () => require('./flags/chile-cl.png'),
  France: () => require('./flags/france-fr.png'),
  Germany: () => require('./flags/germany-de.png'),
  India: () => require('./flags/india-in.png'),
  Israel: () => require('./flags/israel-il.png'),
  Italy: () => require('./flags/italy-it.png'),
  Japan: () => require('./flags/japan-jp.png'),
  Mexico: () => require('./flags/mexico-mx.png'),
  Netherlands: () => require('./flags/netherlands-nl.png'),
  SaudiArabia: () => require('./flags/saudi-arabia-sa.png'),
  Singapore: () => require('./flags/singapore-sg.png'),
  SouthAfrica: () => require('./flags/south-africa-za.png'),
  SouthKorea: () => require('./flags/south-korea-kr.png'),
  Spain: () => require('./flags/spain-es.png'),
  Sweden: () => require('./flags/sweden-se.png'),
  Switzerland: () => require('./flags/switzerland-ch.png'),
  UAE: () => require('./flags/united-arab-emirates-ae.png'),
  UnitedKingdom: () => require('./flags/united-kingdom-gb.png'),
  US: () => require('./flags/united-states-of-america-us.png'),
});

/** Every picture of the app by its name; `flag` holds the flags by country. */
export const ImageCatalog = Object.assign(
  catalogue({
    transitionStatus: () => require('./alert-circle.png'),
    loader: () => require('./loader.png'),
    warningAlarms: () => require('./warningAlarm.png'),
    infoAlarms: () => require('./infoAlarm.png'),
    errorAlarms: () => require('./errorAlarm.png'),
    criticalAlarms: () => require('./criticalAlarm.png'),
    announcementError: () => require('./announcement-error.png'),
    announcementDismiss: () => require('./announcement-dismiss.png'),
    announcementInfo: () => require('./announcement-info.png'),
    announcementWarning: () => require('./announcement-warning.png'),
    arrowdownBlack: () => require('./arrow-down-black.png'),
    arrowdown: () => require('./arrow-down.png'),
    arrowright: () => require('./chevron-right.png'),
    creditCard: () => require('./cc-card.png'),
    clearButton: () => require('./close.png'),
    closeButtonLarge: () => require('./close-large.png'),
    doubleLeftChevron: () => require('./doubleLeftChevron.png'),
    runningCheck: () => require('./green-check.png'),
    resourceListNegative: () => require('./resourceListNegative.png'),
    errorLoadingIcon: () => require('./errorLoadIcon.png'),
    headerLogo: () => require('./header-logo.png'),
    headerLogoWhite: () => require('./VelkorLogo-White.png'),
    headerLogoBlack: () => require('./VelkorLogo-Black.png'),
    headerLogo2Lines: () => require('./VelkorLogo-TwoLines.png'),
    headerMenuActive: () => require('./header-menu-act.png'),
    hamburgerMenu: () => require('./hamburgerMenu.png'),
    help: () => require('./help.png'),
    homeRegion: () => require('./home.png'),
    infoAbout: () => require('./info_about.png'),
    limitAvailable: () => require('./limit-available.png'),
    limitNear: () => require('./limit-near.png'),
    limitReached: () => require('./limit-reached.png'),
    launchPageBackground: () => require('./launchbackground.png'),
    launchPageAskVelkor: () => require('./ask-velkor.png'),
    launchPageVelkorCloud: () => require('./launchVelkorCloud.png'),
    launchPageHomeView: () => require('./launchPage-HomeView.png'),
    launchPageResourcesView: () => require('./launchPage-ResourcesView.png'),
    velkorBadge: () => require('./velkor-badge.png'),
    resourceVDW: () => require('./resource-vdw.png'),
    resourceVTP: () => require('./resource-vtp.png'),
    resourceBlockStorage: () => require('./resource-block-storage.png'),
    resourceCompute: () => require('./resource-compute.png'),
    resourceDatabase: () => require('./database.png'),
    resourceLoadBalancer: () => require('./resource-load-balancers.png'),
    resourceDetailsStopped: () => require('./resourceDetailsStopped.png'),
    resourceListStopped: () => require('./resourceListStopped.png'),
    resourceObjectStorage: () => require('./resource-object-storage.png'),
    resourcePositive: () => require('./resourceDetailsPositive.png'),
    resourceNegative: () => require('./resourceDetailsNegative.png'),
    resourceNeutral: () => require('./resourceDetailsNeutral.png'),
    signout: () => require('./signout.png'),
    support: () => require('./support.png'),
    success: () => require('./success.png'),
    settings: () => require('./settings.png'),
    search: () => require('./search.png'),
    searchIcon: () => require('./searchIcon.png'),
    backButton: () => require('./title-bar-back-arrow.png'),
    toolbarAlarmsActive: () => require('./toolbar-alarms-act.png'),
    toolbarAlarmsInactive: () => require('./toolbar-alarms-ena.png'),
    toolbarHomeActive: () => require('./toolbar-home-act.png'),
    toolbarHomeInactive: () => require('./toolbar-home-ena.png'),
    toolbarLimitsActive: () => require('./toolbar-limits-act.png'),
    toolbarLimitsInactive: () => require('./toolbar-limits-ina.png'),
    toolbarResourcesActive: () => require('./toolbar-resources-act.png'),
    toolbarResourcesInactive: () => require('./toolbar-resources-ena.png'),
    warning: () => require('./warning.png'),
    searchActive: () => require('./searchActive.png'),
    searchDisabled: () => require('./searchDisabled.png'),
    calendar: () => require('./calendar.png'),
    coins: () => require('./coins.png'),
    verified: () => require('./verified.png'),
    accounts: () => require('./accounts.png'),
    trashBin: () => require('./trash.png'),
    threeDotsVertical: () => require('./three-dots-vertical.png'),
    rebootResource: () => require('./reboot.png'),
    startResource: () => require('./start.png'),
    stopResource: () => require('./stop.png'),
    terminateResource: () => require('./terminate.png'),
    rebootResourceInactive: () => require('./reboot_inactive_action.png'),
    startResourceInactive: () => require('./start_inactive_action.png'),
    stopResourceInactive: () => require('./stop_inactive_action.png'),
    terminateResourceInactive: () => require('./terminate_inactive_action.png'),
  }),
  { flag },
);

export type ImageName = Exclude<keyof typeof ImageCatalog, 'flag'>;
export type FlagName = keyof typeof flag;
