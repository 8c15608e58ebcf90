// Renders docs/screenshot.png, the image in the README, from the app running over the local cloud.
import { fileURLToPath } from 'node:url';
import { launchBrowser, newSignedInPage } from './browser.mjs';

// The output path below is relative, so the script has to run from the project's root.
process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const session = await launchBrowser();
const options = { locale: 'en-US', timezoneId: 'UTC', deviceScaleFactor: 2 };
const { page, origin, close } = await newSignedInPage(session, session.localCloud.newCloud(), options);
const press = (name) => page.getByRole('button', { name, exact: true }).click();

const screens = [];
async function capture(lastToAppear) {
  await lastToAppear.waitFor();
  // Moves the pointer away from the button just pressed, so that no hover style is captured.
  await page.mouse.move(0, 0);
  await page.waitForTimeout(600);
  screens.push((await page.screenshot({ animations: 'disabled' })).toString('base64'));
}

await page.goto(origin);
await page.getByText('Current charges').waitFor();
// This also passes if the message never appeared.
await page.getByText('Signing you in.').waitFor({ state: 'hidden' });
await capture(page.getByText('Current charges'));
await press('Compute');
await capture(page.getByRole('button', { name: 'Resource web-blue' }));
await press('Resource checkout-api');
const chart = page.getByRole('img', { name: /^CPU Utilization/ });
await capture(chart);
// A second picture of the same page, with the chart at the top and what follows it in view.
await chart.evaluate((element) => element.scrollIntoView({ block: 'start' }));
await capture(chart);

// The pictures are 540 pixels high; with the padding of 24 above and below, that makes 588.
await page.setViewportSize({ width: 1100, height: 588 });
// Leaves the app, so that the collage starts from an empty document.
await page.goto('about:blank');
await page.setContent(`<body style="margin:0;padding:24px;display:flex;justify-content:space-between;background:#D9D5CE">
  ${screens.map((png) => `<img src="data:image/png;base64,${png}" style="height:540px;border-radius:18px">`).join('')}
</body>`);
await page.screenshot({ path: 'docs/screenshot.png' });
await close();
await session.browser.close();
