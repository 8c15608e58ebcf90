// Prints the path of a Chromium: the setting CHROMIUM, else one on the path, else one that is installed:
// Debian's package for root there, Playwright's own for everybody else.
import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

function find() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const places = (process.env.PATH ?? '')
    .split(':')
    .flatMap((folder) => names.map((name) => join(folder, name)));
  return places.find((place) => {
    try {
      accessSync(place, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

function install() {
  const run = (...command) =>
    execFileSync('apt-get', command, {
      stdio: ['ignore', 2, 2],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  run('update', '-q');
  run('install', '-q', '-y', '--no-install-recommends', 'chromium');
}

let path = find();
if (!path && process.getuid?.() === 0) {
  console.error('Installing Chromium for the journeys (once).');
  try {
    install();
  } catch (error) {
    console.error(error.message);
  }
  path = find();
}
if (!path) {
  const { chromium } = await import('playwright-core');
  path = chromium.executablePath();
  if (!existsSync(path)) {
    console.error("Installing Playwright's Chromium for the journeys (once).");
    spawnSync('node_modules/.bin/playwright-core', ['install', 'chromium'], { stdio: ['ignore', 2, 2] });
  }
}
if (!existsSync(path)) {
  console.error(
    'The journeys need Chromium or Chrome. Install one (on Debian: sudo apt-get install chromium), or set CHROMIUM to its path.',
  );
  process.exit(1);
}
console.log(path);
