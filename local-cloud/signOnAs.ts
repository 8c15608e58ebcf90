import { beginSignOn, completeSignOn, PelmAuthenticator } from 'src/auth';
import type { Cloud } from './cloud';
import { directFetch } from './directFetch';
import { people } from './people';

/**
 * For tests without a browser: sends the app's requests to this cloud, and signs a user on through the
 * same pages as a customer.
 */
export async function signOnAs(cloud: Cloud, name: string): Promise<void> {
  globalThis.fetch = directFetch(cloud);
  await beginSignOn();
  const authenticator = PelmAuthenticator.getInstance();
  await authenticator.init();
  const page = await (await fetch(authenticator.buildPelmUrl())).text();
  const id = people(cloud).find((person) => person.name === name)?.id ?? name;
  const link = page.match(new RegExp(`href="([^"]+&#38;as=${encodeURIComponent(id)})"`))?.[1];
  const landing = await fetch((link ?? '').replaceAll('&#38;', '&'));
  const url = landing.headers.get('location') ?? '';
  if (!authenticator.isPELMLandingPage(url)) {
    throw new Error(`The sign-on of ${name} did not reach the landing page.`);
  }
  authenticator.startSession(await authenticator.verifyLandingPage(url));
  await completeSignOn();
}
