/*
 * Starts the app with the stored accounts of a user looked up by name in the local cloud, and
 * returns once the automatic sign-in is over.
 */
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { type AppOptions, openApp } from './openApp';

/** Opens the app and waits until this user has been signed in automatically. */
export async function openAs(name: string, { cloud = newCloud(), ...options }: AppOptions = {}) {
  const owner = people(cloud).find((person) => person.name === name);
  if (!owner) throw new Error(`The local cloud has no user named ${name}.`);
  // Options of the caller come later and so replace a stored account option of the same name as a
  // whole.
  const app = await openApp({ ...storedAccounts(owner), ...options, cloud });
  const signingIn = app.page.getByText('Signing you in.');
  // The message has to appear first: before that it already counts as hidden, and the second wait
  // would end too early.
  await signingIn.waitFor();
  await signingIn.waitFor({ state: 'hidden' });
  return app;
}
