import { generateKeyPairSync } from 'node:crypto';
import { addKey, type Person } from './people';
import { claimsOf } from './tokens';

/**
 * The stored state of a device whose users have automatic sign-in, for `openApp`. Their keys are registered in the cloud; the
 * first person is the one who was signed in last.
 */
export function storedAccounts(...owners: Person[]) {
  const ids = owners.map(({ id }) => id);
  const records = owners.map((owner) => {
    const { publicKey, privateKey } = generateKeyPairSync('rsa', {
      modulusLength: 2048,
      publicKeyEncoding: { type: 'spki', format: 'pem' },
      privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
    });
    const { id, fingerprint } = addKey(owner, publicKey);
    const anHourAgo = Date.now() - 3_600_000;
    return {
      token: claimsOf(owner),
      private_key: privateKey,
      keyId: `${owner.tenancy.id}/${owner.id}/${fingerprint}`,
      timestamp: anHourAgo,
      authAccountType: 'API',
      vumaKeyId: owner.domain.url && id,
    };
  });
  return {
    vault: { secureStore: { username: JSON.stringify(ids), password: JSON.stringify(records) } },
    stored: {
      EulaAccepted: true,
      AvoidLaunchPages: true,
      activeKeyStoreKYRID: ids[0],
      authPersistenceEnabled: true,
      persistAuthDialog: false,
    },
  };
}
