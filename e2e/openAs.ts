import { keptAccounts } from 'local-cloud/keptAccounts';
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { openApp, type World } from './openApp';

/** The app as somebody finds it who has just been signed in automatically. */
export async function openAs(name: string, { cloud = newCloud(), ...world }: World = {}) {
  const owner = people(cloud).find((person) => person.name === name);
  if (!owner) throw new Error(`Nobody is called ${name}.`);
  const app = await openApp({ ...keptAccounts(owner), ...world, cloud });
  const signingIn = app.page.getByText('Signing you in.');
  await signingIn.waitFor();
  await signingIn.waitFor({ state: 'hidden' });
  return app;
}
