import { openApp } from './openApp';

test('the first page shows', async () => {
  const { page, shot } = await openApp();
  await page.getByText('KYR Mobile').waitFor();
  await shot('start');
});
