import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { hosts } from 'src/foundation/settings';
import { openAs } from './openAs';

test("a swipe reveals a row's actions, for one row at a time", async () => {
  const cloud = newCloud();
  const messages = ['Maintenance on Sunday', 'Invoices have moved'];
  remoteConfig(cloud).announcements = messages.map((message) => ({
    id: message,
    message,
    link: `https://${hosts.documentation}/news`,
    type: 'WARNING',
    showBanner: 'true',
  }));
  const { page, shot } = await openAs('tom', { cloud });

  const first = page.getByText('Maintenance on Sunday');
  const second = page.getByText('Invoices have moved');
  const remove = page.getByRole('button', { name: 'Remove' });
  const swipe = async (row: typeof first) => {
    const { x = 0, y = 0 } = (await row.boundingBox()) ?? {};
    await page.mouse.move(x + 120, y + 8);
    await page.mouse.down();
    await page.mouse.move(x - 60, y + 8, { steps: 8 });
    await page.mouse.up();
  };

  // A row can be swiped as soon as it has its action.
  await page.getByLabel('Remove').last().waitFor({ state: 'attached' });
  expect(await remove.count()).toBe(0);
  const closedPosition = await first.evaluateHandle((row) => ({ row, x: row.getBoundingClientRect().x }));
  await swipe(first);
  await remove.waitFor();
  await shot('home-swiped');
  await swipe(second);
  // The first row closes.
  await page.waitForFunction(({ row, x }) => row.getBoundingClientRect().x === x, closedPosition);
  await remove.click();
  await second.waitFor({ state: 'detached' });
  expect(await first.isVisible()).toBe(true);
  // Only a press opens the link; a swipe does not.
  expect(page.context().pages()).toHaveLength(1);
  const opened = page.context().waitForEvent('page');
  await first.click();
  await opened;
  await page.getByRole('link', { name: 'Maintenance on Sunday' }).press('Delete');
  await first.waitFor({ state: 'detached' });
});
