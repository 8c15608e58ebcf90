/*
 * Exercises telemetry from its public functions down to the requests they cause, with no network
 * involved. Tests call `start`, which loads the modules anew, connects a fake session and returns
 * the telemetry exports together with views on one shared `sent` array. Signed requests and plain
 * `fetch` calls both end up in that array, and the views pick out metrics, logs or analytics
 * events by URL. The order inside `start` matters: settings and flags have to be in place before
 * telemetry is loaded, and the session is connected before a test reports anything.
 */
import type { TokenClaims } from 'src/foundation/types';
import { version } from '../../package.json';

type Fields = Record<string, string | number | boolean>;
/**
 * `signedFor` is undefined for a request that went through plain `fetch`, and also for a signed
 * one made while there are no claims.
 */
type Sent = { url: string; headers: Record<string, string>; body: unknown; signedFor: string | undefined };

/**
 * The region matters to the error routing tests, which override it to compare outcomes.
 */
const jane: TokenClaims = {
  user: 'jane',
  tenant: 'tenancy-1',
  tenant_name: 'northwind',
  issuer_region: 'FRA',
};

/**
 * Loads fresh modules for each test, because telemetry reads flags and settings only once. `sent` collects
 * the requests in order.
 */
function start({
  flags = {},
  claims = jane as TokenClaims | null,
  keySession = false,
  environment = {},
} = {}) {
  // Has to precede the `require` calls below. They would otherwise return cached modules, with the
  // static session id and the flags read by an earlier test.
  jest.resetModules();
  const sent: Sent[] = [];
  // The session functions below read this object when they are called, so a test can switch user
  // or sign out later by assigning to `claims`. Signed out is passed as null, because undefined
  // would trigger the default, `jane`.
  const signIn = { claims: claims ?? undefined, keySession };
  // Pushes before anything is awaited, so a request is in `sent` as soon as it is made. Several
  // tests rely on this and check `sent` without waiting. A request without a JSON body rejects
  // instead of being recorded.
  const record = async (signedFor: string | undefined, url: string, { headers, body }: RequestInit) => {
    sent.push({
      url,
      headers: headers as Record<string, string>,
      body: JSON.parse(body as string),
      signedFor,
    });
    return new Response();
  };
  // Catches requests that don't go through `signedFetch`, so they are recorded too and can't reach
  // the network.
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, init) => record(undefined, url as string, init ?? {}));

  // Uses `require` because a static import would be bound before `resetModules` runs, giving the
  // test a different store from the one telemetry sees.
  const { store, addStoreSection } = require('src/foundation/store') as typeof import('src/foundation/store');
  const { featureFlagsReducer } =
    require('src/foundation/reducers') as typeof import('src/foundation/reducers');
  const { buildEnvironment } = require('src/foundation/settings') as typeof import('src/foundation/settings');
  // An explicit undefined overwrites the default too, which is how the metrics tests leave
  // `enableMetrics` unset.
  Object.assign(buildEnvironment, environment);
  addStoreSection('FeatureFlags', featureFlagsReducer);
  // The section must exist before the dispatch, or no reducer would take up the flags.
  store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags: flags } });

  const telemetry = require('src/telemetry') as typeof import('src/telemetry');
  telemetry.connectTelemetry({
    signedFetch: () => {
      // The user is fixed when `signedFetch` is called, not when the request is sent. `post` calls
      // it anew per request, so a change of user shows in the next one.
      const { user } = signIn.claims ?? {};
      return (url, init) => record(user, url, init);
    },
    fetchTokenDetails: async () => signIn.claims,
    getToken: async () => signIn.claims,
    getKeySession: () => signIn.keySession,
  });
  // Keeps one array per request, so that tests can see how records were batched. `names` flattens
  // them.
  const metrics = () =>
    sent
      .filter(({ url }) => url.endsWith('/v1/metrics/'))
      .map(({ body }) => body as { name: string; value: number }[]);
  const names = () => metrics().flatMap((records) => records.map(({ name }) => name));
  // Taking the first element loses nothing, as `postLog` sends one record per request.
  const logs = () =>
    sent
      .filter(({ url }) => url.endsWith('/v1/tracking-events/'))
      .map(({ body }) => (body as Fields[])[0] as Fields);
  const events = () =>
    sent
      .filter(({ url }) => url.includes('/v3/'))
      .map(({ body }) => (body as { events: Fields[] }).events[0] as Fields);
  return { ...telemetry, sent, signIn, metrics, names, logs, events };
}

/**
 * Waits for work whose promise the caller doesn't get. It needs real timers: under fake ones it
 * would hang until the clock is advanced.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

// Undoes the fake clock and the spies on `fetch`, `Date.now` and `console.log`, so that they can't
// leak into the next test.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

describe('metrics', () => {
  it("post a details page's first and complete paint, and any other timing once", () => {
    // Freezes the clock, so that the durations are exactly 120 and `Date.now()` in the expectation
    // equals the recorded timestamps.
    jest.useFakeTimers();
    const { mark, measureAndEmit, metrics } = start();
    mark('PAGE_COMPUTE_DETAILS');
    mark('API_INSTANCE_LIST');
    jest.advanceTimersByTime(120);
    // The third call still returns 120 but posts nothing: the first yields the `_FirstPaint`
    // record and the second the complete one.
    const times = [1, 2, 3].map(() => measureAndEmit('PAGE_COMPUTE_DETAILS'));
    measureAndEmit('API_INSTANCE_LIST');
    measureAndEmit('API_INSTANCE_LIST');
    expect(times).toEqual([120, 120, 120]);
    expect(metrics().flat()).toEqual(
      ['PAGE_COMPUTE_DETAILS_FirstPaint', 'PAGE_COMPUTE_DETAILS', 'API_INSTANCE_LIST'].map((name) => ({
        name,
        value: 120,
        timestamp: Date.now(),
      })),
    );
  });

  it('emit no timing without a mark', () => {
    const { mark, measureAndEmit, sent } = start();
    mark('API_ALARMS_LIST');
    measureAndEmit('API_ALARMS_LIST');
    expect(measureAndEmit('API_LIMITS_LIST')).toBeUndefined();
    expect(sent).toHaveLength(1);
  });

  it('prefix errors by status, or with NO_OP_ when the flags list their message', () => {
    // `constructor` is also a name that plain objects inherit, and its entry here isn't a list.
    // The 404 with that message must still become `4XX_LIST`.
    const { measureAndEmit, names } = start({
      flags: { rerouteErrorsBasedOnMsg: { gone: ['LIST'], constructor: 1 as never } },
    });
    // In the same order as the names expected below. 429 keeps its exact code, while 404 and 503
    // are reduced to their class. 302, 0 and a missing status add no prefix. A listed message
    // takes precedence over the class, so 500 with `gone` gives `NO_OP_LIST`, but without a status
    // it has no effect.
    const errors: [status?: number, message?: string][] = [
      [429],
      [404, 'constructor'],
      [503],
      [302],
      [0],
      [],
      [500, 'gone'],
      [undefined, 'gone'],
    ];
    for (const [status, message] of errors) expect(measureAndEmit('LIST', 'error', status, message)).toBe(-1);
    expect(names()).toEqual([
      '429_LIST',
      '4XX_LIST',
      '5XX_LIST',
      'LIST',
      'LIST',
      'LIST',
      'NO_OP_LIST',
      'LIST',
    ]);
  });

  // The extra dev record needs both `all` and the flag, and the flag's string 'false' counts as
  // off. With no environment set, nothing is sent even though the flag is on.
  it.each([
    ['prod', false, ['VISIT']],
    ['DEV', false, ['VISIT_dev']],
    ['all', 'false', ['VISIT']],
    ['all', 'true', ['VISIT', 'VISIT_dev']],
    [undefined, true, []],
  ])(
    'in the %s environment (extra dev record: %s) are %j',
    (enableMetrics, enableDevBrowserstackTelemetry, expected) => {
      const { measureAndEmit, names } = start({
        environment: { enableMetrics },
        flags: { enableDevBrowserstackTelemetry },
      });
      measureAndEmit('VISIT', 'page_visit');
      expect(names()).toEqual(expected);
    },
  );

  it('are sent in batches of ten, or on a purge, when batching is on', () => {
    const { measureAndEmit, purgeMetrics, metrics } = start({ flags: { enableBatchTelemetry: 'true' } });
    // The tenth record fills the batch and sends it at once, which leaves three in the queue.
    for (let visit = 0; visit < 13; visit++) measureAndEmit(`VISIT_${visit}`, 'page_visit');
    expect(metrics().map((records) => records.length)).toEqual([10]);
    purgeMetrics();
    // The queue is empty by now, so this purge must not post an empty batch.
    purgeMetrics();
    expect(metrics().map((records) => records.length)).toEqual([10, 3]);
  });
});

it('signs each request as the current user', () => {
  const { measureAndEmit, signIn, sent } = start();
  measureAndEmit('VISIT', 'page_visit');
  signIn.claims = { user: 'joe' };
  measureAndEmit('VISIT', 'page_visit');
  expect(sent.map(({ signedFor }) => signedFor)).toEqual(['jane', 'joe']);
  const ids = sent.map(({ headers }) => headers['hxr-request-id']);
  expect(new Set(ids).size).toBe(2);
  expect(ids[0]).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
});

it('renews the session id 30 minutes after its creation, even while in use', async () => {
  jest.useFakeTimers();
  const { TelemetryClient } = start();
  const first = await TelemetryClient.getSessionId();
  // A UUID has 36 characters. Dropping the first 4 and then the 4 hyphens leaves 28 hex digits
  // after `csid`.
  expect(first).toMatch(/^csid[\da-f]{28}$/);
  jest.advanceTimersByTime(1_799_000);
  expect(await TelemetryClient.getSessionId()).toBe(first);
  // Brings the age to exactly 1,800,000 ms. The limit itself counts as expired, and the read one
  // second earlier didn't extend the lifetime.
  jest.advanceTimersByTime(1000);
  expect(await TelemetryClient.getSessionId()).not.toBe(first);
});

describe('the remote log', () => {
  it('includes the session, tenancy, device and message', async () => {
    const { LoggerClient, logs, sent } = start();
    const logger = LoggerClient.getLoggerClient();
    await logger.info('Entering');
    await logger.warn('Slow', { hxrRequestId: 'r-1', statusCode: 200 });
    // Adds no request, hence the count of two below.
    await logger.debug('');
    expect(logs()).toHaveLength(2);
    expect(logs()[0]).toEqual({
      sessionId: expect.stringMatching(/^csid/),
      ts: expect.any(Number),
      msg: 'Entering',
      logLevel: 'Info',
      event: JSON.stringify({ version }),
      origin: 'KYR_Mobile_App_prod',
      tenantName: 'northwind',
      operateTenantId: 'tenancy-1',
      operateTenantName: 'northwind',
      environment: 'mock',
      requestUrl: '',
    });
    // The status appears both as a field of the record and inside the encoded `event`.
    expect(logs()[1]).toMatchObject({ logLevel: 'Warning', statusCode: 200 });
    expect(JSON.parse(String(logs()[1]?.event))).toEqual({
      hxrRequestId: 'r-1',
      statusCode: 200,
      version,
    });
    expect(sent[0]?.headers['x-console-telemetry-origin']).toBe('kyr-mobile-app');
  });

  it("logs an error's message and status, without secrets or class instances", async () => {
    const { LoggerClient, logs } = start();
    // `pem` doesn't match the secret names in `toText`, so it is kept out of the log by the rule
    // on class instances alone.
    class Provider {
      pem = 'PEM';
    }
    // The plain objects test the rule on names: `private_key`, `Authorization` and the names
    // ending in "token" are dropped in any letter case, while `keyId` survives beside them.
    const error = Object.assign(new Error('Not here'), {
      status: 404,
      provider: new Provider(),
      record: { private_key: 'PEM', keyId: 'k' },
      headers: { Authorization: 'PEM' },
      body: { id_token: 'PEM', currentToken: 'PEM', accessToken: 'PEM' },
    });
    await LoggerClient.getLoggerClient().error('API_INSTANCE_LIST', error, 'https://core/');
    expect(logs()[0]).toMatchObject({ logLevel: 'Error', statusCode: 404, requestUrl: 'https://core/' });
    expect(JSON.parse(String(logs()[0]?.event))).toMatchObject({
      message: 'Not here',
      record: { keyId: 'k' },
      version,
    });
    // Searches the encoded text, so a secret at any depth would be found.
    expect(logs()[0]?.event).not.toContain('PEM');

    // A `Response` is not an `Error`, yet its status must still reach the log.
    await LoggerClient.getLoggerClient().error('CONSOLE', new Response('', { status: 503 }));
    expect(logs()[1]).toMatchObject({ msg: 'CONSOLE', statusCode: 503 });

    jest.spyOn(console, 'log').mockImplementation(() => {});
    // `JSON.stringify` throws on a cycle. The record must be sent regardless, with just the
    // version as its event.
    const circular: Record<string, unknown> = {};
    circular.self = circular;
    await LoggerClient.getLoggerClient().error('LOOP', circular);
    expect(logs()[2]).toMatchObject({ msg: 'LOOP', event: JSON.stringify({ version }) });
  });

  // The last column is the number of analytics events. An error goes to one destination, so 0
  // there means one record in the remote log.
  it.each([
    ['a key session', true, 'FRA', 1],
    ['a key session from PHX', true, 'PHX', 0],
    ['a browser session', false, 'FRA', 0],
  ])(
    'routes the errors of %s when enableSendErrorToAnalytics is on',
    async (_, keySession, issuer_region, expected) => {
      const { LoggerClient, logs, events } = start({
        keySession,
        claims: { ...jane, issuer_region },
        flags: { enableSendErrorToAnalytics: true },
      });
      await LoggerClient.getLoggerClient().error(
        'Failed in ResourceList',
        Object.assign(new Error('x'), { statusCode: 500 }),
      );
      expect([events().length, logs().length]).toEqual([expected, 1 - expected]);
      if (expected) {
        expect(events()[0]).toMatchObject({
          'wt.err': '{"statusCode":500}',
          'wt.stc': 500,
          'wt.dl': 2,
          'wt.ten': 'northwind',
          'wt.errLoc': 'ResourceList',
          'wt.userId': 'jane',
        });
      }
    },
  );

  it('sends nothing before sign-in', async () => {
    const { LoggerClient, sent } = start({ claims: null });
    await LoggerClient.getLoggerClient().error('Failed', new Error('x'));
    expect(sent).toHaveLength(0);
  });

  it('sends extra logs only for listed tenancies and users', async () => {
    const { UserInfoBasedLoggerClient, logs } = start();
    const extra = UserInfoBasedLoggerClient.getInstance(['tenancy-1']);
    // The later call gets the existing instance and its lists are not taken over, so joe of
    // tenancy-2 stays unlisted.
    expect(UserInfoBasedLoggerClient.getInstance(['tenancy-2'], ['joe'])).toBe(extra);
    extra.updateUserInfo('tenancy-2', 'joe');
    extra.log('off');
    extra.updateUserInfo('tenancy-1', 'jane');
    // An unlisted user doesn't switch logging off again once a listed one has turned it on. That
    // takes `clearUserInfo`.
    extra.updateUserInfo('tenancy-2', 'joe');
    const props = { title: 'a' };
    // The last two arguments are the newer props and state. The props are unchanged and so not
    // mentioned, and `passwords` is omitted because of its name.
    extra.logUpdate('Accounts', props, { loading: true }, props, {
      loading: false,
      passwords: [{ private_key: 'PEM' }],
    });
    // Nothing differs between the two states, so no message is sent although they are separate
    // objects.
    extra.logUpdate('Accounts', props, {}, props, {});
    extra.clearUserInfo();
    extra.log('off');
    await settled();
    expect(logs().map(({ msg }) => msg)).toEqual(['Accounts updated with State : {"loading":false} ;']);
  });
});

describe('analytics', () => {
  it('replace a corrupt installation id, and have no user id before sign-in', async () => {
    const { postAnalytics, EventType, events } = start({ claims: null });
    const { keyValueStore } =
      require('src/platform/keyValueStore') as typeof import('src/platform/keyValueStore');
    // An unterminated JSON string, which can't be parsed.
    await keyValueStore.setItem('AppId', '"3f1');
    await postAnalytics('LaunchPage', EventType.PAGE_VIEW_EVENT, { numberOfAccounts: 2 });
    await postAnalytics('SIGN_IN', EventType.CLICK_EVENT);
    const [first, second] = events();
    expect(first).toMatchObject({
      'wt.a_nm': 'KYRMobile',
      'wt.sys': 'LaunchPage',
      'wt.dl': 0,
      'wt.av': version,
      'wt.p_pid': expect.stringMatching(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab]/),
      'wt.envp': false,
      'wt.acc': 2,
      'wt.isKey': 0,
    });
    // The array makes this one key. As a plain string, the dot would be read as a path into a
    // nested object.
    expect(first).not.toHaveProperty(['wt.userId']);
    // The replacement id has to be kept, not generated again for each event.
    expect(second?.['wt.p_pid']).toBe(first?.['wt.p_pid']);
  });

  // With `all`, one call posts two events, the one marked true first.
  it.each([
    ['dev', [true]],
    ['all', [true, false]],
  ])('in the %s environment have wt.envp %j', async (enableAnalytics, expected) => {
    const { postAnalytics, EventType, events } = start({ environment: { enableAnalytics } });
    await postAnalytics('Home', EventType.PAGE_VIEW_EVENT);
    expect(events().map((event) => event['wt.envp'])).toEqual(expected);
  });
});

describe('logAllTelemetry', () => {
  it('reports a page view to analytics and metrics, each under its own name', async () => {
    const { logAllTelemetry, events, names } = start();
    logAllTelemetry('PAGE_VISIT_BILLING', 'PageView', { analyticsMetricName: 'Billing', accountType: 'API' });
    await settled();
    expect(events()[0]).toMatchObject({ 'wt.sys': 'Billing', 'wt.dl': 0, 'wt.atype': 'API' });
    expect(names()).toEqual(['PAGE_VISIT_BILLING']);
  });

  it('reports an error to analytics, metrics and the log', async () => {
    const { logAllTelemetry, events, names, logs } = start();
    logAllTelemetry('LIST', 'Error', {
      errorObject: new Error('x'),
      metricStatusCode: 503,
      requestUrl: 'https://core/',
    });
    await settled();
    expect(events()[0]).toMatchObject({ 'wt.sys': 'LIST', 'wt.dl': 1 });
    expect(names()).toEqual(['5XX_LIST']);
    expect(logs()[0]).toMatchObject({ msg: 'LIST', requestUrl: 'https://core/' });
  });

  it('warns about a request that takes five seconds or more', async () => {
    // Replaces just the clock reading and leaves the timers real, so `settled` still resolves.
    const now = jest.spyOn(Date, 'now').mockReturnValue(0);
    const { mark, logAllTelemetry, logs } = start();
    // The values lie on either side of the limit, which is inclusive: 4999 stays silent and 5000
    // warns.
    for (const [name, milliseconds] of [
      ['QUICK', 4999],
      ['SLOW', 5000],
    ] as const) {
      now.mockReturnValue(0);
      mark(name);
      now.mockReturnValue(milliseconds);
      logAllTelemetry(name, 'Load', { hxrRequestId: 'r-1' });
    }
    await settled();
    expect(logs().map(({ msg }) => msg)).toEqual(['SLOW has 5000ms latency, exceeding 5000ms threshold']);
  });
});
