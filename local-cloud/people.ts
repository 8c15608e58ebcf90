import { createHash, createPublicKey, type KeyObject } from 'node:crypto';
import { hosts } from 'src/foundation/settings';
import { stateOf } from './cloud';
import { errorResponse } from './response';

export type ApiKey = { id: string; fingerprint: string; publicKey: KeyObject };

export type Person = {
  id: string;
  /** As the token has it: for federated users the provider's name, "/" and their own. */
  name: string;
  /** The token's subject, if it isn't the id. Users of two tenancies may have the same. */
  login?: string;
  tenancy: { id: string; name: string };
  /** Key of the home region. */
  region: string;
  /** The identity domain claims; each part may be missing. */
  domain: { name?: string; id?: string; url?: string };
  federated?: boolean;
  keys: ApiKey[];
};

const tenancy = (name: string) => ({ id: `kyrid1.tenancy.${name}`, name });

/** A user who can sign in. Only the name is needed. */
export function person(name: string, of: Partial<Person> = {}): Person {
  const id = `kyrid1.user.${name.replace('/', '.')}`;
  return { id, name, tenancy: tenancy('harbour'), region: 'FRA', domain: {}, keys: [], ...of };
}

/** One of each kind that the app treats differently. */
export const people = stateOf(() => [
  person('tom'),
  person('amira', {
    tenancy: tenancy('meadow'),
    domain: {
      name: 'Default',
      id: 'kyrid1.domain.meadow',
      url: `https://meadow.${hosts.identityDomains}:443`,
    },
  }),
  person('idp/jane', { tenancy: tenancy('summit'), federated: true }),
  person('noor', { domain: { url: `https://noor.${hosts.identityDomains}` } }),
]);

const MAX_KEYS = 3;

/** Registers a public key. */
export function addKey(owner: Person, pem: unknown): ApiKey {
  if (owner.keys.length >= MAX_KEYS)
    throw errorResponse(400, 'LimitExceeded', 'A user has at most three API keys');
  let publicKey: KeyObject;
  try {
    publicKey = createPublicKey(String(pem));
  } catch {
    throw errorResponse(400, 'InvalidParameter', 'The key is not a PEM public key');
  }
  const digest = createHash('md5')
    .update(publicKey.export({ type: 'spki', format: 'der' }))
    .digest('hex');
  const fingerprint = digest.replace(/..(?=.)/g, '$&:');
  const key = { id: digest.slice(0, 12), fingerprint, publicKey };
  owner.keys.push(key);
  return key;
}

/** Also for tests that revoke a key without the app knowing. */
export function removeKey(owner: Person, idOrFingerprint: string | undefined): void {
  const index = owner.keys.findIndex(({ id, fingerprint }) =>
    [id, fingerprint].includes(idOrFingerprint ?? ''),
  );
  if (index < 0) throw errorResponse(404, 'KeyNotFound', 'The user has no such key');
  owner.keys.splice(index, 1);
}
