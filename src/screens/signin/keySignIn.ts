import { abandonKeySignIn, getAccountsIfReadable, getAccountWithKey, signInWithStoredKey } from 'src/auth';
import { LOAD_TIMEOUT_MS } from 'src/foundation/appUtils';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';

/** What the launch page shows of the sign-in with this device's key. */
export type KeySignInView =
  | 'welcome'
  | 'signingIn'
  /** The key is not wanted any more: it is deleted first. */
  | 'signingOut'
  /** Signed in: the session opens behind the loading screen. */
  | 'opening'
  | 'signedIn'
  | 'refused';

/** How long the page keeps its current view before it shows the outcome. */
const SETTLE_MS = 3000;
const SETTLE_AFTER_DELETION_MS = 500;

/** Signs in with the device's key, if there is one. After the last view nothing changes any more. */
export async function startKeySignIn(
  show: (view: KeySignInView) => void,
  isNetworkAvailable: () => Promise<boolean>,
): Promise<void> {
  const [first] = (await getAccountsIfReadable()).passwords;
  const hasKey = !!first?.private_key;
  const signsIn = hasKey && (await getAccountWithKey(first.token));
  show(signsIn ? 'signingIn' : hasKey ? 'signingOut' : 'welcome');
  if (!(await isNetworkAvailable())) return show('welcome');

  // A key check that takes longer leaves the customer to sign in through the browser.
  const timeout = setTimeout(() => {
    if (!hasKey) return;
    abandonKeySignIn();
    show('welcome');
  }, LOAD_TIMEOUT_MS);
  const outcome = await signInWithStoredKey();
  clearTimeout(timeout);
  if (outcome === 'abandoned') return;
  if (outcome === 'refused') show('refused');
  if (outcome === 'signedIn') show('opening');
  setTimeout(
    () => {
      if (outcome !== 'refused') show(outcome === 'signedIn' ? 'signedIn' : 'welcome');
      postAnalytics(Metrics.SIGN_IN_AUTH_ERROR_TIMEOUT, EventType.PAGE_VIEW_EVENT);
    },
    outcome === 'deleted' ? SETTLE_AFTER_DELETION_MS : SETTLE_MS,
  );
}
