/*
 * Drives the app by keyboard, mouse and touch to check that its controls can be reached, focus
 * moves sensibly and the layout holds at desktop and phone widths. One test first breaks a page on
 * purpose, to prove that the checker reports problems. The others open the app afresh, and the
 * screenshots along the way have an accessibility check of their own. The keyboard tests go
 * through one helper that starts from wherever focus is, so the order of their presses matters.
 */
import type { Locator, Page } from 'playwright-core';
import { PrivacyURL } from 'src/foundation/constants';
import { accessibilityProblems } from './accessibility';
import { openApp } from './openApp';
import { openAs } from './openAs';
import { pressAndClose, signInButton, signOnAs } from './steps';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const hasFocus = (control: Locator) => control.evaluate((element) => element === document.activeElement);

/** Reaches a control with Tab alone and presses Enter. */
async function pressByKeyboard(control: Locator) {
  await control.waitFor();
  // Focus is tested before each Tab, so a control that already has it is pressed at once. The
  // limit turns an unreachable control into an error instead of an endless loop: the 61st Tab is
  // the last one.
  for (let tabs = 0; !(await hasFocus(control)); tabs++) {
    if (tabs > 60) throw new Error(`Tab does not reach ${control}.`);
    await control.page().keyboard.press('Tab');
  }
  await control.page().keyboard.press('Enter');
}

test('the check finds an unlabelled, small, unfocusable button, low-contrast text and a wrong label', async () => {
  const { page, shot } = await openApp();
  await signInButton(page).waitFor();
  await page.evaluate(() => {
    document.body.innerHTML =
      '<div role="button" style="width: 43px; height: 44px"></div><p style="color: #aaa; background: #fff">Faint</p>' +
      '<button aria-label="Cancel" style="width: 80px; height: 44px">Delete</button>';
  });
  // Only the rule before the colon is compared. The findings of axe come first, then the app's
  // own: the smaller side of the 43 by 44 box is under 44, and a div without a tabindex is outside
  // the Tab order.
  const rules = (await accessibilityProblems(page)).map((problem) => problem.split(':')[0]);
  expect(rules).toEqual([
    'aria-command-name',
    'color-contrast',
    'label-content-name-mismatch',
    'touch-size',
    'tab-order',
  ]);
  await expect(shot('inaccessible-on-purpose')).rejects.toThrow('not accessible');
});

test('links, pickers and the drawer work by keyboard alone', async () => {
  const { page, shot } = await openAs('tom');
  await pressByKeyboard(page.getByRole('link', { name: 'View all' }));
  await pressByKeyboard(button(page, 'CompartmentDropDown'));
  await shot('compartment-picker');
  await pressByKeyboard(button(page, 'Done'));
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  await shot('alarms');

  await pressByKeyboard(button(page, 'Profile Icon'));
  // Opening the drawer must move focus into it, or the next Tab presses would start on the screen
  // behind.
  await page.locator('[aria-label="Close Drawer"]:focus').waitFor();
  await shot('drawer');
  await pressByKeyboard(button(page, 'About'));
  const opened = page.context().waitForEvent('request', (request) => request.url() === PrivacyURL);
  await pressByKeyboard(page.getByRole('link', { name: 'Velkor Privacy Policy' }));
  await opened;
  await pressByKeyboard(button(page, 'Legal Terms'));
  await button(page, 'Go Back').waitFor();
  await shot('about-licence');
});

test('the licence and its warning work by keyboard alone', async () => {
  const { page, shot } = await openApp();
  await pressByKeyboard(signInButton(page));
  await pressByKeyboard(button(page, 'Disagree'));
  // The pattern needs one word character, so a dialog without an accessible name doesn't match.
  await page.getByRole('dialog', { name: /\w/ }).waitFor();
  await shot('eula-warning');
  // Enter without a Tab before it works only if the dialog has put focus on its own button.
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  expect(await hasFocus(button(page, 'Disagree'))).toBe(true);
});

/** Waits until nothing cuts an element off at its sides. */
const waitForWholeWidth = async (element: Locator) =>
  element.page().waitForFunction(
    (node) => {
      // Probes one pixel inside the left and right edges at half height. A point outside the
      // window yields no element, so a clipped side keeps the wait going.
      const { left, right, y, height } = node?.getBoundingClientRect() ?? new DOMRect();
      return [left + 1, right - 1].every((x) => node?.contains(document.elementFromPoint(x, y + height / 2)));
    },
    await element.elementHandle(),
  );

test('in a desktop window the app and its dialogs stay in a centred column', async () => {
  const { page, shot } = await openApp({ width: 1280, stored: { EulaAccepted: true } });
  await signInButton(page).waitFor();
  // Drags 100 pixels to the left, in steps so that the page sees a movement and not a jump.
  await page.mouse.move(640, 300);
  await page.mouse.down();
  await page.mouse.move(540, 300, { steps: 4 });
  await page.mouse.up();
  await waitForWholeWidth(page.getByText('View the details of your resources'));
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  await page.getByRole('dialog').waitFor();
  await shot('desktop-offer');
  await pressAndClose(button(page, 'No'));
  await page.getByRole('menu', { name: /Region Picker/ }).click();
  await page.getByRole('dialog').waitFor();
  await shot('desktop-regions');
  // A 430 wide column centred in 1280 starts at (1280 - 430) / 2 = 425.
  expect(await page.getByRole('dialog').boundingBox()).toMatchObject({ x: 425, width: 430 });
  await page.setViewportSize({ width: 360, height: 700 });
  const cancel = await button(page, 'Cancel').boundingBox();
  expect(cancel && cancel.x + cancel.width).toBeCloseTo(360);
});

test('a desktop browser has room for three tiles in a row and for a graph, also in its phone view', async () => {
  const { page, shot } = await openAs('tom', { width: 1280 });
  const tiles = ['Compute', 'VTP', 'VDW'].map((name) => button(page, name).boundingBox());
  expect(new Set((await Promise.all(tiles)).map((tile) => tile?.y)).size).toBe(1);
  await button(page, 'Compute').click();
  await button(page, 'Resource bastion').click();
  const graph = page.getByRole('img', { name: /^CPU Utilization/ });
  await graph.waitFor();
  await page.mouse.move(640, 600);
  await page.mouse.wheel(0, 3000);
  await waitForWholeWidth(graph);
  await shot('desktop-graph');
  // Changes the screen under the loaded page, so the graph has to adapt without a reload.
  const developerTools = await page.context().newCDPSession(page);
  await developerTools.send('Emulation.setDeviceMetricsOverride', {
    width: 320,
    height: 568,
    deviceScaleFactor: 2,
    mobile: true,
  });
  await waitForWholeWidth(graph);
});

test.each(['mouse', 'touch'])('pulling a list down by %s refreshes it and opens no row', async (pointer) => {
  const { page } = await openAs('tom');
  await page.getByRole('link', { name: 'View all' }).click();
  await button(page, 'CompartmentDropDown').waitFor();
  const row = page.getByRole('button', { name: /nightly-reports/ });
  await row.hover();
  const { y = 0 } = (await row.boundingBox()) ?? {};
  const reloaded = page.waitForRequest(/alarmsStatus/);
  if (pointer === 'mouse') {
    await page.mouse.down();
    await page.mouse.move(195, y + 200, { steps: 5 });
    await page.mouse.up();
  } else {
    const touch = await page.context().newCDPSession(page);
    // Playwright's mouse sends no touch events, so the finger is played through the DevTools
    // protocol, in growing distances from the row's top.
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 195, y }] });
    for (const down of [30, 90, 150])
      await touch.send('Input.dispatchTouchEvent', {
        type: 'touchMove',
        touchPoints: [{ x: 195, y: y + down }],
      });
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  await reloaded;
  // The row is still there, so the pull didn't count as a press that opens it.
  await row.waitFor();
});
