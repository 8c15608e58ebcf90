import { Cloud } from '../cloud';
import { collector } from './collector';
import { configuration } from './configuration';
import { telemetry } from './telemetry';
import { tenancy } from './tenancy';

const services = [configuration, telemetry, collector, tenancy];

/** A cloud with every service, untouched. Each test makes its own. */
export const newCloud = () => new Cloud(services);
