import { jwtDecode } from 'jwt-decode';
import { regionKeyTable } from 'src/foundation/regions';
import type { TokenClaims } from 'src/foundation/types';
import { areClaims } from 'src/foundation/userInfo';

/** Maps a token's region key ("FRA") to the region id. Returns "" for an unknown key. */
export const regionIdOf = (issuerRegion?: string): string =>
  issuerRegion && Object.hasOwn(regionKeyTable, issuerRegion) ? (regionKeyTable[issuerRegion] as string) : '';

/** Throws when the token is malformed. Doesn't check who issued it. */
export function decodeIdentityToken(text: string): TokenClaims {
  const claims = jwtDecode<unknown>(text);
  if (!areClaims(claims)) throw new Error('The identity token has malformed claims.');
  // Strip the port: the identity domain's API doesn't listen on it.
  const domain = claims.domain_stripe_url?.replace(/:\d.*$/s, '');
  return domain === undefined ? claims : { ...claims, domain_stripe_url: domain };
}

/** A token with this many seconds left, or fewer, counts as expired. */
const TOKEN_EXPIRY_MARGIN_S = 60;
/** A token with this many seconds left, or fewer, is renewed before the next request. */
const TOKEN_REFRESH_MARGIN_S = 600;

const now = () => Date.now() / 1000;

/** The result of a browser sign-on: the user's claims, and the token and key pair that sign requests. */
export class BrowserSession {
  /** Replaced on sign-out rather than cleared, so that late async work writes to a discarded object. */
  static current = new BrowserSession();

  identityToken?: TokenClaims;
  /** `exp` in seconds since the epoch. */
  securityToken?: { exp: number };
  rawSecurityToken?: string;
  keys?: CryptoKeyPair;

  saveToken(raw: string): void {
    this.securityToken = jwtDecode<{ exp: number }>(raw);
    this.rawSecurityToken = raw;
  }

  isSecurityTokenAlive(): boolean {
    return this.securityToken !== undefined && this.securityToken.exp - TOKEN_EXPIRY_MARGIN_S > now();
  }

  isTokenAboutToExpire(): boolean {
    const { exp = 0 } = this.securityToken ?? {};
    return now() < exp && now() + TOKEN_REFRESH_MARGIN_S >= exp;
  }

  getHomeRegionName(): string {
    return regionIdOf(this.identityToken?.issuer_region);
  }
}
