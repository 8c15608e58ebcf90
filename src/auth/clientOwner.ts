import type { TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { NotSentError } from 'src/sdk/common';
import { BrowserSession } from './browserSession';
import { ActiveAccount, keySession, watchSession } from './keySession';

/**
 * The user and the session that an HTTP client was created for. An action can outlive its screen, and without
 * this check its next request or retry would be signed as the next user.
 *
 * The credential may change within a session, from the sign-on token to the same user's device key. A client
 * created while signed out belongs to the first user it signs for.
 */
export class ClientOwner {
  private userId = userIdOf(
    keySession.on ? ActiveAccount.current.key?.token : BrowserSession.current.identityToken,
  );
  private isSessionCurrent = this.userId || keySession.on ? watchSession() : undefined;

  /** Throws a `NotSentError`, which the SDK doesn't retry, unless the client may sign as this user now. */
  assertMaySignAs(claims: TokenClaims | undefined): void {
    const userId = userIdOf(claims);
    this.userId ||= userId;
    if (userId) this.isSessionCurrent ??= watchSession();
    if (userId !== this.userId || this.isSessionCurrent?.() === false) {
      throw new NotSentError('The user has left the session.');
    }
  }
}
