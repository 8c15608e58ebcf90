import { createPrivateKey } from 'node:crypto';
import type { Cloud } from 'local-cloud/cloud';
import { type Person, people, removeKey } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import {
  getGenericPassword,
  resetGenericPassword,
  STORAGE_TYPE,
  setGenericPassword,
  type UserCredentials,
} from 'react-native-keychain';
import { retryRequestUpdateTime } from 'src/foundation/appUtils';
import { ACTIONS } from 'src/foundation/constants';
import { accountsAuthReducer } from 'src/foundation/reducers';
import { deleteData, readStored, storeData } from 'src/foundation/storage';
import { addStoreSection, store } from 'src/foundation/store';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { keyValueStore } from 'src/platform/keyValueStore';
import { vault } from 'src/platform/vault';
import { kyrSdkIndex } from 'src/sdk';
import { NotSentError } from 'src/sdk/common';
import { LoggerClient, MetricsClient } from 'src/telemetry';
import {
  abandonKeySignIn,
  beginSignOut,
  changeAccounts,
  checkForValidKeyApi,
  completeSignOut,
  deletePrivateKey,
  deleteUnwantedKeys,
  generateKeyPairPersist,
  getCredentialsFromKeyStore,
  getDeviceKeyState,
  getUserKyridFromAsyncStorage,
  handleAuthEnabledBackground,
  isRecordOf,
  PelmAuthenticator,
  rememberAccount,
  rememberAutomaticSignIn,
  removeAccount,
  SDKAuthProvider,
  SDKHttpClient,
  setAuthForSwitch,
  signInWithStoredKey,
  unpairDevice,
  unpairOnSignOut,
} from '.';
import { clearKeyStorage } from './keyCheck';
import { clearKeyUser, markKeyForDeletion } from './keyUser';
import { endKeySession } from './session';

const TOM = 'kyrid1.user.tom';
const AMIRA = 'kyrid1.user.amira';
const DAY = 86_400_000;

let cloud: Cloud;
let tom: Person;
let amira: Person;

beforeEach(async () => {
  cloud = newCloud();
  [tom, amira] = people(cloud) as [Person, Person];
  restart();
  await vault.reset('secureStore');
  for (const key of ['activeKeyStoreKYRID', 'disableKeypairOnNextSession', 'tokenUserKyridToDelete']) {
    await deleteData(key);
  }
  await storeData('AvoidLaunchPages', true);
  addStoreSection(ACTIONS.APIKeySession, accountsAuthReducer);
});

function restart() {
  SDKAuthProvider.clearTokens();
  SDKAuthProvider.setKeySession(false);
}

/** Signs in through the browser and turns on automatic sign-in. */
async function pair({ name }: Person) {
  await signOnAs(cloud, name);
  await rememberAccount(PelmAuthenticator.getInstance().getIdentityToken() as TokenClaims);
  await generateKeyPairPersist('Settings');
}

const recordOf = async (userId: string) =>
  (await getCredentialsFromKeyStore()).passwords.find(
    ({ token }) => userIdOf(token) === userId,
  ) as AccountRecord;

const makeOlder = (milliseconds: number) =>
  changeAccounts(({ usernames, passwords }) => ({
    usernames,
    passwords: passwords.map((record) => ({ ...record, timestamp: Date.now() - milliseconds })),
  }));

/** The user and credential that the cloud sees on a request sent now. */
async function signer() {
  await SDKHttpClient.getInstance().getFetchApi()('https://telemetry.kyr.example/v1/metrics', {
    method: 'POST',
    body: '[]',
  });
  return cloud.seen('POST /v1/metrics').at(-1)?.signer;
}

const message = () => store.getState().APIKeySession?.errorMessage;
const TRY_LATER_MESSAGE = 'Automatic sign-in isn’t available yet. Try again in a few minutes.';
const USE_PASSWORD_MESSAGE = 'Sign in with your password to continue using the app.';

test('the next launch signs in with the key that was created', async () => {
  for (const person of [tom, amira]) {
    restart();
    await vault.reset('secureStore');
    await pair(person);
    expect(person.keys).toHaveLength(1);
    expect(await signer()).toBe(`${person.id} by token`);
    restart();
    expect(await signInWithStoredKey()).toBe('signedIn');
    expect(await signer()).toBe(`${person.id} by key`);
  }
});

test('a stored key stays out of backups', async () => {
  await pair(tom);
  expect(setGenericPassword).toHaveBeenLastCalledWith(
    expect.any(String),
    expect.stringContaining('PRIVATE KEY'),
    expect.objectContaining({ accessible: 'AccessibleAfterFirstUnlockThisDeviceOnly' }),
  );
});

test.each([JSON.stringify([TOM]), JSON.stringify(TOM), TOM])(
  "an early release's single record of %s with a PKCS#1 key still signs in",
  async (username) => {
    await pair(tom);
    const { token, keyId, private_key = '' } = await recordOf(TOM);
    const older = createPrivateKey(private_key).export({ type: 'pkcs1', format: 'pem' });
    await vault.set('secureStore', username, JSON.stringify([{ token, keyId, private_key: older }]));
    restart();
    expect(await signInWithStoredKey()).toBe('signedIn');
    expect(await signer()).toBe(`${TOM} by key`);
    expect((await recordOf(TOM)).authAccountType).toBe('API');
  },
);

test('removing another account deletes its key and keeps the current session', async () => {
  await pair(amira);
  await pair(tom);
  restart();
  await setAuthForSwitch(await recordOf(TOM));
  expect(await removeAccount('nobody')).toMatchObject({ removed: undefined, remainingCount: 2 });
  const { remainingCount, keyDeletion } = await removeAccount(AMIRA);
  expect(remainingCount).toBe(1);
  expect(await signer()).toBe(`${TOM} by key`);
  expect(await getUserKyridFromAsyncStorage()).toBe(TOM);
  await keyDeletion;
  expect(amira.keys).toEqual([]);
  expect(cloud.seen('DELETE /admin/*').at(-1)?.signer).toBe(`${AMIRA} by key`);
});

test.each([
  ['the service was down', 503],
  ['it was too new for the service to know it everywhere', 401],
])('a key that a sign-out could not delete, because %s, is deleted at the next start', async (_, status) => {
  await pair(amira);
  restart();
  await signInWithStoredKey();
  const outage = cloud.disturb('DELETE /admin/*', { status });
  await unpairOnSignOut();
  expect(SDKAuthProvider.getKeySession()).toBe(false);
  restart();

  // Another user's session in between must not clear the deletion mark.
  await pair(tom);
  await rememberAutomaticSignIn(false);
  await rememberAutomaticSignIn(true);
  outage.lift();
  restart();
  await signInWithStoredKey();
  expect([amira.keys.length, tom.keys.length]).toEqual([0, 1]);
  expect((await recordOf(AMIRA)).authAccountType).toBe('Pelm');
  expect(await getUserKyridFromAsyncStorage()).toBe(TOM);
});

test('a sign-out takes effect even if the store is full and the key can not be deleted', async () => {
  await pair(amira);
  restart();
  await signInWithStoredKey();
  cloud.disturb('DELETE /admin/*', { status: 503 });
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  jest.spyOn(keyValueStore, 'multiSet').mockRejectedValueOnce(new Error('full'));
  await unpairOnSignOut();
  restart();
  expect(await signInWithStoredKey()).toBe('none');
});

test('a sign-out takes effect even if the vault is unreadable', async () => {
  await pair(tom);
  restart();
  await signInWithStoredKey();
  const locked = jest.spyOn(vault, 'get').mockRejectedValue(new Error('locked'));
  expect(await beginSignOut()).toBe(true);
  await unpairOnSignOut();
  locked.mockRestore();
  restart();
  expect(await signInWithStoredKey()).toBe('deleted');
  expect(tom.keys).toEqual([]);
});

const signInWithOldKey = async () => {
  await makeOlder(130 * DAY);
  restart();
  expect(await signInWithStoredKey()).toBe('deleted');
};
test.each([
  ['a sign-out whose user may not delete keys', unpairOnSignOut, { status: 403 }, true],
  ['a sign-out in an outage', unpairOnSignOut, { status: 503 }, false],
  ['a sign-out that has deleted it', unpairOnSignOut, { cut: true }, false],
  ['a start that has deleted it because it was old', signInWithOldKey, { cut: true }, false],
  ['a sign-out without an answer, by a user who may not delete keys', unpairOnSignOut, { cut: true }, true],
])('after %s, turning automatic sign-in back on uses a valid key', async (_, leave, fault, isKept) => {
  await pair(amira);
  const [key] = amira.keys;
  const outage = cloud.disturb('DELETE /admin/*', fault);
  await leave();
  outage.lift();
  // The answer was lost, not the request.
  if ('cut' in fault && !isKept) amira.keys.length = 0;
  restart();
  await pair(tom);
  restart();
  await signOnAs(cloud, 'amira');
  expect([await getDeviceKeyState(), await getUserKyridFromAsyncStorage()]).toEqual(['unwanted', TOM]);
  const refusal = cloud.disturb('DELETE /admin/*', { status: isKept ? 403 : undefined });
  if (!(await rememberAutomaticSignIn(true))) await generateKeyPairPersist('Settings');
  refusal.lift();
  expect([amira.keys.length, amira.keys[0] === key]).toEqual([1, isKept]);
  expect([await getDeviceKeyState(), await getUserKyridFromAsyncStorage()]).toEqual(['saved', AMIRA]);
  expect(await beginSignOut()).toBe(true);
  await unpairOnSignOut();
  expect([amira.keys.length, tom.keys.length]).toEqual([0, 1]);
});

test('who may not delete keys goes on signing in with an old one, also after an outage', async () => {
  await pair(amira);
  await makeOlder(130 * DAY);
  restart();
  const outage = cloud.disturb('DELETE /admin/*', { status: 503 });
  expect(await signInWithStoredKey()).toBe('deleted');
  await signOnAs(cloud, 'amira');
  expect(await getDeviceKeyState()).toBe('unwanted');
  outage.lift();

  cloud.disturb('DELETE /admin/*', { status: 403 });
  restart();
  expect(await signInWithStoredKey()).toBe('signedIn');
  expect([await getDeviceKeyState(), await signer()]).toEqual(['saved', `${AMIRA} by key`]);

  restart();
  const fullVault = jest.spyOn(vault, 'set').mockRejectedValue(new Error('full'));
  expect(await signInWithStoredKey()).toBe('signedIn');
  fullVault.mockRestore();
});

test('the key of an earlier installation does not sign in, even if it can not be deleted', async () => {
  await pair(amira);
  await makeOlder(130 * DAY);
  const outage = cloud.disturb('DELETE /admin/*', { status: 503 });
  restart();
  await signInWithStoredKey();
  await deleteData('AvoidLaunchPages');
  restart();
  expect(await signInWithStoredKey()).toBe('deleted');
  await storeData('AvoidLaunchPages', true);
  outage.lift();
  cloud.disturb('DELETE /admin/*', { status: 403 });
  restart();
  expect(await signInWithStoredKey()).toBe('deleted');
});

test('a 404 for a missing permission leaves an old key in use', async () => {
  await pair(tom);
  await makeOlder(130 * DAY);
  restart();
  cloud.disturb('DELETE /20160918/*', { status: 404, body: { code: 'NotAllowedOrNotFound' } });
  expect(await signInWithStoredKey()).toBe('signedIn');
});

test('a key that only its own service refuses signs in, and is deleted at the start after a sign-out', async () => {
  await pair(amira);
  await makeOlder(DAY);
  restart();
  // The other one knows whose key it is.
  cloud.disturb('GET /20190401/services', { status: 403 });
  const outage = cloud.disturb('*/admin/*', { status: 401 });
  expect(await signInWithStoredKey()).toBe('signedIn');
  await unpairOnSignOut();
  outage.lift();
  restart();
  expect([amira.keys.length, await signInWithStoredKey()]).toEqual([1, 'deleted']);
  expect(amira.keys).toEqual([]);
});

test('a single 401 does not prove that a key was deleted, neither to its check nor to its deletion', async () => {
  await pair(amira);
  await makeOlder(DAY);
  restart();
  cloud.disturb('GET /admin/*', { status: 401, times: 1 });
  expect(await signInWithStoredKey()).toBe('signedIn');
  cloud.disturb('DELETE /admin/*', { status: 401, times: 1 });
  await unpairOnSignOut();
  expect(amira.keys).toEqual([]);
});

test.each([
  ['signed out', beginSignOut, 0],
  [
    'signed out, signed in again and created another key',
    async () => {
      await beginSignOut();
      restart();
      await pair(amira);
    },
    1,
  ],
  ['switched to another account', async () => setAuthForSwitch(await recordOf(TOM)), 0],
])('a key whose upload finishes after its user has %s is discarded', async (_, leave, remainingKeys) => {
  await pair(tom);
  restart();
  await signOnAs(cloud, 'amira');
  const slow = cloud.disturb('POST /admin/*', { hold: true, times: 1 });
  const key = generateKeyPairPersist('Settings');
  await waitUntil(() => cloud.seen('POST /admin/*').length > 0);
  await leave();
  const before = [await getCredentialsFromKeyStore(), await getUserKyridFromAsyncStorage(), await signer()];
  slow.lift();
  await expect(key).rejects.toThrow('The user has left');
  expect(amira.keys).toHaveLength(remainingKeys);
  expect([await getCredentialsFromKeyStore(), await getUserKyridFromAsyncStorage(), await signer()]).toEqual(
    before,
  );
});

test('a key check that ends after the launch page timed out leaves the next sign-on alone', async () => {
  await pair(amira);
  restart();
  const slow = cloud.disturb('GET /admin/*', { hold: true });
  // Creating the key has listed the keys too.
  const { length } = cloud.seen('GET /admin/*');
  const start = signInWithStoredKey();
  await waitUntil(() => cloud.seen('GET /admin/*').length > length);
  abandonKeySignIn();
  await signOnAs(cloud, 'tom');
  slow.lift();
  expect(await start).toBe('abandoned');
  expect(await signer()).toBe(`${TOM} by token`);
  expect((await recordOf(AMIRA)).private_key).toBeTruthy();
});

test.each([
  ['a service that is down', 503, DAY, TRY_LATER_MESSAGE, true],
  ['a service that is busy', 429, DAY, TRY_LATER_MESSAGE, true],
  ['an inconclusive response', 404, DAY, TRY_LATER_MESSAGE, true],
  ['a refused key', 401, DAY, USE_PASSWORD_MESSAGE, false],
  [
    'a refused key, on a phone whose clock is ten seconds slow',
    401,
    DAY,
    USE_PASSWORD_MESSAGE,
    false,
    10_000,
  ],
  ['a key that may still be replicating', 401, 60_000, TRY_LATER_MESSAGE, true],
  ['a phone whose clock is ten minutes slow', undefined, DAY, TRY_LATER_MESSAGE, true, 600_000],
  ['a phone whose clock is ten minutes fast', undefined, DAY, TRY_LATER_MESSAGE, true, -600_000],
])('key check at launch: %s', async (_, status, age, text, isKeyKept, ahead = 0) => {
  await pair(amira);
  await makeOlder(age);
  restart();
  cloud.disturb(status === 401 ? '*/*' : 'GET /admin/*', { status });
  cloud.clockOffsetMs = ahead;
  expect(await signInWithStoredKey()).toBe('refused');
  expect(message()).toBe(text);
  expect(SDKAuthProvider.getKeySession()).toBe(false);
  expect(Boolean((await recordOf(AMIRA)).private_key)).toBe(isKeyKept);
});

test('a key revoked elsewhere is removed, but a check without a record removes nothing', async () => {
  await pair(tom);
  await makeOlder(DAY);
  const record = await recordOf(TOM);
  expect(await checkForValidKeyApi(undefined)).toBe(false);
  expect(await recordOf(TOM)).toEqual(record);

  removeKey(tom, tom.keys[0]?.id);
  await unpairDevice('Accounts', record.token);
  expect((await recordOf(TOM)).authAccountType).toBe('Pelm');

  // A late answer about the old key doesn't remove a new one.
  await generateKeyPairPersist('Settings');
  await clearKeyStorage(record, 'gone');
  expect((await recordOf(TOM)).authAccountType).toBe('API');
});

test('deleting a key signs with that key, whichever user was active last', async () => {
  await pair(amira);
  await pair(tom);
  await makeOlder(130 * DAY);
  await unpairDevice('Accounts', (await recordOf(AMIRA)).token);
  restart();
  expect([amira.keys.length, tom.keys.length]).toEqual([0, 1]);
  expect(await getUserKyridFromAsyncStorage()).toBe(TOM);
  expect(await signInWithStoredKey()).toBe('several');
  // On a fresh install, the accounts page would lead back to the launch page.
  await deleteData('AvoidLaunchPages');
  expect(await signInWithStoredKey()).toBe('none');
});

test("returning to the foreground loads the user's own key, not the previous account's", async () => {
  await pair(amira);
  await pair(tom);
  restart();
  await setAuthForSwitch(await recordOf(TOM));
  await signOnAs(cloud, 'amira');
  await handleAuthEnabledBackground();
  // The service may not know a new key everywhere yet.
  expect(await signer()).toBe(`${AMIRA} by token`);
  await makeOlder(DAY);
  await handleAuthEnabledBackground();
  expect(await signer()).toBe(`${AMIRA} by key`);
  expect(await getUserKyridFromAsyncStorage()).toBe(AMIRA);
});

test('key creation fails cleanly, runs once for two callers, and respects the limit', async () => {
  await signOnAs(cloud, 'amira');
  const make = () => generateKeyPairPersist('Settings');
  const refusal = cloud.disturb('POST /admin/*', { status: 500, body: { id: 'error', fingerprint: 'none' } });
  await expect(make()).rejects.toThrow('ERROR_API_AUTH_PERSISTENCE_UPLOAD_KEY');
  refusal.lift();
  expect((await getCredentialsFromKeyStore()).passwords).toEqual([]);

  await vault.set('secureStore', '[', '[');
  await expect(make()).rejects.toThrow(SyntaxError);
  expect(amira.keys).toEqual([]);
  await vault.reset('secureStore');

  await Promise.all([make(), make()]);
  expect(amira.keys).toHaveLength(1);
  for (const _ of [2, 3]) {
    await deletePrivateKey(AMIRA);
    await make();
  }
  await deletePrivateKey(AMIRA);
  await expect(make()).rejects.toThrow('Limit Exceeded');
  expect(amira.keys).toHaveLength(3);
});

test('an existing key is not replaced after a failed vault read', async () => {
  await pair(tom);
  const record = await recordOf(TOM);
  await rememberAutomaticSignIn(false);
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  jest.spyOn(vault, 'get').mockRejectedValueOnce(new Error('locked'));
  expect(await rememberAutomaticSignIn(true)).toBe(false);
  await generateKeyPairPersist('Settings');
  expect([tom.keys.length, await recordOf(TOM), await getDeviceKeyState()]).toEqual([1, record, 'saved']);
});

test.each([
  ['no encryption key works at the moment', 'Keystore operation failed'],
  ['the service refuses the new key', 'UPLOAD_KEY'],
])("accounts that the vault can't read are kept when %s", async (_, message) => {
  await rememberAccount({ user: 'a' });
  await signOnAs(cloud, 'tom');
  const failure = new Error('Keystore operation failed');
  const read = jest.spyOn(vault, 'get').mockRejectedValue(failure);
  if (message === failure.message) jest.mocked(setGenericPassword).mockRejectedValueOnce(failure);
  else cloud.disturb('POST /*apiKeys', { status: 500 });
  await expect(generateKeyPairPersist('Settings')).rejects.toThrow(message);
  read.mockRestore();
  expect((await getCredentialsFromKeyStore()).usernames).toEqual(['a']);
});

test('a key that the vault fails to store is deleted at the service', async () => {
  await signOnAs(cloud, 'tom');
  jest.spyOn(vault, 'set').mockRejectedValueOnce(new Error('full'));
  await expect(generateKeyPairPersist('Settings')).rejects.toThrow('full');
  expect([cloud.seen('POST /*apiKeys').length, tom.keys.length]).toEqual([1, 0]);
  expect(cloud.seen('DELETE /*apiKeys/*').at(-1)?.signer).toBe(`${TOM} by token`);
});

test.each([
  ['refuses', { status: 403 }, 0],
  ["doesn't answer", { cut: true }, 1],
])('a domain that %s the list of keys before the key is made', async (_, fault, keyCount) => {
  await signOnAs(cloud, 'amira');
  cloud.disturb('GET /admin/v1/MyApiKeys', fault);
  await generateKeyPairPersist('Settings').catch(() => {});
  expect(amira.keys).toHaveLength(keyCount);
});

test.each([
  ['the clock, ten minutes slow, is corrected meanwhile', DAY, 600_000, 600_000],
  ['a proxy has removed its date', DAY, 0, 0, false],
  ['the key was new, and the app is frozen for an hour', 60_000, 0, 3_600_000],
  ["it is a proxy's web page", DAY, 0, 0, true, 'text/html'],
])(
  "a 401 doesn't remove the key if %s",
  async (_, age, skew, clockChange, hasDate = true, contentType = '') => {
    await pair(tom);
    await makeOlder(age);
    const record = await recordOf(TOM);
    cloud.clockOffsetMs = skew;
    cloud.disturb('GET /*apiKeys', { status: 401, body: '', contentType });
    const clock = jest.spyOn(Date, 'now');
    const send = globalThis.fetch;
    globalThis.fetch = async (...request) => {
      const response = await send(...request);
      if (!hasDate) response.headers.delete('date');
      clock.mockReturnValue(Date.now() + clockChange);
      return response;
    };
    expect(await checkForValidKeyApi(record)).toBe(false);
    clock.mockRestore();
    expect([message(), await recordOf(TOM)]).toEqual([TRY_LATER_MESSAGE, record]);
  },
);

test("a sign-out holds although the present token lacks the stored record's user id", async () => {
  await pair(amira);
  await makeOlder(DAY);
  restart();
  const withUser = (record: AccountRecord) => ({ ...record, token: { ...record.token, user: 'amira-1' } });
  await changeAccounts(({ passwords }) => ({ usernames: ['amira-1'], passwords: passwords.map(withUser) }));
  await signOnAs(cloud, 'amira');
  cloud.disturb('DELETE /admin/*', { status: 503 });
  await beginSignOut();
  await unpairOnSignOut();
  completeSignOut();
  restart();
  expect(await signInWithStoredKey()).toBe('deleted');
});

test("a key list without fingerprints does not remove the device's key", async () => {
  await pair(tom);
  await makeOlder(DAY);
  const record = await recordOf(TOM);
  cloud.disturb('GET /*apiKeys', { status: 200, body: [{ keyId: record.keyId }] });
  expect(await checkForValidKeyApi(record)).toBe(false);
  expect([message(), await recordOf(TOM)]).toEqual([TRY_LATER_MESSAGE, record]);
});

test.each([
  ['key check', 'GET /admin/*', (record: AccountRecord) => checkForValidKeyApi(record)],
  ['deletion', 'DELETE /admin/*', ({ token }: AccountRecord) => unpairDevice('Home', token)],
])("a %s that ends in the next user's session changes nothing there", async (_, route, start) => {
  await pair(amira);
  await makeOlder(DAY);
  const record = await recordOf(AMIRA);
  await setAuthForSwitch(record);
  cloud.requests.length = 0;
  const slow = cloud.disturb(route, { hold: true });
  const late = start(record);
  await waitUntil(() => cloud.seen(route).length > 0);
  completeSignOut();
  await signOnAs(cloud, 'tom');
  await storeData('persistAuthDialog', false);
  store.dispatch({ type: ACTIONS.AuthErrorMessage, payload: { errorMessage: 'earlier' } });
  const provider = await SDKAuthProvider.getInstance();
  amira.keys.length = 0;
  slow.lift();
  await late;
  expect(await SDKAuthProvider.getInstance()).toBe(provider);
  expect(provider.getToken()?.name).toBe('tom');
  expect([message(), await readStored('persistAuthDialog')]).toEqual(['earlier', false]);
});

test.each([
  ['a sign-out', unpairOnSignOut],
  ['turning automatic sign-in off', () => rememberAutomaticSignIn(false).then(deleteUnwantedKeys)],
])("a slow key deletion after %s doesn't unload the next user's key", async (_, deleteKey) => {
  await pair(tom);
  await pair(amira);
  await setAuthForSwitch(await recordOf(AMIRA));
  const slow = cloud.disturb('DELETE /admin/*', { hold: true });
  const late = deleteKey();
  await waitUntil(() => cloud.seen('DELETE /admin/*').length > 0);
  await setAuthForSwitch(await recordOf(TOM));
  slow.lift();
  await late;
  expect(amira.keys).toEqual([]);
  expect(await signer()).toBe(`${TOM} by key`);
});

test("a key session is not ended for another user, or for the same user's earlier key", async () => {
  await pair(tom);
  await setAuthForSwitch(await recordOf(TOM));
  await endKeySession(AMIRA);
  await endKeySession(TOM, 'an earlier key');
  expect(await signer()).toBe(`${TOM} by key`);
});

test("failures to create or delete a key are counted without the response's status", async () => {
  await pair(amira);
  const metric = jest.spyOn(MetricsClient.getInstance(), 'sendMetric');
  cloud.disturb('/admin/*', { status: 500 });
  await unpairDevice('Home');
  await deletePrivateKey(AMIRA);
  await expect(generateKeyPairPersist()).rejects.toThrow('UPLOAD_KEY');
  cloud.disturb('GET /admin/*', { status: 403 });
  await expect(generateKeyPairPersist()).rejects.toThrow('KEY_LIST');
  expect(metric.mock.calls.map(([name]) => name)).toEqual(
    expect.arrayContaining([
      'UNPAIRED_KEYS_FAILURE_Home',
      'ERROR_API_AUTH_PERSISTENCE_UPLOAD_KEY',
      'ERROR_API_AUTH_PERSISTENCE_KEY_LIST',
    ]),
  );
  metric.mockRestore();
});

test('failures of a check and of a deletion are reported with their endpoint', async () => {
  await pair(tom);
  const record = await recordOf(TOM);
  await setAuthForSwitch(record);
  const log = jest.spyOn(LoggerClient.getLoggerClient(), 'error');
  await checkForValidKeyApi(undefined);
  tom.keys.length = 0;
  const write = jest.spyOn(vault, 'set').mockRejectedValue(new Error('full'));
  await unpairDevice('Home', record.token);
  write.mockRestore();
  const endpoint = 'https://identity.de-fra-1.kyr.example/20160918';
  expect(log.mock.calls.map(([name, , requestUrl]) => [name, requestUrl])).toEqual([
    ['ERROR_API_AUTH_PERSISTENCE_KEY_LIST', endpoint],
    ['AUTH_PERSISTENCE_TIMEOUT_FAILURE', undefined],
    ['UNPAIRED_KEYS_FAILURE_Home', endpoint],
    ['UNPAIRED_KEYS_FAILURE_Home_KeyNotFound', endpoint],
  ]);
  log.mockRestore();
});

describe('a client', () => {
  /** Creates one client now and returns a function that sends a request through it. */
  async function clientOfTom() {
    const client = new kyrSdkIndex.identity.IdentityClient(
      (await SDKAuthProvider.getInstance()).getSDKAuthParam(),
    );
    client.regionId = 'de-fra-1';
    return async () => {
      await client.listApiKeys({ userId: TOM, retryConfiguration: retryRequestUpdateTime(2, 0) });
      return cloud.seen('GET /*apiKeys').at(-1)?.signer;
    };
  }

  const switchTo = async (userId: string) => setAuthForSwitch(await recordOf(userId));
  const signOutAndBackIn = async () => {
    completeSignOut();
    await switchTo(TOM);
  };

  test.each([
    ['token', 'a switch to another account', () => switchTo(AMIRA)],
    ['key', 'a switch to another account', () => switchTo(AMIRA)],
    ['token', 'the start of a sign-out', beginSignOut],
    ['key', 'the start of a sign-out', beginSignOut],
    ['token', 'a sign-out and a new sign-in of the same user', signOutAndBackIn],
    ['key', 'a sign-out and a new sign-in of the same user', signOutAndBackIn],
  ])('that signs by %s sends nothing, not even a retry, after %s', async (credential, _, leave) => {
    await pair(amira);
    await pair(tom);
    if (credential === 'key') await switchTo(TOM);
    const call = await clientOfTom();
    cloud.requests.length = 0;
    const slow = cloud.disturb('GET /*apiKeys', { hold: true, status: 503, times: 1 });
    const retried = call();
    await waitUntil(() => cloud.seen('GET /*apiKeys').length > 0);
    await leave();
    slow.lift();
    await expect(retried).rejects.toThrow(NotSentError);
    await expect(call()).rejects.toThrow(NotSentError);
    expect(cloud.seen('GET /*apiKeys')).toHaveLength(1);
  });

  test("created during an account switch cannot sign with the next user's key", async () => {
    await pair(amira);
    await pair(tom);
    const switching = setAuthForSwitch(await recordOf(AMIRA));
    const send = SDKHttpClient.getInstance().getFetchApi();
    await switching;
    await expect(send('https://telemetry.kyr.example/v1/metrics')).rejects.toThrow(NotSentError);
  });

  test('keeps working while its user turns automatic sign-in on and off', async () => {
    await signOnAs(cloud, 'tom');
    const early = await clientOfTom();
    await generateKeyPairPersist('Settings');
    expect(await early()).toBe(`${TOM} by token`);
    await makeOlder(DAY);
    await handleAuthEnabledBackground();
    const late = await clientOfTom();
    await rememberAutomaticSignIn(false);
    expect([await early(), await late()]).toEqual([`${TOM} by key`, `${TOM} by key`]);
  });
});

test.each([
  'null',
  '[null]',
  '[{"authAccountType":"Pelm"}]',
  '[{"token":{"user":"a","name":{}},"authAccountType":"Pelm"}]',
  '[{"token":{"user":"a"},"authAccountType":"API","private_key":"pem","keyId":1}]',
])('an entry with the records %s counts as unreadable', async (records) => {
  await vault.set('secureStore', '["a"]', records);
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  expect(await signInWithStoredKey()).toBe('none');
  await expect(rememberAccount({ user: 'a' })).rejects.toThrow();
});

test('a change that could not be read back is rejected, and the accounts are kept', async () => {
  await rememberAccount({ user: 'a' });
  await expect(rememberAccount({ user: 'b', tenant_name: 5 as never })).rejects.toThrow('malformed');
  expect((await getCredentialsFromKeyStore()).usernames).toEqual(['a']);
});

test('a failed write to the vault keeps the accounts', async () => {
  await rememberAccount({ user: 'a' });
  // As on iOS, where the old entry is deleted first.
  jest.mocked(setGenericPassword).mockImplementationOnce(async (_username, _password, options) => {
    await resetGenericPassword(options);
    throw new Error('full');
  });
  await expect(rememberAccount({ user: 'b' })).rejects.toThrow('full');

  jest.mocked(getGenericPassword).mockRejectedValueOnce(new Error('locked'));
  await expect(vault.set('secureStore', '[]', '[]')).rejects.toThrow('locked');
  expect((await getCredentialsFromKeyStore()).usernames).toEqual(['a']);
});

test('the vault decrypts an entry once, asks again after a failure, and gives up one whose encryption key is lost', async () => {
  await setGenericPassword('ann', 'secret', { service: 'new' });
  const decrypt = jest.mocked(getGenericPassword);
  decrypt.mockRejectedValueOnce(new Error('locked'));
  await expect(vault.get('new')).rejects.toThrow('locked');
  decrypt.mockRejectedValueOnce(
    new Error('Decryption failed: Authentication tag verification failed. This …'),
  );
  expect(await vault.get('new')).toBeNull();
  decrypt.mockClear();
  for (const _ of [1, 2]) expect(await vault.get('new')).toEqual({ username: 'ann', password: 'secret' });
  expect(decrypt).toHaveBeenCalledTimes(1);
});

test('a slow read does not bring back what was deleted meanwhile', async () => {
  const deleted = {
    username: 'ann',
    password: 'secret',
    service: 'old',
    storage: STORAGE_TYPE.AES_GCM_NO_AUTH,
  };
  let answer = (_entry: UserCredentials) => {};
  jest.mocked(getGenericPassword).mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const slow = vault.get('old');
  await vault.reset('old');
  answer(deleted);
  expect([await slow, await vault.get('old')]).toEqual([null, null]);
});

test("lists that are out of step are read with one record a user, preferably the last one's with a key", async () => {
  const record = (user: string, private_key?: string) => ({ token: { user }, private_key });
  const records = [record('a', 'old'), record('b'), record('a', 'new'), record('a'), record('c')];
  await vault.set('secureStore', '["removed","b","a","a"]', JSON.stringify(records));
  expect(await getCredentialsFromKeyStore()).toEqual({
    usernames: ['b', 'a', 'c'],
    passwords: [record('a', 'new'), record('b'), record('c')],
  });
});

test.each<[TokenClaims, TokenClaims, boolean]>([
  [{ tenant: 'one', user: 'a', sub: 'jane' }, { tenant: 'one', user: 'a', sub: 'jane.doe' }, true],
  [{ tenant: 'one', user: 'a', sub: 'jane' }, { tenant: 'two', user: 'b', sub: 'jane' }, false],
  [{ tenant: 'one', user: 'a', sub: 'jane' }, { tenant: 'one', sub: 'jane' }, true],
  [{ tenant: 'one', user: 'a', sub: 'jane' }, { tenant: 'two', sub: 'jane' }, false],
  [{ tenant: 'one', sub: 'jane' }, { tenant: 'two', sub: 'jane' }, false],
  [
    { tenant: 'one', user: 'a', sub: 'jane', domain_name: 'A' },
    { tenant: 'one', sub: 'jane', domain_name: 'B' },
    false,
  ],
  [
    { tenant: 'one', sub: 'jane', domain_stripe_url: 'a' },
    { tenant: 'one', sub: 'jane', domain_stripe_url: 'b' },
    false,
  ],
  [{ tenant: 'one', sub: 'jane', domain_stripe_url: 'a' }, { tenant: 'one', sub: 'jane' }, false],
  [
    { tenant: 'one', sub: 'jane', domain_name: 'old', domain_stripe_url: 'a' },
    { tenant: 'one', sub: 'jane', domain_name: 'new', domain_stripe_url: 'a' },
    true,
  ],
  [{ tenant: 'one', user: 'a' }, { tenant: 'one', sub: 'a', domain_name: 'A' }, true],
  [{ tenant: 'one' }, { tenant: 'one' }, false],
])('the account %j belongs to %j: %s', (token, claims, isSame) => {
  expect([isRecordOf(claims)({ token }), isRecordOf(token)({ token: claims })]).toEqual([isSame, isSame]);
});

test('users of two tenancies with the same login keep a key each, and sign with their own', async () => {
  const jane = people(cloud).find(({ name }) => name === 'idp/jane') as Person;
  for (const person of [tom, jane]) person.login = 'jane';
  await pair(tom);
  restart();
  await pair(jane);
  restart();
  await makeOlder(DAY);
  await signOnAs(cloud, 'tom');
  await handleAuthEnabledBackground();
  expect(await signer()).toBe(`${TOM} by key`);
  await unpairOnSignOut();
  expect([tom.keys.length, jane.keys.length]).toEqual([0, 1]);
  expect((await recordOf(jane.id)).private_key).toBeTruthy();
});

test('concurrent writes to the account list and the deletion marks are not lost', async () => {
  await Promise.all(['a', 'b', 'c'].map((user) => rememberAccount({ user })));
  await Promise.all([removeAccount('b'), rememberAccount({ sub: 'd' }), rememberAccount({ user: 'a' })]);
  const { usernames, passwords } = await getCredentialsFromKeyStore();
  expect(usernames).toEqual(['a', 'c', 'd']);
  expect(passwords).toHaveLength(3);

  await Promise.all(['a', 'b', 'c'].map(markKeyForDeletion));
  await Promise.all([clearKeyUser('a'), markKeyForDeletion('d')]);
  expect(await readStored('tokenUserKyridToDelete')).toEqual(['b', 'c', 'd']);
});

test('checks of one key share a request, and checks of different keys are queued', async () => {
  await pair(amira);
  await pair(tom);
  const [amiraRecord, tomRecord] = [await recordOf(AMIRA), await recordOf(TOM)];
  const listings = () => cloud.seen('GET /*apiKeys').concat(cloud.seen('GET /admin/v1/MyApiKeys'));
  cloud.requests.length = 0;
  const slow = cloud.disturb('GET /admin/*', { hold: true });
  const checks = Promise.all([amiraRecord, tomRecord, amiraRecord].map(checkForValidKeyApi));
  await waitUntil(() => listings().length > 0);
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(listings()).toHaveLength(1);
  slow.lift();
  expect(await checks).toEqual([true, true, true]);
  expect(listings().map(({ signer: by }) => by)).toEqual([`${TOM} by key`, `${AMIRA} by key`]);
  // A cached list may be older than the key.
  expect(listings().map(({ headers }) => headers['cache-control'])).toEqual(['no-store', 'no-store']);
});

test('a key check times out after 15 seconds and keeps the key', async () => {
  await pair(amira);
  await makeOlder(DAY);
  const record = await recordOf(AMIRA);
  const heldRequest = cloud.disturb('GET /admin/*', { hold: true });
  cloud.requests.length = 0;
  jest.useFakeTimers({ doNotFake: ['Date', 'nextTick', 'queueMicrotask', 'setImmediate'] });
  const check = checkForValidKeyApi(record);
  await waitUntil(() => cloud.seen('GET /admin/*').length > 0);
  jest.advanceTimersByTime(15_000);
  jest.useRealTimers();
  expect(await check).toBe(false);
  heldRequest.lift();
  expect([message(), await recordOf(AMIRA)]).toEqual([TRY_LATER_MESSAGE, record]);
});

async function waitUntil(done: () => boolean) {
  while (!done()) await new Promise((resolve) => setImmediate(resolve));
}
