import { SDKHttpClient } from 'src/auth';
import type { Answer } from './answer';
import { Cloud, type CloudRequest } from './cloud';
import { identityDomain } from './services/identityDomain';
import { identityKeys } from './services/identityKeys';
import { signOn } from './services/signon';
import { signed, verifySignature } from './signature';
import { signOnAs } from './signOnAs';
import { tokens } from './tokens';

const cloud = new Cloud([
  ...signOn,
  ...identityDomain,
  identityKeys,
  { host: 'any.kyr.example', guard: signed, routes: { '/*': () => ({}) } },
]);
let genuine: CloudRequest;
beforeAll(async () => {
  tokens(cloud).lifetime = 200;
  await signOnAs(cloud, 'tom');
  const headers = { 'if-match': 'a' };
  await SDKHttpClient.getInstance().send({
    uri: 'https://any.kyr.example/a?b=1',
    method: 'POST',
    headers,
    body: '{}',
  });
  genuine = cloud.requests.at(-1) as CloudRequest;
});

type Forgery = (request: CloudRequest) => void;
const authorization =
  (from: string | RegExp, to: string): Forgery =>
  ({ headers }) => {
    headers.authorization = headers.authorization?.replace(from, to) ?? '';
  };

const unfit = 'The signature does not fit the request';
test.each<[string, Forgery, string]>([
  [
    'another body',
    (request) => Object.assign(request, { body: Buffer.from('[]') }),
    'The digest is not that of the body',
  ],
  ['another path', ({ url }) => Object.assign(url, { pathname: '/b/' }), unfit],
  ['another query', ({ url }) => Object.assign(url, { search: '?b=2' }), unfit],
  ['another method', (request) => Object.assign(request, { method: 'PUT' }), unfit],
  ['another host', (request) => Object.assign(request, { host: 'other.kyr.example' }), unfit],
  ['another header', ({ headers }) => Object.assign(headers, { 'if-match': 'b' }), unfit],
  ['an unsigned digest', authorization(' x-content-sha256', ''), 'x-content-sha256 is not signed'],
  [
    'a forged token',
    authorization('ST$e', 'ST$f'),
    'The key id names no key, or a token that is no longer good',
  ],
  ['no signature', authorization(/.*/, ''), 'The request has no signature that this cloud knows'],
])('refuses %s', (_, forge, message) => {
  const copy = { ...genuine, url: new URL(genuine.url), headers: { ...genuine.headers } };
  expect(verifySignature(copy, cloud).means).toBe('token');
  forge(copy);
  expect(refusalOf(copy)).toBe(message);
});

test.each([
  ['identity.de-fra-1.kyr.example/20160918/users/kyrid1.user.tom/apiKeys', 200],
  ['identity.us-iad-1.kyr.example/20160918/users/kyrid1.user.tom/apiKeys', 404],
  ['meadow.identity-domains.kyr.example/admin/v1/MyApiKeys', 401],
])('shows tom, who is at home in Frankfurt and in no domain, the keys at %s: %s', async (address, status) => {
  const response = await SDKHttpClient.getInstance().send({ uri: `https://${address}`, method: 'GET' });
  expect(response.status).toBe(status);
});

test('refuses what comes too late', () => {
  cloud.ahead = 4 * 60_000;
  expect(refusalOf(genuine)).toBe('The key id names no key, or a token that is no longer good');
  cloud.ahead = 6 * 60_000;
  expect(refusalOf(genuine)).toBe('The date is not that of today');
});

function refusalOf(request: CloudRequest): string | undefined {
  try {
    verifySignature(request, cloud);
    return undefined;
  } catch (refusal) {
    return JSON.parse((refusal as Answer).bytes.toString()).message;
  }
}
