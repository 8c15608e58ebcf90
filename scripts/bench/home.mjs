import { launchBrowser, newSignedInPage } from '../browser.mjs';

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
async function timeToAlarms(session) {
  const cloud = session.localCloud.newCloud();
  cloud.disturb('/*', { delay: answer });
  const { page, origin, localStorage, close } = await newSignedInPage(session, cloud);
  await page.addInitScript(watch);
  // A browser compiles code when it first runs; on phones that was done before.
  await page.goto(origin);
  await page.waitForFunction(() => window.shownAt);
  await page.evaluate((kept) => {
    localStorage.clear();
    for (const { name, value } of kept) localStorage.setItem(name, value);
  }, localStorage);
  await page.reload();
  await page.waitForFunction(() => window.shownAt);
  const time = await page.evaluate(() => window.shownAt - window.begunAt);
  const chain = await page.evaluate(chainOfRequests);
  await close();
  return time / chain;
}

export default async function benchHome() {
  const session = await launchBrowser();
  const ratios = [];
  for (let round = 0; round < 20; round++) ratios.push(await timeToAlarms(session));
  await session.browser.close();
  return [{ name: 'Home: its alarms against their requests', value: quickest(ratios), aim: 1.3, unit: '×' }];
}
