import * as common from './common';

/**
 * The SDK's entry point. Each service package is evaluated when its key is first read, so a screen pays only
 * for the services that it calls. `require` is used because callers need the package synchronously.
 */
export const kyrSdkIndex = {
  common,
  SimpleAuthenticationDetailsProvider: common.SimpleAuthenticationDetailsProvider,
  signer: common.DefaultRequestSigner,
  DefaultRequestSigner: common.DefaultRequestSigner,
  KyrError: common.KyrError,
  HandleErrorResponse: common.handleErrorResponse,
  ConvertStringToType: common.convertStringToType,
  LOG: common.LOG,
  ConfigFileAuthenticationDetailsProvider: common.ConfigFileAuthenticationDetailsProvider,

  get certificatesmanagement() {
    return require('./certificatesmanagement') as typeof import('./certificatesmanagement');
  },
  get cims() {
    return require('./cims') as typeof import('./cims');
  },
  get core() {
    return require('./core') as typeof import('./core');
  },
  get database() {
    return require('./database') as typeof import('./database');
  },
  get databasemanagement() {
    return require('./databasemanagement') as typeof import('./databasemanagement');
  },
  get datacatalog() {
    return require('./datacatalog') as typeof import('./datacatalog');
  },
  get dataflow() {
    return require('./dataflow') as typeof import('./dataflow');
  },
  get dataintegration() {
    return require('./dataintegration') as typeof import('./dataintegration');
  },
  get datalabelingservicedataplane() {
    return require('./datalabelingservicedataplane') as typeof import('./datalabelingservicedataplane');
  },
  get datascience() {
    return require('./datascience') as typeof import('./datascience');
  },
  get devops() {
    return require('./devops') as typeof import('./devops');
  },
  get dns() {
    return require('./dns') as typeof import('./dns');
  },
  get dts() {
    return require('./dts') as typeof import('./dts');
  },
  get email() {
    return require('./email') as typeof import('./email');
  },
  get filestorage() {
    return require('./filestorage') as typeof import('./filestorage');
  },
  get healthchecks() {
    return require('./healthchecks') as typeof import('./healthchecks');
  },
  get identity() {
    return require('./identity') as typeof import('./identity');
  },
  get keymanagement() {
    return require('./keymanagement') as typeof import('./keymanagement');
  },
  get limits() {
    return require('./limits') as typeof import('./limits');
  },
  get loadbalancer() {
    return require('./loadbalancer') as typeof import('./loadbalancer');
  },
  get loganalytics() {
    return require('./loganalytics') as typeof import('./loganalytics');
  },
  get logging() {
    return require('./logging') as typeof import('./logging');
  },
  get marketplace() {
    return require('./marketplace') as typeof import('./marketplace');
  },
  get monitoring() {
    return require('./monitoring') as typeof import('./monitoring');
  },
  get objectstorage() {
    return require('./objectstorage') as typeof import('./objectstorage');
  },
  get opsi() {
    return require('./opsi') as typeof import('./opsi');
  },
  get osmanagement() {
    return require('./osmanagement') as typeof import('./osmanagement');
  },
  get resourcemanager() {
    return require('./resourcemanager') as typeof import('./resourcemanager');
  },
  get sentrel() {
    return require('./sentrel') as typeof import('./sentrel');
  },
  get servicecatalog() {
    return require('./servicecatalog') as typeof import('./servicecatalog');
  },
  get servicemanagerproxy() {
    return require('./servicemanagerproxy') as typeof import('./servicemanagerproxy');
  },
  get tarsengateway() {
    return require('./tarsengateway') as typeof import('./tarsengateway');
  },
  get usageapi() {
    return require('./usageapi') as typeof import('./usageapi');
  },
  get waas() {
    return require('./waas') as typeof import('./waas');
  },
  get wardline() {
    return require('./wardline') as typeof import('./wardline');
  },
  get workrequests() {
    return require('./workrequests') as typeof import('./workrequests');
  },
  get zeltorganizationsubscription() {
    return require('./zeltorganizationsubscription') as typeof import('./zeltorganizationsubscription');
  },
  get zeltsubscription() {
    return require('./zeltsubscription') as typeof import('./zeltsubscription');
  },
};
