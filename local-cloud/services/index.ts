/*
 * Gathers the service modules into one cloud. The service definitions are module constants that
 * clouds share, while changing data is looked up by the cloud that is passed to the handlers.
 */
import { Cloud, type Service } from '../cloud';
import { billing } from './billing';
import { collector } from './collector';
import { configuration } from './configuration';
import { core } from './core';
import { database } from './database';
import { identityDomain } from './identityDomain';
import { identityKeys } from './identityKeys';
import { limits } from './limits';
import { loadBalancer } from './loadBalancer';
import { monitoring } from './monitoring';
import { objectStorage } from './objectStorage';
import { search } from './search';
import { signOn } from './signon';
import { telemetry } from './telemetry';
import { tenancy } from './tenancy';

/**
 * A module that answers on several hosts exports an array, as `signOn` does. `flat()` unpacks one
 * level, so a deeper nesting would not reach the cloud as services.
 */
const services: (Service | Service[])[] = [
  configuration,
  telemetry,
  collector,
  signOn,
  identityDomain,
  identityKeys,
  tenancy,
  monitoring,
  limits,
  billing,
  core,
  database,
  loadBalancer,
  objectStorage,
  search,
];

/** A fresh cloud with every service. Each test makes its own. */
export const newCloud = () => new Cloud(services.flat());
