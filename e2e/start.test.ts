import { newCloud } from 'local-cloud/services';
import { documents } from 'local-cloud/services/configuration';
import { openApp } from './openApp';

test('whatever the launch checks meet, they end on a page that one can use', async () => {
  const cloud = newCloud();
  cloud.disturb('/prod/unsupported-versions.json', { body: '{broken' });
  cloud.disturb('/prod/featureflags.json', { cut: true });
  const { page } = await openApp({
    cloud,
    stored: { EulaAccepted: true },
    vault: { secureStore: { username: '[', password: '{' } },
  });
  await page.getByRole('button', { name: 'Sign In' }).waitFor();
});

test('a version that is no longer supported asks for the update', async () => {
  const cloud = newCloud();
  documents(cloud).unsupportedVersions['android-unsupported-versions'].push('1.6.15');
  const { page, shot } = await openApp({ cloud });
  await page.getByText('Warning - App out of Date').waitFor();
  await shot('update');
});
