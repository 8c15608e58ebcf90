import * as common from './common';

/**
 * The one way to the cloud's services. Each package stands under its key and is evaluated when first touched: a screen
 * pays only for the services that it calls. (`require` in place of `import()`, because callers need the package at once.)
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

  get identity() {
    return require('./identity') as typeof import('./identity');
  },
  get limits() {
    return require('./limits') as typeof import('./limits');
  },
  get loadbalancer() {
    return require('./loadbalancer') as typeof import('./loadbalancer');
  },
  get monitoring() {
    return require('./monitoring') as typeof import('./monitoring');
  },
  get objectstorage() {
    return require('./objectstorage') as typeof import('./objectstorage');
  },
  get usageapi() {
    return require('./usageapi') as typeof import('./usageapi');
  },
  get zeltorganizationsubscription() {
    return require('./zeltorganizationsubscription') as typeof import('./zeltorganizationsubscription');
  },
  get zeltsubscription() {
    return require('./zeltsubscription') as typeof import('./zeltsubscription');
  },
};
