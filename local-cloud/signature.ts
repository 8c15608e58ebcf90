/*
 * Verifies the signature of a request and tells who signed it. The guard turns the result into a
 * text such as the user's id followed by "by key", and `signerOf` later reads the id back from the
 * request's `signer`. The checks go from format to signed headers, date, digest, key and finally
 * the signature; the first that fails throws a 401 with its reason.
 */
import { createHash, createPublicKey, type KeyObject, verify } from 'node:crypto';
import type { Cloud, CloudRequest, Guard } from './cloud';
import { type Person, people } from './people';
import { errorResponse } from './response';
import { readSecurityToken } from './tokens';

/**
 * Applies in both directions; a difference of exactly five minutes is still accepted.
 */
const MAX_CLOCK_SKEW_MS = 5 * 60_000;

const refuse = (why: string) => errorResponse(401, 'NotAuthenticated', why);

/**
 * Accepts a correctly signed request, and returns the signer and the credential: "kyrid1.user.tom by token" after a
 * browser sign-on, "kyrid1.user.tom by key" with an API key.
 */
export const requireSignature: Guard = (request, cloud) => {
  const { person, means } = verifySignature(request, cloud);
  return `${person.id} by ${means}`;
};

/** The signer of a request that passed the guard. */
export function signerOf({ signer }: CloudRequest, cloud: Cloud): Person {
  // The id is what precedes the first space, so ids must not contain one. A request without a
  // signer matches nobody and is refused.
  const person = people(cloud).find(({ id }) => id === signer?.split(' ')[0]);
  if (!person) throw refuse('The request is not signed');
  return person;
}

export function verifySignature(
  request: CloudRequest,
  cloud: Cloud,
): { person: Person; means: 'token' | 'key' } {
  const { headers, body, method, url, host } = request;
  // Splits at the first space only; the group in the pattern keeps the whole rest as the second
  // element. Without the header the scheme is undefined and the format check refuses the request.
  const [scheme, parameters = ''] = headers.authorization?.split(/ (.*)/s) ?? [];
  // Only values in double quotes are picked up, and of a repeated name the last one counts.
  const given = Object.fromEntries(
    [...parameters.matchAll(/(\w+)="([^"]*)"/g)].map(([, name, value]) => [name, value]),
  );
  if (scheme !== 'Signature' || given.version !== '1' || given.algorithm !== 'rsa-sha256') {
    throw refuse('The signature is missing or has an unsupported format');
  }

  const names: string[] = given.headers?.split(' ') ?? [];
  const hasBody = ['POST', 'PUT', 'PATCH'].includes(method);
  const needed = ['(request-target)', 'host', 'x-date'];
  if (hasBody) needed.push('content-length', 'x-content-sha256', 'content-type');
  // Finds the first missing name in the order of `needed`, which decides the header that the
  // message mentions.
  const unsigned = needed.find((name) => !names.includes(name));
  if (unsigned) throw refuse(`${unsigned} is not signed`);

  const skew = Math.abs(Date.parse(headers['x-date'] ?? '') - cloud.now());
  // A missing or unreadable date gives NaN, for which any comparison is false. The negated form
  // refuses it, while `skew > MAX_CLOCK_SKEW_MS` would let it through.
  if (!(skew <= MAX_CLOCK_SKEW_MS)) throw refuse('The request date is too far from the server time');
  // The signed text contains the digest and not the body, so this comparison is what ties the body
  // to the signature.
  if (hasBody && headers['x-content-sha256'] !== createHash('sha256').update(body).digest('base64')) {
    throw refuse('The digest does not match the body');
  }

  // The entries after the spread replace headers of the same name, so the host and the length are
  // those of the request as it arrived, not what a header claims.
  const values: Record<string, string | undefined> = {
    ...headers,
    '(request-target)': `${method.toLowerCase()} ${url.pathname}${url.search}`,
    host,
    'content-length': String(body.length),
  };
  // The signer's own order of names is kept, since another order gives another text. A line looks
  // like `(request-target): post /a?b=1`, and no line break follows the last one.
  const text = names.map((name) => `${name}: ${values[name]}`).join('\n');
  const signer = findKey(given.keyId ?? '', cloud);
  if (!signer) throw refuse('Unknown key, or an invalid or expired token');
  if (!verify('sha256', Buffer.from(text), signer.key, Buffer.from(given.signature ?? '', 'base64'))) {
    throw refuse('The signature does not match the request');
  }
  return signer;
}

/**
 * A key id is either `ST$` followed by a security token, which brings its own public key, or
 * tenancy, user and fingerprint separated by slashes. Undefined stands for a failure of either
 * form, so the caller has one refusal for all of them.
 */
function findKey(
  keyId: string,
  cloud: Cloud,
): { person: Person; means: 'token' | 'key'; key: KeyObject } | undefined {
  if (keyId.startsWith('ST$')) {
    const token = readSecurityToken(cloud, keyId.slice(3));
    const person = people(cloud).find(({ id }) => id === token?.sub);
    if (!token || !person) return undefined;
    return { person, means: 'token', key: createPublicKey({ key: token.key, format: 'jwk' }) };
  }
  const [tenancy, user, fingerprint] = keyId.split('/');
  // The user has to belong to the tenancy in the key id; a matching user id alone is not enough.
  const person = people(cloud).find(({ id, tenancy: { id: home } }) => id === user && home === tenancy);
  const key = person?.keys.find((candidate) => candidate.fingerprint === fingerprint)?.publicKey;
  return person && key && { person, means: 'key', key };
}
