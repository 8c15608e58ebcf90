import { Cloud } from '../cloud';
import { collector } from './collector';
import { configuration } from './configuration';
import { telemetry } from './telemetry';

const services = [configuration, telemetry, collector];

/** A cloud with every service, untouched. Each test makes its own. */
export const newCloud = () => new Cloud(services);
