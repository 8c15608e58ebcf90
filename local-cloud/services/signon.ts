/*
 * Plays the browser sign-on, the sign-out and the token refresh. The authorize page checks the
 * app's public key and lists the matching users; each link repeats the query and adds the chosen
 * user as `as`. The continue step checks the key again, issues both tokens and redirects to the
 * console root. It also sets a cookie with the user's id, with which a later authorize request
 * skips the list until a logout clears it.
 */
import { createPublicKey, type JsonWebKey } from 'node:crypto';
import { consoleRootURL, hosts, regionalHost } from 'src/foundation/settings';
import type { CloudRequest, Service } from '../cloud';
import { type Person, people } from '../people';
import { errorResponse, htmlPage, json, redirect } from '../response';
import { requireSignature, signerOf } from '../signature';
import { identityToken, readSecurityToken, securityToken } from '../tokens';

const CONTINUE = `https://${hosts.signOn}/v1/oauth2/continue`;

/** The browser sign-on keeps its own session: a returning user with the cookie is not asked again. */
const cookie = (value: string, seconds: number) => ({
  'set-cookie': `signed-on=${encodeURIComponent(value)}; Path=/; Max-Age=${seconds}`,
});

/**
 * `&` becomes `&#38;`, and `signOnAs` searches the page for links in exactly this form. Single
 * quotes stay as they are, so attributes need double quotes around the result.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

/** The key that the tokens will be bound to. */
function sessionKey(request: CloudRequest): JsonWebKey {
  const query = request.url.searchParams;
  try {
    const key = JSON.parse(Buffer.from(query.get('public_key') ?? '', 'base64').toString());
    // Called because it throws for an unusable key. Broken JSON, a bad key and a `kid` that does
    // not fit all end in the same 400 below; with the nonce `n1` the `kid` has to be `pubkey-n1`.
    createPublicKey({ key, format: 'jwk' });
    if (key.kid === `pubkey-${query.get('nonce')}`) return key;
  } catch {}
  throw errorResponse(400, 'InvalidParameter', 'A sign-on needs a public key that names its nonce');
}

/** The users who match the hints in the query. */
function candidates(request: CloudRequest, all: Person[]): Person[] {
  const query = request.url.searchParams;
  const [tenant, provider, domain, username] = ['tenant', 'provider', 'domain', 'username'].map((name) =>
    query.get(name),
  );
  // The provider `corp` and the username `ann` look for the person named `corp/ann`; the username
  // alone looks for `ann`. A missing or empty hint does not narrow the list, so a query without
  // hints matches everyone.
  const name = [provider, username].filter(Boolean).join('/');
  return all.filter(
    (person) =>
      (!tenant || person.tenancy.name === tenant) &&
      (!domain || person.domain.name === domain) &&
      (!name || person.name === name),
  );
}

const pages: Service = {
  host: hosts.signOn,
  routes: {
    // The phones' reachability probe.
    'HEAD /': () => undefined,
    'GET /v1/oauth2/authorize': (request, cloud) => {
      // The result is not needed here, but a bad key fails now and not after the user has made a
      // choice.
      sessionKey(request);
      const { search, searchParams: query } = request.url;
      // The value is still percent-encoded from `cookie`, so it goes into the next address without
      // being encoded again. The query is not empty at this point, since it had to contain the
      // public key, which is why `&as=` can simply be appended.
      const returning = /signed-on=([^;]+)/.exec(request.headers.cookie ?? '')?.[1];
      if (returning) return redirect(`${CONTINUE}${search}&as=${returning}`);
      const links = candidates(request, people(cloud)).map(
        ({ id, name, tenancy }) =>
          `<li><a href="${escaped(`${CONTINUE}${search}&as=${encodeURIComponent(id)}`)}">${escaped(name)}</a> ${escaped(tenancy.name)}</li>`,
      );
      const known = query.get('username') ? '' : ' Choose who you are.';
      return htmlPage(`<title>Sign in</title><style>body{font:16px sans-serif;margin:20px}li{margin:16px 0}</style>
        <h1>Sign in to KYR</h1><p>This is the local development cloud.${known}</p><ul>${links.join('') || 'No matching user.'}</ul>`);
    },
    'GET /v1/oauth2/continue': (request, cloud) => {
      const query = request.url.searchParams;
      const person = people(cloud).find(({ id }) => id === query.get('as'));
      const target = query.get('redirect_uri');
      // The tokens are added to this address, so it has to equal the console root exactly. A
      // cookie that names an unknown user also ends here.
      if (!person || target !== consoleRootURL) throw errorResponse(400, 'InvalidParameter');
      const identity = identityToken(cloud, person, query.get('nonce') ?? undefined);
      const security = securityToken(cloud, person, sessionKey(request));
      // `redirect` supplies just the status and headers, to which the cookie is then added. The
      // tokens stand in the fragment, which a browser does not send to the server.
      const { status, headers } = redirect(`${target}#id_token=${identity}&security_token=${security}`);
      return json('', { ...headers, ...cookie(person.id, 86_400) }, status);
    },
  },
};

/** The redirect target of sign-on and sign-out. */
const consoleRoot: Service = {
  host: hosts.console,
  routes: { 'GET /': () => htmlPage('<title>KYR console</title>') },
};

const logout: Service = {
  host: regionalHost('signOn', '{region}'),
  routes: {
    'GET /v1/logout': (request) => {
      const query = request.url.searchParams;
      const target = query.get('post_logout_redirect_uri');
      if (!query.get('tenant') || target !== consoleRootURL) throw errorResponse(400, 'InvalidParameter');
      // With `Max-Age` 0 the browser drops the cookie, so the next sign-on shows the list of users
      // again.
      return json('', { location: target, ...cookie('', 0) }, 302);
    },
  },
};

/** Issues a new token for one that is about to expire, bound to the same key. */
const authentication: Service = {
  host: regionalHost('authentication', '{region}'),
  guard: requireSignature,
  routes: {
    'POST /v1/authentication/refresh': (request, cloud) => {
      const person = signerOf(request, cloud);
      const current = readSecurityToken(cloud, JSON.parse(request.text).currentToken);
      // A token that cannot be read has no `sub` and fails here too. After this check `current` is
      // defined, and its key carries over, so the app can keep signing with the same private key.
      if (current?.sub !== person.id)
        throw errorResponse(401, 'NotAuthenticated', "The token is not the signer's");
      return { token: securityToken(cloud, person, current.key) };
    },
  },
};

export const signOn = [pages, consoleRoot, logout, authentication];
