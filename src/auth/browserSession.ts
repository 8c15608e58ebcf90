import { jwtDecode } from 'jwt-decode';
import { regionKeyTable } from 'src/foundation/regions';
import type { TokenClaims } from 'src/foundation/types';

/** The id of the region that a token names by its key; "" for one that we don't know. */
export const regionIdOf = (issuerRegion?: string): string =>
  issuerRegion && Object.hasOwn(regionKeyTable, issuerRegion) ? (regionKeyTable[issuerRegion] as string) : '';

export function decodeIdentityToken(text: string): TokenClaims {
  const claims = jwtDecode<TokenClaims>(text);
  // The address may come with a port, which the domain's own services don't answer on.
  const domain = claims.domain_stripe_url?.replace(/:\d.*$/s, '');
  return domain === undefined ? claims : { ...claims, domain_stripe_url: domain };
}

/** A token with this many seconds left, or fewer, counts as expired. */
const TOKEN_EXPIRY_MARGIN_S = 60;
/** A token with this many seconds left, or fewer, is renewed before the next request. */
const TOKEN_REFRESH_MARGIN_S = 600;

const now = () => Date.now() / 1000;

/** What a browser sign-on left behind: whom it signed in, and the token and key that sign the requests. */
export class BrowserSession {
  /** The next sign-on fills it. Signing out puts an empty one in its place, and whoever holds the old one keeps it. */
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
