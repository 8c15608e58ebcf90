/*
 * Plays the identity domains, where users manage their own API keys, and the console's lookup that
 * leads to a domain. Key management works on the signer, never on a user named in the path, and
 * its guard also requires that the signer's domain matches the host. The sign-out page has no
 * guard, so it opens without a signature.
 */
import { hosts, regionalHost } from 'src/foundation/settings';
import type { Guard, Service } from '../cloud';
import { addKey, removeKey } from '../people';
import { errorResponse, htmlPage, json } from '../response';
import { requireSignature, signerOf } from '../signature';

/** An identity domain accepts only its own users. */
const signedByItsUser: Guard = async (request, cloud) => {
  const signer = await requireSignature(request, cloud);
  // The request carries no signer while its guard is still running, so a copy with the signer is
  // passed to `signerOf`.
  const { url } = signerOf({ ...request, signer }, cloud).domain;
  // A user whose domain has no URL is refused by every identity domain.
  if (!url || new URL(url).host !== request.host)
    throw errorResponse(401, 'NotAuthenticated', 'The user does not belong to this domain');
  return signer;
};

/** Users of identity domains keep their API keys there. */
const administration: Service = {
  host: `{domain}.${hosts.identityDomains}`,
  guard: signedByItsUser,
  routes: {
    'GET /admin/v1/Me': (request, cloud) => ({ id: `me-${signerOf(request, cloud).id}` }),
    'GET /admin/v1/MyApiKeys': (request, cloud) => {
      const { keys } = signerOf(request, cloud);
      return {
        totalResults: keys.length,
        Resources: keys.map(({ id, fingerprint }) => ({ id, fingerprint })),
      };
    },
    'POST /admin/v1/MyApiKeys': (request, cloud) => {
      const person = signerOf(request, cloud);
      const { key, user, schemas } = JSON.parse(request.text);
      // The body must name the signer by the id that `Me` returned, prefix included, and at least
      // one schema.
      if (user?.value !== `me-${person.id}` || !schemas?.length) throw errorResponse(400, 'InvalidParameter');
      const { id, fingerprint } = addKey(person, key);
      return json({ id, fingerprint }, {}, 201);
    },
    'DELETE /admin/v1/MyApiKeys/{id}': (request, cloud) =>
      removeKey(signerOf(request, cloud), request.params.id),
  },
};

const pages: Service = {
  host: `{domain}.${hosts.identityDomains}`,
  routes: {
    'GET /oauth2/v1/userlogout': () => htmlPage('<title>Signed out</title><p>You have signed out.</p>'),
  },
};

/** The console looks up the identity domain of federated users. */
const lookup: Service = {
  host: regionalHost('identityConsole', '{region}'),
  guard: requireSignature,
  routes: {
    'GET /20181127/vuma/instanceinfo': (request, cloud) => ({
      vumaInstanceId: signerOf(request, cloud).tenancy.name,
    }),
  },
};

export const identityDomain = [administration, pages, lookup];
