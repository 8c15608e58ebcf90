import { regionalHost } from 'src/foundation/settings';

/** Regional base URLs of the console's private APIs. */
export const ServiceEndpoints = {
  getIdentityServiceEndpoint: (region: string) => `https://${regionalHost('identity', region)}/20160918`,
  getCommercialApiUrl: (region: string) => `https://${regionalHost('commercial', region)}/20180827`,
  getUsageCostsServiceUrl: (region: string) => `https://${regionalHost('identity', region)}/20190111`,
  getConsoleVUMAApiUrl: (region: string) => `https://${regionalHost('identityConsole', region)}/20181127`,
};
