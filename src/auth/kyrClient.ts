import { isFlagOn } from 'src/foundation/appUtils';
import { regionalHost } from 'src/foundation/settings';
import { store } from 'src/foundation/store';
import { timeoutSignal } from 'src/platform/timeouts';
import { NotSentError, signOrFail } from 'src/sdk/common';
import { TelemetryClient } from 'src/telemetry';
import { BrowserSession } from './browserSession';
import { ClientOwner } from './clientOwner';
import {
  authConstants,
  CACHE_CONTROL,
  CONTENT_TYPE,
  HXR_REQUEST_ID,
  IF_MATCH,
  IF_NONE_MATCH,
  JSON_CONTENT_TYPE,
  NO_STORE,
} from './constants';
import { ActiveAccount, keySession } from './keySession';
import {
  createSessionRequestId,
  type SignedRequestAuthorizer,
  type SigningKey,
  signWithKey,
  str2ab,
} from './signing';

export type Fetch = (
  input: string | URL | Request,
  options?: RequestInit,
  /** Called last of all, when the request is signed. May throw a `NotSentError`. */
  beforeSend?: () => void,
) => Promise<Response>;

/**
 * Encodes a string body as bytes. For a string, `Request` would add `text/plain`, which would then be signed
 * instead of the JSON content type that the services expect.
 */
export function toRequest(input: string | URL | Request, options: RequestInit = {}): Request {
  if (input instanceof Request) return input;
  const { body } = options;
  try {
    return new Request(new URL(input).href, {
      ...options,
      body: typeof body === 'string' ? str2ab(body) : body,
    });
  } catch (cause) {
    throw new NotSentError(`The request could not be built: ${(cause as Error)?.message}`, { cause });
  }
}

/**
 * Replaces the session's security token with a new one. The service refuses a token that isn't genuine, or that is
 * bound to another key than the one that signs the request.
 */
export async function refreshToken(
  session: BrowserSession,
  send: (request: Request) => Promise<Response>,
): Promise<void> {
  const region = session.getHomeRegionName();
  if (!region) throw new NotSentError('The token names no known region.');
  const host = regionalHost('authentication', region);
  const response = await send(
    toRequest(`https://${host}/v1/authentication/refresh/`, {
      method: 'POST',
      headers: { [CONTENT_TYPE]: JSON_CONTENT_TYPE },
      body: JSON.stringify({ currentToken: session.rawSecurityToken }),
    }),
  );
  if (!response.ok) throw new Error(`Status: "${response.status}", StatusText: "${response.statusText}"`);
  session.saveToken((await response.json()).token);
}

/** Refreshes a browser sign-on's security token before it expires. */
export class TokenRefreshHandler {
  private readonly session = BrowserSession.current;

  /** Resolves to whether the token was refreshed. */
  async tryRefresh(send: (request: Request) => Promise<Response>): Promise<boolean> {
    const { session } = this;
    if (!session.isSecurityTokenAlive()) throw new NotSentError('Session has expired.');
    if (!session.isTokenAboutToExpire()) return false;
    try {
      await refreshToken(session, send);
      return true;
    } catch (error) {
      const message = `Failed to refresh token. ${error}`;
      throw error instanceof NotSentError ? new NotSentError(message) : new Error(message);
    }
  }
}

/** React Native's `fetch` has no timeout of its own. */
const REQUEST_TIMEOUT_MS = 60_000;

/** Whether a proxy has answered, or a maintenance page. Some services label JSON or an empty answer as HTML too. */
export async function isWebPage(response: Response): Promise<boolean> {
  if (!/^text\/html\b/i.test(response.headers.get(CONTENT_TYPE) ?? '')) return false;
  if (!response.ok) return true;
  const text = await response.clone().text();
  try {
    JSON.parse(text.trim() || 'null');
    return false;
  } catch {
    return true;
  }
}

/** Signs and sends requests for the user it was created for. Chooses between key and token per request. */
export class KYRClient {
  private readonly tokenRefreshHandler = new TokenRefreshHandler();
  private readonly owner = new ClientOwner();

  /** Without `authorizer` it can sign only in a key session. With `ownKey` it always signs with that key. */
  constructor(
    private readonly authorizer?: SignedRequestAuthorizer,
    private readonly ownKey?: SigningKey,
  ) {}

  readonly fetch: Fetch = async (input, options, beforeSend) => {
    const withKey = this.ownKey !== undefined || keySession.on;
    let request: Request;
    try {
      if (!withKey) await this.prepareToken();
      request = toRequest(input, options);
    } catch (error) {
      const message = `Failed to perform fetch ${(error as Error)?.message ?? error}`;
      throw error instanceof NotSentError ? new NotSentError(message) : new Error(message);
    }
    return this.deliverAuthenticatedHttp(request, withKey, beforeSend);
  };

  private async prepareToken(): Promise<void> {
    this.owner.assertMaySignAs(BrowserSession.current.identityToken);
    const send = (refresh: Request) => this.deliverAuthenticatedHttp(refresh, false);
    const wasRefreshed = await this.tokenRefreshHandler.tryRefresh(send);
    // The user may have signed out during the round trip.
    if (wasRefreshed) this.owner.assertMaySignAs(BrowserSession.current.identityToken);
  }

  async deliverAuthenticatedHttp(
    request: Request,
    withKey = keySession.on,
    beforeSend?: () => void,
  ): Promise<Response> {
    const signed = await signOrFail(() =>
      withKey ? this.attachAuthorizationWithKey(request) : this.attachAuthorization(request),
    );
    const { headers } = signed;
    if (!headers.has(HXR_REQUEST_ID)) {
      headers.set(HXR_REQUEST_ID, await createSessionRequestId(await TelemetryClient.getSessionId()));
    }
    if (
      signed.method.toLowerCase() === 'delete' &&
      authConstants.specialDeleteApis.some((part) => signed.url.includes(part)) &&
      isFlagOn(store.getState().FeatureFlags?.handleDeletionWithHeaders)
    ) {
      for (const [name, value] of [
        [CACHE_CONTROL, NO_STORE],
        [IF_NONE_MATCH, ''],
        [IF_MATCH, ''],
      ] as const) {
        if (!headers.has(name)) headers.set(name, value);
      }
    }
    beforeSend?.();
    const response = await fetch(signed, { signal: timeoutSignal(REQUEST_TIMEOUT_MS) });
    // The service may never have seen the request.
    if (response.ok && (await isWebPage(response)))
      throw new Error('A web page came in place of the answer.');
    return response;
  }

  async attachAuthorizationWithKey(request: Request): Promise<Request> {
    if (this.ownKey) return signWithKey(request, this.ownKey);
    const account = ActiveAccount.current;
    if (!account.key) await account.load();
    const { key } = account;
    if (!key) throw new NotSentError('There is no key for automatic sign-in on this device.');
    this.owner.assertMaySignAs(key.token);
    return signWithKey(request, key);
  }

  async attachAuthorization(request: Request): Promise<Request> {
    if (!this.authorizer) throw new NotSentError('Was not able to resolve this.authorizer');
    const context = await this.authorizer.contextFactory.createAuthorizationContext(request);
    const authorization = await this.authorizer.createAuthorization(context);
    return this.authorizer.attachAuthorization(context, authorization);
  }
}
