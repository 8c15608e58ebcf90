/*
 * Measures in a real browser how a resource list copes with 10,000 rows and how soon a tap shows
 * its result. A local cloud answers the app, and the benchmark holds or delays those answers to
 * control what is timed. One part compares the cost of one more page in a long list and in a short
 * one; the other divides the time after a tap by the time of its requests. The functions that run
 * in the page rely on the helpers that `openHome` installs, so each page is opened through it.
 */
import { launchBrowser, newSignedInPage } from '../browser.mjs';

const ROUNDS = 9;
const PAGE_SIZE = 100;
const LONG_LIST = 10_000;
const RESPONSE_DELAY_MS = 200;
const LIST_REQUEST = 'GET /20160918/instances';

/**
 * Sorts the given array in place. Of nine values it takes index 4, the middle one.
 */
const median = (values) => values.sort((a, b) => a - b)[values.length >> 1];
const button = (page, name) => page.getByRole('button', { name, exact: true });
const goBack = (page) => page.getByRole('button', { name: /Go Back from/ }).click();

/** Runs in the page. */
function installHelpers() {
  window.rows = () => [...document.querySelectorAll('[data-testid=Resource]')];
  // Climbs from the first row to its nearest scrolling ancestor. The result is falsy without rows
  // or such an ancestor, so callers can wait for it.
  window.list = () => {
    let element = window.rows()[0];
    while (element && getComputedStyle(element).overflowY !== 'auto') element = element.parentElement;
    return element;
  };
  window.nextFrame = () => new Promise(requestAnimationFrame);
}

async function openHome(session, cloud) {
  const app = await newSignedInPage(session, cloud);
  // An init script runs only in later navigations, so it has to be added before `goto`.
  await app.page.addInitScript(installHelpers);
  await app.page.goto(app.origin);
  await app.page.getByText('Current charges').waitFor();
  return app;
}

/** Scrolls to the end of the list until it has asked for its next page, which stays unanswered until `lift`. */
async function requestNextPage(page, cloud) {
  // The hold comes before any scrolling, else the answer could arrive before the caller has taken
  // its starting figures.
  const held = cloud.disturb(LIST_REQUEST, { hold: true });
  const asked = cloud.seen(LIST_REQUEST).length;
  for (let frames = 0; cloud.seen(LIST_REQUEST).length === asked; frames++) {
    // At 60 frames a second this gives up after about ten seconds.
    if (frames > 600) throw new Error(`The list didn't ask for a page after ${asked} requests.`);
    await page.evaluate(async () => {
      // The height is read anew in each frame, because it can change as rows are rendered.
      window.list().scrollTop = window.list().scrollHeight;
      await window.nextFrame();
    });
  }
  return held;
}

/** Main-thread time from the arrival of the next page until its rows are rendered. */
async function costOfNextPage(page, cloud, devtools) {
  // The browser's counters are running totals in seconds, so only the difference between two
  // readings means anything. The pause lets work that is still going on finish first.
  const busyTime = async () => {
    await page.waitForTimeout(400);
    const { metrics } = await devtools.send('Performance.getMetrics');
    const parts = ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration'];
    return metrics.filter(({ name }) => parts.includes(name)).reduce((sum, { value }) => sum + value, 0);
  };
  const held = await requestNextPage(page, cloud);
  // Read while the answer is held, so the cost of scrolling and of sending the request stays out
  // of the result.
  const before = await busyTime();
  const lastRow = await page.evaluate(() => window.rows().at(-1).textContent);
  held.lift();
  await page.waitForFunction((last) => window.rows().at(-1).textContent !== last, lastRow);
  return (await busyTime()) - before;
}

/** Runs in the page: scrolls up at 6,000 points a second and counts the frames with a gap in the rows. */
async function blankFramesOfFling() {
  let blank = 0;
  for (let frame = 0; frame < 240; frame++) {
    window.list().scrollTop -= 100;
    await window.nextFrame();
    const { top } = window.list().getBoundingClientRect();
    // The row nearest to the list's top edge decides. With that edge at 100, a row at 130 fills
    // the frame, but rows at 30 and 170 alone are both 70 away and make it blank.
    if (window.rows().filter((row) => Math.abs(row.getBoundingClientRect().top - top) < 60).length === 0)
      blank++;
  }
  return blank;
}

async function measureLongList(session) {
  const { newCloud, resourcesOf } = session.localCloud;
  const cloud = newCloud();
  const inventory = resourcesOf(cloud, 'tom');
  inventory.clear('Compute');
  // 11,000 instances: 10,000 to fill the list, 900 for the nine measured pages and one page to
  // spare.
  inventory.addMany('Compute', LONG_LIST + (ROUNDS + 1) * PAGE_SIZE);
  inventory.pageSize = PAGE_SIZE;
  const { page, close } = await openHome(session, cloud);
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  const openList = async () => {
    await button(page, 'Compute').click();
    await page.waitForFunction(() => window.list());
  };

  await openList();
  // Opening the list already sent the first request, so this goes on until 100 pages of 100 rows
  // have been asked for.
  while (cloud.seen(LIST_REQUEST).length < LONG_LIST / PAGE_SIZE) (await requestNextPage(page, cloud)).lift();
  await page.waitForTimeout(400);
  const long = [];
  for (let round = 0; round < ROUNDS; round++) long.push(await costOfNextPage(page, cloud, devtools));
  const mounted = await page.evaluate(() => window.rows().length);
  // The fling scrolls upwards, so it has to follow the rounds above, which leave the list near its
  // end.
  const blank = await page.evaluate(blankFramesOfFling);

  const short = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Each round opens the list afresh, so that the measured page joins a short list and not one
    // that grows from round to round.
    await goBack(page);
    await openList();
    short.push(await costOfNextPage(page, cloud, devtools));
  }
  await close();
  return [
    {
      name: 'List: a page at 10,000 rows against one at 100',
      value: median(long) / median(short),
      budget: 1.5,
      unit: '×',
    },
    { name: 'List: rows mounted of 10,000', value: mounted, budget: 200, unit: '' },
    { name: 'List: blank frames in a fast scroll of 240', value: blank, budget: 0, unit: '' },
  ];
}

/** Runs in the page: the time from a tap until `selector` matches, against the quickest request for each path. */
async function tapAgainstRequests(target, { selector, paths }) {
  // Drops the entries of earlier taps, which would otherwise compete for the quickest request.
  performance.clearResourceTimings();
  const start = performance.now();
  target.click();
  while (!document.querySelector(selector)) await window.nextFrame();
  const elapsed = performance.now() - start;
  const requests = performance.getEntriesByType('resource');
  const quickest = (path) =>
    Math.min(...requests.filter(({ name }) => name.includes(path)).map(({ duration }) => duration));
  // The paths' times are added up, as if the requests ran in sequence: 450 ms against two requests
  // of 200 ms gives 1.125.
  return elapsed / paths.reduce((sum, path) => sum + quickest(path), 0);
}

async function measureTaps(session) {
  const cloud = session.localCloud.newCloud();
  // Home is loaded before the delays are set, so they slow only the requests that follow.
  const { page, close } = await openHome(session, cloud);
  // Telemetry isn't slowed: it has hosts of its own, but here it would share the browser's six connections.
  for (const service of ['/20160918/*', '/20180401/*']) cloud.disturb(service, { delay: RESPONSE_DELAY_MS });
  const [rows, graph] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    rows.push(
      await button(page, 'Compute').evaluate(tapAgainstRequests, {
        selector: '[data-testid=Resource]',
        paths: ['/instances'],
      }),
    );
    // A request gets its timing entry when it ends. This pause keeps late ones from landing among
    // those of the next tap.
    await page.waitForTimeout(500);
    graph.push(
      await button(page, 'Resource bastion').evaluate(tapAgainstRequests, {
        selector: '[role=img][aria-label^="CPU Utilization"]',
        paths: ['/instances/kyrid', '/summarizeMetricsData'],
      }),
    );
    // Once from the details to the list and once from the list to Home, where the next round
    // starts.
    await goBack(page);
    await goBack(page);
    await page.waitForTimeout(500);
  }
  await close();
  return [
    { name: 'List: first rows against their request', value: median(rows), budget: 1.5, unit: '×' },
    { name: 'Details: first graph against its two requests', value: median(graph), budget: 1.5, unit: '×' },
  ];
}

export default async function benchResources() {
  const session = await launchBrowser();
  try {
    // One after the other, since two pages at work together would distort each other's times.
    return [...(await measureLongList(session)), ...(await measureTaps(session))];
  } finally {
    await session.browser.close();
  }
}
