// Prints the path of a Chromium: $CHROMIUM, or else one on the PATH. If there is none, installs one:
// with apt-get when running as root, otherwise Playwright's own.
import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/**
 * Searches folder by folder, as a shell does: `flatMap` lists the five names for the first PATH
 * folder before those for the next. $CHROMIUM is returned unchecked, so a wrong path there is
 * noticed only by the last `existsSync`. Gives undefined when nothing matches.
 */
function find() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const candidates = (process.env.PATH ?? '')
    .split(':')
    .flatMap((folder) => names.map((name) => join(folder, name)));
  return candidates.find((candidate) => {
    try {
      accessSync(candidate, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

function install() {
  // Sends apt-get's output to standard error, because browser.mjs takes this script's standard
  // output as the path.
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
  console.error('Installing Chromium for the end-to-end tests (once).');
  try {
    install();
  } catch (error) {
    // A failed installation does not end the script: the search runs again, and if it still finds
    // nothing, Playwright's browser is tried.
    console.error(error.message);
  }
  path = find();
}
if (!path) {
  const { chromium } = await import('playwright-core');
  path = chromium.executablePath();
  if (!existsSync(path)) {
    console.error("Installing Playwright's Chromium for the end-to-end tests (once).");
    spawnSync('node_modules/.bin/playwright-core', ['install', 'chromium'], { stdio: ['ignore', 2, 2] });
  }
}
if (!existsSync(path)) {
  console.error(
    'The end-to-end tests need Chromium or Chrome. Install one (on Debian: sudo apt-get install chromium), or set CHROMIUM to its path.',
  );
  process.exit(1);
}
console.log(path);
