/*
 * Exports both phone bundles before the tests, if they changed.
 */
import { exportIfChanged } from '../exportIfChanged.mjs';

export default function setup() {
  exportIfChanged('phones');
  exportIfChanged('phones-release');
}
