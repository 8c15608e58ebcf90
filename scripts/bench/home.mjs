import { execFileSync } from 'node:child_process';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { bundleLocalCloud, file } from '../localCloud.mjs';

/** Milliseconds that the cloud takes over each answer. */
const answer = 50;

/** A busy machine slows most rounds, hardly all of them. */
const quickest = (values) => values.sort((a, b) => a - b)[(values.length / 10) | 0];

/** Notes when the session begins to load, and when what fires stands there, be it beneath the sign-in's picture. */
function watch() {
  new MutationObserver(() => {
    const text = document.body?.textContent ?? '';
    if (/Loading(?!\.)/.test(text)) window.begunAt ??= performance.now();
    if (text.includes('CPU above 90 %')) window.shownAt ??= performance.now();
  }).observe(document, { subtree: true, childList: true });
}

/**
 * Milliseconds of the requests that home can't do without, one after the other: where the customer may work, then what
 * fires there. The app saves time by asking for both at once.
 */
function chainOfRequests() {
  const requests = performance.getEntriesByType('resource');
  const slowest = (...paths) =>
    Math.max(
      ...requests
        .filter(({ name }) => paths.some((path) => name.includes(path)))
        .map(({ duration }) => duration),
    );
  return slowest('/regionSubscriptions/', '/compartments/?') + slowest('/alarmsStatus/');
}

/** How much longer than its requests a stored session takes until the customer's alarms are drawn. */
async function timeToAlarms(browser, { newCloud, serve, people, keptAccounts }) {
  const cloud = newCloud();
  cloud.disturb('/*', { delay: answer });
  const { vault, stored } = keptAccounts(people(cloud)[0]);
  const server = await serve('dist/web', cloud);
  const entries = Object.entries(stored).map(([name, value]) => [`store/${name}`, value]);
  const localStorage = [...entries, ['vault/secureStore', vault.secureStore]].map(([name, value]) => ({
    name,
    value: JSON.stringify(value),
  }));
  const device = { cookies: [], origins: [{ origin: server.origin, localStorage }] };
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, storageState: device });
  const page = await context.newPage();
  await page.addInitScript(watch);
  // A browser compiles code when it first runs; on phones that was done before.
  await page.goto(server.origin);
  await page.waitForFunction(() => window.shownAt);
  await page.evaluate((kept) => {
    localStorage.clear();
    for (const { name, value } of kept) localStorage.setItem(name, value);
  }, localStorage);
  await page.reload();
  await page.waitForFunction(() => window.shownAt);
  const time = await page.evaluate(() => window.shownAt - window.begunAt);
  const chain = await page.evaluate(chainOfRequests);
  await context.close();
  await server.close();
  return time / chain;
}

export default async function benchHome() {
  const node = (...command) => execFileSync(process.execPath, command, { stdio: ['ignore', 'pipe', 2] });
  node('scripts/export.mjs', 'web');
  await bundleLocalCloud();
  const localCloud = createRequire(import.meta.url)(resolve(file));
  const browser = await chromium.launch({ executablePath: node('scripts/chromium.mjs').toString().trim() });
  const ratios = [];
  for (let round = 0; round < 20; round++) ratios.push(await timeToAlarms(browser, localCloud));
  await browser.close();
  return [{ name: 'Home: its alarms against their requests', value: quickest(ratios), aim: 1.3, unit: '×' }];
}
