import { BaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/** The identity service's private API for account capabilities. Its base path ends in "/20160918". */
const operations = {
  getCompartmentCapabilities: { at: 'GET /compartments/{compartmentId}/capabilities' },
} as const satisfies Record<string, OperationRow>;

export const IdentityApi = defineConsoleApi(operations, BaseAPI).Api;
export type IdentityApi = InstanceType<typeof IdentityApi>;
