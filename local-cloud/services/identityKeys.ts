/*
 * Lists, adds and deletes API keys of a user. Each route first passes the ownership check, so the
 * person it goes on to work with is the signer, and a foreign user id or a foreign region ends in
 * the same 404. The listing reads the person's `keys`, the list in which the signature check also
 * looks up fingerprints.
 */
import { regionKeyTable } from 'src/foundation/regions';
import { SecondLevelDomain } from 'src/foundation/settings';
import type { Cloud, CloudRequest, Service } from '../cloud';
import { addKey, type Person, removeKey } from '../people';
import { json, notFound } from '../response';
import { requireSignature, signerOf } from '../signature';

/** Users can reach only their own keys, and only in their home region. */
function owner(request: CloudRequest, cloud: Cloud): Person {
  const person = signerOf(request, cloud);
  const { userId, region } = request.params;
  if (person.id !== userId || regionKeyTable[person.region] !== region) {
    throw notFound();
  }
  return person;
}

/** The identity service's API key routes. */
export const identityKeys: Service = {
  host: `identity.{region}.${SecondLevelDomain}`,
  guard: requireSignature,
  routes: {
    'GET /20160918/users/{userId}/apiKeys': (request, cloud) =>
      owner(request, cloud).keys.map(({ fingerprint }) => ({ fingerprint })),
    'POST /20160918/users/{userId}/apiKeys': (request, cloud) => {
      const person = owner(request, cloud);
      const { fingerprint } = addKey(person, JSON.parse(request.text).key);
      // The key id joins tenancy, user and fingerprint with slashes, the form that `findKey`
      // splits again when a request is signed with the key.
      return json({ fingerprint, keyId: `${person.tenancy.id}/${person.id}/${fingerprint}` });
    },
    'DELETE /20160918/users/{userId}/apiKeys/{fingerprint}': (request, cloud) =>
      removeKey(owner(request, cloud), request.params.fingerprint),
  },
};
