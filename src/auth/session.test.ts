import type { Cloud } from 'local-cloud/cloud';
import { directFetch } from 'local-cloud/directFetch';
import { type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { PelmAuthenticator, SDKAuthProvider } from '.';

let cloud: Cloud;
beforeEach(() => {
  cloud = newCloud();
  globalThis.fetch = directFetch(cloud);
  SDKAuthProvider.clearTokens();
  SDKAuthProvider.setKeySession(false);
});

/** Walks through the pages of the browser sign-on. */
async function signOn({ id }: Person): Promise<boolean> {
  const authenticator = PelmAuthenticator.getInstance();
  await authenticator.init();
  const page = await (await fetch(authenticator.buildPelmUrl())).text();
  const link = [...page.matchAll(/href="([^"]+)"/g)].find(([, href]) =>
    href?.endsWith(encodeURIComponent(id)),
  )?.[1];
  const landing = await fetch(link?.replaceAll('&#38;', '&') as string);
  return authenticator.isPELMLandingPage(landing.headers.get('location') as string);
}

const url = 'https://identity.de-fra-1.kyr.example/20160918/users/kyrid1.user.tom/apiKeys';

test('a browser sign-on signs every kind of request', async () => {
  const [tom] = people(cloud) as [Person];
  expect(await signOn(tom)).toBe(true);
  const { httpClient } = (await SDKAuthProvider.getInstance()).getSDKAuthParam();
  const answer = await httpClient.send({ uri: url, method: 'GET', headers: {} });
  expect([answer.status, await answer.json()]).toEqual([200, []]);
});
