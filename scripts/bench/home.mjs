import { launchBrowser, newSignedInPage } from '../browser.mjs';
import { median } from '../median.mjs';

const RESPONSE_DELAY_MS = 50;

/**
 * The alarms and the compartments are answered within milliseconds of each other. Alarms that are read first are part of
 * Home's first render (about 1.2), the others wait behind it (about 1.9), so the median needs many rounds.
 */
const ROUNDS = 80;

/** Runs in the page: records when the session starts loading, and when the alarms are rendered, even if still hidden. */
function recordTimes() {
  new MutationObserver(() => {
    const text = document.body?.textContent ?? '';
    if (/Loading(?!\.)/.test(text)) window.startedAt ??= performance.now();
    if (text.includes('CPU above 90 %')) window.shownAt ??= performance.now();
  }).observe(document, { subtree: true, childList: true });
}

/**
 * Runs in the page: the milliseconds that Home's essential requests would take in sequence (regions and compartments,
 * then alarms). The app saves time by sending them in parallel.
 */
function sequentialRequestTime() {
  const requests = performance.getEntriesByType('resource');
  const slowest = (...paths) =>
    Math.max(
      ...requests
        .filter(({ name }) => paths.some((path) => name.includes(path)))
        .map(({ duration }) => duration),
    );
  return slowest('/regionSubscriptions/', '/compartments/?') + slowest('/alarmsStatus/');
}

/** The time that a stored session takes to render its alarms, divided by the time of its requests. */
async function timeToAlarms(session) {
  const cloud = session.localCloud.newCloud();
  cloud.disturb('/*', { delay: RESPONSE_DELAY_MS });
  const { page, origin, localStorage, close } = await newSignedInPage(session, cloud);
  await page.addInitScript(recordTimes);
  // Warm-up load: a browser compiles code on its first run, whereas Hermes byte code is precompiled.
  await page.goto(origin);
  await page.waitForFunction(() => window.shownAt);
  await page.evaluate((entries) => {
    localStorage.clear();
    for (const { name, value } of entries) localStorage.setItem(name, value);
  }, localStorage);
  await page.reload();
  await page.waitForFunction(() => window.shownAt);
  const time = await page.evaluate(() => window.shownAt - window.startedAt);
  const requestTime = await page.evaluate(sequentialRequestTime);
  await close();
  return time / requestTime;
}

export default async function benchHome() {
  const session = await launchBrowser();
  const ratios = [];
  for (let round = 0; round < ROUNDS; round++) ratios.push(await timeToAlarms(session));
  await session.browser.close();
  return [
    {
      name: 'Home: time to alarms against their requests',
      value: median(ratios),
      budget: 1.5,
      unit: '×',
    },
    { name: 'Home: the same in the slowest round', value: Math.max(...ratios), unit: '×' },
  ];
}
