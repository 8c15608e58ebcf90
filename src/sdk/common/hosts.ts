/**
 * Where the platform's services answer. A release build puts its real names in here before it makes the first client.
 */
export const hosts = {
  secondLevelDomain: 'kyr.example',
  /** Services whose host is not simply their label, the region and the domain, by label. */
  otherTemplates: {} as { [host: string]: string },
};

/** Maps a region's key (used in tokens and key ids) to its id (used in host names). */
export const regionKeyTable = {
  SEA: 'us-sea-1',
  ALW: 'us-alw-1',
  RNT: 'us-rnt-1',
  IAD: 'us-iad-1',
  PHX: 'us-phx-1',
  SJC: 'us-sjc-1',
  LFI: 'us-lfi-1',
  LUF: 'us-luf-1',
  RIC: 'us-ric-1',
  TUS: 'us-tus-1',
  PIA: 'us-pia-1',
  TIW: 'us-tiw-1',
  FTW: 'us-ftw-1',
  BWI: 'us-bwi-1',
  LHR: 'uk-lhr-1',
  CWL: 'uk-cwl-1',
  LTN: 'uk-ltn-1',
  BRS: 'uk-brs-1',
  NRT: 'jp-nrt-1',
  KIX: 'jp-kix-1',
  ICN: 'kr-icn-1',
  YNY: 'kr-yny-1',
  YYZ: 'ca-yyz-1',
  YUL: 'ca-yul-1',
  BOM: 'in-bom-1',
  HYD: 'in-hyd-1',
  SYD: 'au-syd-1',
  MEL: 'au-mel-1',
  GRU: 'br-gru-1',
  VCP: 'br-vcp-1',
  DXB: 'ae-dxb-1',
  AUH: 'ae-auh-1',
  FRA: 'de-fra-1',
  ZRH: 'ch-zrh-1',
  AMS: 'nl-ams-1',
  JED: 'sa-jed-1',
  SCL: 'cl-scl-1',
  MTZ: 'il-mtz-1',
  MRS: 'fr-mrs-1',
  LIN: 'it-lin-1',
  SIN: 'sg-sin-1',
} as const;

export const endpointTemplate = (host: string): string =>
  hosts.otherTemplates[host] ?? `https://${host}.{region}.{secondLevelDomain}`;

/** A service's base URL in a region, without the version path. */
export const serviceEndpoint = (host: string, regionId: string): string =>
  endpointTemplate(host)
    .replace('{region}', regionId)
    .replace('{secondLevelDomain}', hosts.secondLevelDomain);

export interface Region {
  readonly _regionId: string;
}
/** The known regions by key. `fromRegionId` accepts any id, because a URL needs nothing else. */
export const Region = {
  ...(Object.fromEntries(Object.entries(regionKeyTable).map(([key, id]) => [key, { _regionId: id }])) as {
    readonly [Key in keyof typeof regionKeyTable]: Region;
  }),
  fromRegionId: (regionId: string | undefined): Region => ({ _regionId: regionId ?? '' }),
};
