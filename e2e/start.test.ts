import { openApp } from './openApp';

test('the first page shows', async () => {
  const { page, shot } = await openApp();
  await page.getByText('LaunchPage').waitFor();
  await shot('start');
});
