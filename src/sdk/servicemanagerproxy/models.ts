import { defineModels, type ModelRows } from '../common/define';

const rows = {
  ErrorEntity: {},
  ServiceDefinition: {},
  ServiceEntitlementRegistrationStatus:
    'INITIALIZED BEGIN_ACTIVATION ACTIVE BEGIN_SOFT_TERMINATION SOFT_TERMINATED BEGIN_TERMINATION CANCELED TERMINATED BEGIN_DISABLING BEGIN_ENABLING BEGIN_MIGRATION DISABLED BEGIN_SUSPENSION BEGIN_RESUMPTION SUSPENDED BEGIN_LOCK_RELOCATION LOCKED_RELOCATION BEGIN_RELOCATION RELOCATED BEGIN_UNLOCK_RELOCATION UNLOCKED_RELOCATION FAILED_LOCK_RELOCATION FAILED_ACTIVATION FAILED_MIGRATION ACCESS_DISABLED BEGIN_DISABLING_ACCESS BEGIN_ENABLING_ACCESS TRA_UNKNOWN UNKNOWN_VALUE',
  ServiceEnvironment: { holds: 'ServiceDefinition serviceEnvironmentEndpoints:ServiceEnvironmentEndPointOverview[]' },
  ServiceEnvironmentCollection: { holds: 'items:ServiceEnvironmentSummary[]' },
  ServiceEnvironmentEndPointOverview: {},
  ServiceEnvironmentSummary: { holds: 'ServiceDefinition serviceEnvironmentEndpoints:ServiceEnvironmentEndPointOverview[]' },
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface ServiceManagerProxyModels extends Rows {}

export const models = defineModels<ServiceManagerProxyModels>(rows);
