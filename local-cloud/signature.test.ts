/*
 * Tests the signature check with a request that the app's own client has signed. The setup signs
 * tom on, sends one request and keeps it as the cloud recorded it; the tests then forge copies of
 * it or move the cloud's clock. They share one cloud, and the clock is not set back, so the test
 * that moves it has to stay last.
 */
import { SDKHttpClient } from 'src/auth';
import { Cloud, type CloudRequest } from './cloud';
import type { CloudResponse } from './response';
import { identityDomain } from './services/identityDomain';
import { identityKeys } from './services/identityKeys';
import { signOn } from './services/signon';
import { requireSignature, verifySignature } from './signature';
import { signOnAs } from './signOnAs';
import { tokens } from './tokens';

/**
 * The last host accepts whatever path it is sent, so nothing but the signature decides about a
 * request to it.
 */
const cloud = new Cloud([
  ...signOn,
  ...identityDomain,
  identityKeys,
  { host: 'any.kyr.example', guard: requireSignature, routes: { '/*': () => ({}) } },
]);
let genuine: CloudRequest;
beforeAll(async () => {
  // Has to come before the sign-on, which issues the token that the clock test later lets expire.
  tokens(cloud).lifetime = 200;
  await signOnAs(cloud, 'tom');
  const headers = { 'if-match': 'a' };
  await SDKHttpClient.getInstance().send({
    uri: 'https://any.kyr.example/a?b=1',
    method: 'POST',
    headers,
    body: '{}',
  });
  // The sign-on has left requests of its own in the list; the last one is the POST just sent.
  genuine = cloud.requests.at(-1) as CloudRequest;
});

/**
 * Changes the request in place, so it must be given a copy.
 */
type Forgery = (request: CloudRequest) => void;
const authorization =
  (from: string | RegExp, to: string): Forgery =>
  ({ headers }) => {
    // If `from` does not occur, the header stays as it was, the request is accepted, and the case
    // fails instead of passing unnoticed.
    headers.authorization = headers.authorization?.replace(from, to) ?? '';
  };

const mismatch = 'The signature does not match the request';
// Each message belongs to the first check that fails. Another body is thus reported by its digest,
// while a changed path gets as far as the signature itself.
test.each<[string, Forgery, string]>([
  [
    'another body',
    (request) => Object.assign(request, { body: Buffer.from('[]') }),
    'The digest does not match the body',
  ],
  ['another path', ({ url }) => Object.assign(url, { pathname: '/b/' }), mismatch],
  ['another query', ({ url }) => Object.assign(url, { search: '?b=2' }), mismatch],
  ['another method', (request) => Object.assign(request, { method: 'PUT' }), mismatch],
  ['another host', (request) => Object.assign(request, { host: 'other.kyr.example' }), mismatch],
  ['another header', ({ headers }) => Object.assign(headers, { 'if-match': 'b' }), mismatch],
  ['an unsigned digest', authorization(' x-content-sha256', ''), 'x-content-sha256 is not signed'],
  ['a forged token', authorization('ST$e', 'ST$f'), 'Unknown key, or an invalid or expired token'],
  ['no signature', authorization(/.*/, ''), 'The signature is missing or has an unsupported format'],
])('refuses %s', (_, forge, message) => {
  // A spread alone would share the URL and the headers with `genuine`, and one forgery would then
  // spoil the cases after it.
  const copy = { ...genuine, url: new URL(genuine.url), headers: { ...genuine.headers } };
  // Proves that the untouched copy is accepted, so the refusal below is due to the forgery.
  expect(verifySignature(copy, cloud).means).toBe('token');
  forge(copy);
  expect(refusalOf(copy)).toBe(message);
});

// The 404 comes from a correctly signed request: the key routes refuse it because the region is
// not tom's home.
test.each([
  ['identity.de-fra-1.kyr.example/20160918/users/kyrid1.user.tom/apiKeys', 200],
  ['identity.us-iad-1.kyr.example/20160918/users/kyrid1.user.tom/apiKeys', 404],
  ['meadow.identity-domains.kyr.example/admin/v1/MyApiKeys', 401],
])('tom (home region Frankfurt, no identity domain) lists keys at %s: %s', async (address, status) => {
  const response = await SDKHttpClient.getInstance().send({ uri: `https://${address}`, method: 'GET' });
  expect(response.status).toBe(status);
});

test('refuses an expired token and a stale date', () => {
  // Four minutes are 240 seconds, more than the token's lifetime of 200 but within the five
  // minutes allowed for the date. At six minutes the date fails as well, and it is checked before
  // the token.
  cloud.clockOffsetMs = 4 * 60_000;
  expect(refusalOf(genuine)).toBe('Unknown key, or an invalid or expired token');
  cloud.clockOffsetMs = 6 * 60_000;
  expect(refusalOf(genuine)).toBe('The request date is too far from the server time');
});

function refusalOf(request: CloudRequest): string | undefined {
  try {
    verifySignature(request, cloud);
    return undefined;
  } catch (refusal) {
    // What is thrown is a response and not an `Error`, so the message has to be read from its JSON
    // body.
    return JSON.parse((refusal as CloudResponse).bytes.toString()).message;
  }
}
