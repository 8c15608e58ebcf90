import { Cloud, type Service } from '../cloud';
import { billing } from './billing';
import { collector } from './collector';
import { configuration } from './configuration';
import { identityDomain } from './identityDomain';
import { identityKeys } from './identityKeys';
import { limits } from './limits';
import { monitoring } from './monitoring';
import { signOn } from './signon';
import { telemetry } from './telemetry';
import { tenancy } from './tenancy';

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
];

/** A cloud with every service, untouched. Each test makes its own. */
export const newCloud = () => new Cloud(services.flat());
