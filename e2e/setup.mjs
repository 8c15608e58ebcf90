import { execFileSync } from 'node:child_process';
import { rmSync } from 'node:fs';
import { exportIfChanged } from './exportIfChanged.mjs';

/** Finds the browser, and exports the app when its sources have changed since the last time. */
export default function setup() {
  const browser = execFileSync(process.execPath, ['scripts/chromium.mjs'], { stdio: ['ignore', 'pipe', 2] });
  process.env.CHROMIUM = browser.toString().trim();
  exportIfChanged('web');
  rmSync('e2e/shots/failed', { recursive: true, force: true });
}
