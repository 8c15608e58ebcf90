import { keptAccounts } from 'local-cloud/keptAccounts';
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { openApp, type World } from './openApp';

/** The app as somebody finds it who signs in automatically. */
async function openAs(name: string, world: World = {}) {
  const cloud = world.cloud ?? newCloud();
  const owner = people(cloud).find((person) => person.name === name);
  if (!owner) throw new Error(`Nobody is called ${name}.`);
  const kept = keptAccounts(owner);
  return openApp({ ...kept, ...world, cloud, stored: { ...kept.stored, ...world.stored } });
}

test('home shows what fires and what it costs', async () => {
  const { page, shot } = await openAs('tom');
  await page.getByText(/Alarms in/).waitFor();
  await page.getByText('Current charges').waitFor();
  await shot('home');
});
