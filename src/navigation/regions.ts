import { ImageCatalog } from 'src/assets/icons';
import { sortListByKey } from 'src/foundation/appUtils';
import { regionKeyTable } from 'src/foundation/regions';
import type { RegionMapping } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';
import { LoggerClient } from 'src/telemetry';

type Flag = keyof typeof ImageCatalog.flag;

/** Name and flag of every region, by its key. */
const regions: Record<string, [friendlyName: string, flag: Flag]> = {
  SEA: ['US Northwest (Seattle)', 'US'],
  ALW: ['US Northwest (Walla Walla)', 'US'],
  RNT: ['US Northwest (Renton)', 'US'],
  IAD: ['US East (Washington)', 'US'],
  PHX: ['US Southwest (Phoenix)', 'US'],
  SJC: ['US West (San Jose)', 'US'],
  LFI: ['US East (Hampton)', 'US'],
  LUF: ['US Southwest (Glendale)', 'US'],
  RIC: ['US East (Richmond)', 'US'],
  TUS: ['US Southwest (Tucson)', 'US'],
  PIA: ['US Midwest (Peoria)', 'US'],
  TIW: ['US Northwest (Tacoma)', 'US'],
  FTW: ['US South (Fort Worth)', 'US'],
  BWI: ['US East (Baltimore)', 'US'],
  LHR: ['UK South (London)', 'UnitedKingdom'],
  CWL: ['UK West (Cardiff)', 'UnitedKingdom'],
  LTN: ['UK South (Luton)', 'UnitedKingdom'],
  BRS: ['UK West (Bristol)', 'UnitedKingdom'],
  NRT: ['Japan East (Tokyo)', 'Japan'],
  KIX: ['Japan Central (Osaka)', 'Japan'],
  ICN: ['South Korea Central (Seoul)', 'SouthKorea'],
  YNY: ['South Korea East (Yangyang)', 'SouthKorea'],
  YYZ: ['Canada Southeast (Toronto)', 'Canada'],
  YUL: ['Canada East (Montreal)', 'Canada'],
  BOM: ['India West (Mumbai)', 'India'],
  HYD: ['India South (Hyderabad)', 'India'],
  SYD: ['Australia East (Sydney)', 'Australia'],
  MEL: ['Australia Southeast (Melbourne)', 'Australia'],
  GRU: ['Brazil East (São Paulo)', 'Brazil'],
  VCP: ['Brazil Southeast (Campinas)', 'Brazil'],
  DXB: ['UAE East (Dubai)', 'UAE'],
  AUH: ['UAE Central (Abu Dhabi)', 'UAE'],
  FRA: ['Germany Central (Frankfurt)', 'Germany'],
  ZRH: ['Switzerland North (Zurich)', 'Switzerland'],
  AMS: ['Netherlands Northwest (Amsterdam)', 'Netherlands'],
  JED: ['Saudi Arabia West (Jeddah)', 'SaudiArabia'],
  SCL: ['Chile Central (Santiago)', 'Chile'],
  MTZ: ['Israel South (Masada)', 'Israel'],
  MRS: ['France South (Marseille)', 'France'],
  LIN: ['Italy Northwest (Milan)', 'Italy'],
  SIN: ['Singapore (Singapore)', 'Singapore'],
};

const byId = <Value>(pick: (region: [string, Flag]) => Value): Readonly<Record<string, Value>> =>
  Object.fromEntries(Object.entries(regions).map(([key, region]) => [regionKeyTable[key], pick(region)]));

export const RegionFriendlyNameMap = byId(([friendlyName]) => friendlyName);
export const RegionFlagMap = byId(([, flag]) => ImageCatalog.flag[flag]);

/** How a region is shown, also one that the tables don't know. */
export function mapSingleRegion(regionName: string): RegionMapping {
  return {
    regionName,
    friendlyName: RegionFriendlyNameMap[regionName],
    regionFlag: RegionFlagMap[regionName] ?? null,
  };
}

/** The subscribed regions by name. One without a name can't be offered: an update of the app brings it. */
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
