import { execFileSync } from 'node:child_process';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { bundleLocalCloud, file } from '../localCloud.mjs';

/** Milliseconds that the cloud takes over each answer. */
const answer = 50;
/** One after the other: whether the key is still good, where the customer may work, what fires there. */
const chain = 3 * answer;
/** For so long after its check the sign-in keeps its picture, whatever comes next. */
const picture = 3000;

const median = (values) => values.sort((a, b) => a - b)[values.length >> 1];

/** Milliseconds from the start of a stored session until the customer sees what fires. */
async function timeToAlarms(browser, { newCloud, serve, people, keptAccounts }) {
  const cloud = newCloud();
  cloud.disturb('/*', { delay: answer });
  const { vault, stored } = keptAccounts(people(cloud)[0]);
  const server = await serve('dist/web', cloud);
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const entries = Object.entries(stored).map(([key, value]) => [`store/${key}`, value]);
  await page.addInitScript(
    (pairs) => {
      for (const [key, value] of pairs) localStorage.setItem(key, JSON.stringify(value));
      new MutationObserver(() => {
        const text = document.body?.textContent ?? '';
        if (text.includes('Signing you in.')) window.begunAt ??= performance.now();
        else if (window.begunAt && text.includes('CPU above 90 %')) window.shownAt ??= performance.now();
      }).observe(document, { subtree: true, childList: true });
    },
    [...entries, ['vault/secureStore', vault.secureStore]],
  );
  await page.goto(server.origin);
  await page.waitForFunction(() => window.shownAt);
  const time = await page.evaluate(() => window.shownAt - window.begunAt);
  await page.close();
  await server.close();
  return time;
}

export default async function benchHome() {
  const node = (...command) => execFileSync(process.execPath, command, { stdio: ['ignore', 'pipe', 2] });
  node('scripts/export.mjs', 'web');
  await bundleLocalCloud();
  const localCloud = createRequire(import.meta.url)(resolve(file));
  const browser = await chromium.launch({ executablePath: node('scripts/chromium.mjs').toString().trim() });
  const times = [];
  for (let round = 0; round < 7; round++) times.push(await timeToAlarms(browser, localCloud));
  await browser.close();
  const waited = median(times) - picture;
  return [{ name: 'Home: its alarms against their requests', value: waited / chain, aim: 1.3, unit: '×' }];
}
