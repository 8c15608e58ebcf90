import { createHmac, type JsonWebKey, randomBytes } from 'node:crypto';
import type { Cloud } from './cloud';
import { stateOf } from './cloud';
import type { Person } from './people';

export const tokens = stateOf(() => ({
  secret: randomBytes(32),
  /** Seconds that a security token lives. */
  lifetime: 3600,
  /** Whether an identity token repeats the nonce of its sign-on. */
  hasNonce: true,
}));

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');

const macOf = (cloud: Cloud, text: string) =>
  createHmac('sha256', tokens(cloud).secret).update(text).digest('base64url');

function issue(cloud: Cloud, claims: object): string {
  const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  return `${text}.${macOf(cloud, text)}`;
}

const expiry = (cloud: Cloud) => Math.floor(cloud.now() / 1000) + tokens(cloud).lifetime;

/** Valid only in requests signed with the matching private key. */
export const securityToken = (cloud: Cloud, { id: sub }: Person, key: JsonWebKey) =>
  issue(cloud, { sub, key, exp: expiry(cloud) });

/** The claims of a user's identity token. */
export const claimsOf = (person: Person) => ({
  tenant: person.tenancy.id,
  tenant_name: person.tenancy.name,
  domain_name: person.domain.name,
  domain_kyrid: person.domain.id,
  domain_stripe_url: person.domain.url,
  name: person.name,
  // Some tokens have only `sub`.
  user: person.domain.name ? undefined : person.id,
  sub: person.login ?? person.id,
  is_fed: person.federated,
  issuer_region: person.region,
});

export const identityToken = (cloud: Cloud, person: Person, nonce?: string) =>
  issue(cloud, {
    ...claimsOf(person),
    exp: expiry(cloud),
    nonce: tokens(cloud).hasNonce ? nonce : undefined,
  });

/** A security token's user and bound key, or undefined when it is forged or has expired. */
export function readSecurityToken(cloud: Cloud, token: string): { sub: string; key: JsonWebKey } | undefined {
  const [, text, mac] = /^(.+)\.([^.]+)$/.exec(token) ?? [];
  if (!text || mac !== macOf(cloud, text)) return undefined;
  const claims = JSON.parse(Buffer.from(text.split('.')[1] as string, 'base64url').toString());
  return claims.key && claims.exp * 1000 > cloud.now() ? claims : undefined;
}
