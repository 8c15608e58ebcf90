import { openApp } from './openApp';

test('first start: the licence, the browser sign-on, the session', async () => {
  const { page, shot } = await openApp();
  const signIn = page.getByRole('button', { name: 'Sign In' });
  await signIn.waitFor();
  await shot('launch');
  await signIn.click();
  await page.getByRole('button', { name: 'I Agree' }).waitFor();
  await shot('eula');
  await page.getByRole('button', { name: 'I Agree' }).click();
  await page.frameLocator('iframe').getByRole('link', { name: 'tom' }).waitFor();
  await shot('signon');
  await page.frameLocator('iframe').getByRole('link', { name: 'tom' }).click();
  await page.getByText(/Germany Central/).waitFor();
  await shot('session');
});
