import { execFileSync } from 'node:child_process';
import { readdirSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';

const built = 'dist/web/index.html';
const sources = ['src', 'index.ts', 'app.json', 'metro.config.js', 'package-lock.json'];

const changed = (path) => {
  const stat = statSync(path, { throwIfNoEntry: false });
  if (!stat?.isDirectory()) return stat?.mtimeMs ?? 0;
  return Math.max(stat.mtimeMs, ...readdirSync(path).map((name) => changed(join(path, name))));
};

/** Finds the browser, and exports the app when its sources have changed since the last time. */
export default function setup() {
  const node = (...command) => execFileSync(process.execPath, command, { stdio: ['ignore', 'pipe', 2] });
  process.env.CHROMIUM = node('scripts/chromium.mjs').toString().trim();
  if (changed(built) < Math.max(...sources.map(changed))) node('scripts/export.mjs', 'web');
  rmSync('e2e/shots/failed', { recursive: true, force: true });
}
