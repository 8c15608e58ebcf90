import { ImageCatalog } from 'src/assets/icons';
import { sortListByKey } from 'src/foundation/appUtils';
import { regionKeyTable } from 'src/foundation/regions';
import type { RegionMapping } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';
import { LoggerClient } from 'src/telemetry';

type Flag = keyof typeof ImageCatalog.flag;

/** Display name and flag by region key. Names must be short enough for the header. */
const regions: Record<string, [friendlyName: string, flag: Flag]> = {
  SEA: ['US (Seattle)', 'US'],
  ALW: ['US (Walla Walla)', 'US'],
  RNT: ['US (Renton)', 'US'],
  IAD: ['US (Washington)', 'US'],
  PHX: ['US (Phoenix)', 'US'],
  SJC: ['US (San Jose)', 'US'],
  LFI: ['US (Hampton)', 'US'],
  LUF: ['US (Glendale)', 'US'],
  RIC: ['US (Richmond)', 'US'],
  TUS: ['US (Tucson)', 'US'],
  PIA: ['US (Peoria)', 'US'],
  TIW: ['US (Tacoma)', 'US'],
  FTW: ['US (Fort Worth)', 'US'],
  BWI: ['US (Baltimore)', 'US'],
  LHR: ['UK (London)', 'UnitedKingdom'],
  CWL: ['UK (Cardiff)', 'UnitedKingdom'],
  LTN: ['UK (Luton)', 'UnitedKingdom'],
  BRS: ['UK (Bristol)', 'UnitedKingdom'],
  NRT: ['Japan (Tokyo)', 'Japan'],
  KIX: ['Japan (Osaka)', 'Japan'],
  ICN: ['South Korea (Seoul)', 'SouthKorea'],
  YNY: ['South Korea (Yangyang)', 'SouthKorea'],
  YYZ: ['Canada (Toronto)', 'Canada'],
  YUL: ['Canada (Montreal)', 'Canada'],
  BOM: ['India (Mumbai)', 'India'],
  HYD: ['India (Hyderabad)', 'India'],
  SYD: ['Australia (Sydney)', 'Australia'],
  MEL: ['Australia (Melbourne)', 'Australia'],
  GRU: ['Brazil (São Paulo)', 'Brazil'],
  VCP: ['Brazil (Campinas)', 'Brazil'],
  DXB: ['UAE (Dubai)', 'UAE'],
  AUH: ['UAE (Abu Dhabi)', 'UAE'],
  FRA: ['Germany (Frankfurt)', 'Germany'],
  ZRH: ['Switzerland (Zurich)', 'Switzerland'],
  AMS: ['Netherlands (Amsterdam)', 'Netherlands'],
  JED: ['Saudi Arabia (Jeddah)', 'SaudiArabia'],
  SCL: ['Chile (Santiago)', 'Chile'],
  MTZ: ['Israel (Masada)', 'Israel'],
  MRS: ['France (Marseille)', 'France'],
  LIN: ['Italy (Milan)', 'Italy'],
  SIN: ['Singapore (Singapore)', 'Singapore'],
};

const byId = <Value>(pick: (region: [string, Flag]) => Value): Readonly<Record<string, Value>> =>
  Object.fromEntries(Object.entries(regions).map(([key, region]) => [regionKeyTable[key], pick(region)]));

export const RegionFriendlyNameMap = byId(([friendlyName]) => friendlyName);
export const RegionFlagMap = byId(([, flag]) => ImageCatalog.flag[flag]);

/** A region's display name and flag; both are missing for an unknown region. */
export function mapSingleRegion(regionName: string): RegionMapping {
  return {
    regionName,
    friendlyName: RegionFriendlyNameMap[regionName],
    regionFlag: RegionFlagMap[regionName] ?? null,
  };
}

/**
 * The subscribed regions, sorted by display name. Regions that this version has no name for are logged and left out.
 */
export function mapToRegionFriendlyName(
  subscriptions: readonly { regionName: string }[],
  home: { regionName?: string },
): { regionFriendlyNames: RegionMapping[]; homeRegionMapping: Partial<RegionMapping> } {
  const logger = LoggerClient.getLoggerClient();
  const regionFriendlyNames: RegionMapping[] = [];
  let homeRegionMapping: Partial<RegionMapping> = {};
  for (const { regionName } of subscriptions) {
    const region = mapSingleRegion(regionName);
    if (region.friendlyName) {
      regionFriendlyNames.push(region);
      if (regionName === home.regionName) homeRegionMapping = region;
    } else {
      logger.error(`New region: ${regionName}. Update sdk to get latest RegionFriendlyNameMap`);
    }
    if (!region.regionFlag) logger.error(`No flag for new region: ${regionName}`);
  }
  sortListByKey(regionFriendlyNames, 'friendlyName');
  return { regionFriendlyNames, homeRegionMapping };
}

/** The ids of the regions that the SDK knows. */
export function getSDKSupportedRegions(): string[] {
  return Object.values(kyrSdkIndex.common.Region).flatMap((region) =>
    typeof region === 'object' && region._regionId ? [region._regionId] : [],
  );
}

/**
 * The session's region list and initial region: the user's last choice, or else the home region. Regions that the SDK
 * doesn't know are left out, except the home region. Only the stored id is used, because the flags' asset ids change
 * between releases.
 */
export function initialRegions(
  subscriptions: readonly { regionName: string; isHomeRegion?: boolean }[],
  stored: string | undefined,
) {
  const supported = getSDKSupportedRegions();
  const home = subscriptions.findLast(({ isHomeRegion }) => isHomeRegion);
  const { regionFriendlyNames: regions, homeRegionMapping: homeRegion } = mapToRegionFriendlyName(
    subscriptions.filter((region) => region === home || supported.includes(region.regionName)),
    home ?? {},
  );
  const activeRegion = (stored ? mapSingleRegion(stored) : homeRegion) as RegionMapping;
  activeRegion.regionNotSupportedBySdk = !supported.includes(activeRegion.regionName);
  return { regions, homeRegion, activeRegion };
}
