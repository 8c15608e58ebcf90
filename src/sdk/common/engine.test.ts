/*
 * Runs clients built from a small operation table against scripted HTTP answers, and checks both
 * the requests that go out and the values that come back. Most tests get their client from
 * `clientWith`, whose answers are used up in call order, so the order of the list is part of each
 * test. The retry, signing and circuit breaker tests replace `send` or the global `fetch` and
 * count the calls instead. Fake timers, the `fetch` spy and the logger are shared by the whole
 * process, so a test that sets one puts it back before it ends.
 */
import {
  CircuitBreaker,
  type HttpRequest,
  LOG,
  NotSentError,
  paginatedRecordsWithLimit,
  paginateRecords,
  Region,
  routesOf,
  SimpleAuthenticationDetailsProvider,
  utils,
} from '.';
import { defineClient, defineModels, defineWaiter, type OperationRows } from './define';
import { MaxAttemptsTerminationStrategy } from './retry';

/**
 * Retries follow at once, so tests that run on real timers don't wait for a backoff.
 */
const noDelay = { delay: () => 0 };

/**
 * `parts:Part[]` names the field and its model, while a bare `Part` covers the field `part`.
 * `kind` picks the model of a part: `fast` leads to `FastPart`, and a kind without an entry is
 * rejected in a request but tolerated in a response.
 */
const models = defineModels({
  Disk: { holds: 'parts:Part[]' },
  Part: { by: 'kind', to: { fast: 'FastPart' } },
  FastPart: {},
  CreateDiskDetails: { holds: 'Part' },
});

/**
 * Paths leave out the version, which the client adds. The spelling of a header in `reads` decides
 * its field: `etag` gives `etag`, but `ETag` gives `eTag`. `:number` and `:date` convert the
 * value, and `hxr-meta-*` gathers all headers with that prefix into `hxrMeta`. `deleteDisk` and
 * `listDisks` have no `reads`, yet the tests expect `hxrRequestId` and `hxrNextPage` from them.
 * `WorkRequest` has no entry in `models`; its record still arrives under `workRequest`.
 */
const rows = {
  createDisk: {
    at: 'POST /disks',
    sends: 'hxr-retry-token',
    takes: 'CreateDiskDetails',
    gives: 'Disk',
    reads: 'etag hxr-request-id hxr-work-request-id',
  },
  deleteDisk: { at: 'DELETE /disks/{diskId}', query: 'keepBackups', sends: 'If-Match' },
  getDisk: {
    at: 'GET /disks/{diskId}',
    gives: 'Disk',
    reads: 'ETag hxr-bytes-remaining:number last-modified:date',
  },
  getLog: { at: 'GET /disks/{diskId}/log', gives: 'text', reads: '' },
  getImage: { at: 'GET /disks/{diskId}/image', gives: 'stream', reads: 'hxr-meta-*' },
  getParts: {
    at: 'GET /disks/{diskId}/parts',
    query: 'page',
    gives: 'Disk',
    records: 'parts',
    reads: 'hxr-next-page',
  },
  getWorkRequest: { at: 'GET /workRequests/{workRequestId}', gives: 'WorkRequest' },
  listDisks: { at: 'GET /disks', query: 'sortBy limit page fields since', gives: 'Disk[]' },
  listNames: { at: 'GET /disks/names', gives: 'text[]' },
  putImage: { at: 'PUT /disks/{diskId}/image', takes: 'image:raw' },
  renameDisks: { at: 'PATCH /disks', takes: 'renames:Part[]', reads: '' },
  tagDisks: { at: 'POST /disks/actions/tag', takes: 'tags:text[]' },
} as const satisfies OperationRows;

/**
 * `GONE` is the state that a 404 stands for: a caller who waits for it gets `undefined` once the
 * disk can't be found. The key `getDisk.mood` makes a second waiter, `forDiskonMood`, which
 * compares `mood` instead of `lifecycleState`. `workRequests` is what lets `forCreateDisk` follow
 * the work request named in the response.
 */
const DiskWaiter = defineWaiter(rows, {
  workRequests: true,
  states: { getDisk: 'GONE', 'getDisk.mood': null, getWorkRequest: null },
});
/**
 * There is no `retry` option here, so a call makes one attempt unless its request brings a
 * `retryConfiguration`. Tests that expect a retry from this client's operations have to pass one.
 */
const DiskClient = defineClient(rows, {
  name: 'DiskClient',
  host: 'disks',
  version: '/v1',
  models,
  waiter: DiskWaiter,
});

/**
 * A client that records its requests and gets the given responses in order. An Error is a network failure.
 */
function clientWith(...responses: (Response | Error)[]) {
  // Holds one entry for each attempt, not for each operation, so a retried call shows up twice.
  // The test keeps the same array and sees it grow.
  const sent: HttpRequest[] = [];
  // A custom `httpClient` takes the place of the default one, so neither signing nor `fetch` plays
  // a part in these tests.
  const client = new DiskClient({
    httpClient: {
      async send(request) {
        // Recorded before the outcome is known, so that failed attempts count too.
        sent.push(request);
        // A call beyond the scripted answers gets an empty object with status 200 instead of
        // failing. Tests notice surplus calls through `sent`.
        const response = responses.shift() ?? Response.json({});
        if (response instanceof Error) throw response;
        return response;
      },
    },
  });
  // The client has no endpoint until a region or an endpoint is set. `base` is built from this
  // same id, so the two must change together.
  client.regionId = 'xx-abc-1';
  return { client, sent };
}
const base = 'https://disks.xx-abc-1.kyr.example/v1';
/**
 * Expected even on GET and DELETE requests without a body; the raw upload of `putImage` is the
 * exception.
 */
const json = { 'Content-Type': 'application/json' };

type Client = InstanceType<typeof DiskClient>;
/**
 * The content type matters: `"ns"` loses its quotes when it is sent as JSON, whereas `42` stays
 * the text `42` under either type.
 */
const text = (body: string, type: string) => new Response(body, { headers: { 'content-type': type } });

// Each row holds a title, the call, the one request it must send, the answer and the expected
// result. A query value is dropped when it is undefined, null or empty, but `0` and `false` are
// real values: `sortBy: ''` disappears while `limit: 0` becomes `limit=0`. An array repeats its
// name, so `['a', "b&'c"]` becomes `fields=a&fields=b%26%27c`. Response headers that the row
// doesn't read, such as `other`, must not reach the result.
test.each<[string, (client: Client) => Promise<unknown>, HttpRequest, Response, object]>([
  [
    'encodes the body and maps headers to fields',
    (client) => client.createDisk({ createDiskDetails: { name: 'a', part: null }, hxrRetryToken: 't' }),
    {
      uri: `${base}/disks`,
      method: 'POST',
      headers: { ...json, 'hxr-retry-token': 't' },
      body: '{"name":"a"}',
    },
    Response.json(
      { id: '1', parts: [{ kind: 'fast' }] },
      { headers: { etag: 'e', 'hxr-work-request-id': 'w', other: 'o' } },
    ),
    { disk: { id: '1', parts: [{ kind: 'fast' }] }, etag: 'e', hxrWorkRequestId: 'w' },
  ],
  [
    'escapes path values, sends false in the query and accepts an empty response',
    (client) => client.deleteDisk({ diskId: 'a/b ?', keepBackups: false, ifMatch: '' }),
    { uri: `${base}/disks/a%2Fb%20%3F?keepBackups=false`, method: 'DELETE', headers: json },
    new Response(null, { status: 204, headers: { 'hxr-request-id': 'r' } }),
    { hxrRequestId: 'r' },
  ],
  [
    'converts number and date headers',
    (client) => client.getDisk({ diskId: 'a' }),
    { uri: `${base}/disks/a`, method: 'GET', headers: json },
    Response.json(
      {},
      { headers: { ETag: 'e', 'hxr-bytes-remaining': '0', 'last-modified': '2026-01-02T00:00:00Z' } },
    ),
    { disk: {}, eTag: 'e', hxrBytesRemaining: 0, lastModified: new Date('2026-01-02T00:00:00Z') },
  ],
  [
    'leaves out missing headers',
    (client) => client.getDisk({ diskId: 'a' }),
    { uri: `${base}/disks/a`, method: 'GET', headers: json },
    Response.json({}),
    { disk: {} },
  ],
  [
    'omits empty query values and escapes the others',
    (client) =>
      client.listDisks({ sortBy: '', limit: 0, page: undefined, fields: ['a', "b&'c"], since: new Date(0) }),
    {
      uri: `${base}/disks?limit=0&fields=a&fields=b%26%27c&since=1970-01-01T00%3A00%3A00.000Z`,
      method: 'GET',
      headers: json,
    },
    Response.json([{ id: '1' }], { headers: { 'hxr-next-page': 'p' } }),
    { items: [{ id: '1' }], hxrNextPage: 'p' },
  ],
  [
    'reads a plain-text body',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('42', 'text/plain'),
    { value: '42' },
  ],
  [
    'unquotes a JSON string body',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('"ns"', 'application/json'),
    { value: 'ns' },
  ],
  [
    'returns other JSON in a text body unparsed',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('42', 'application/json'),
    { value: '42' },
  ],
  [
    'reads an array of strings',
    (client) => client.listNames({}),
    { uri: `${base}/disks/names`, method: 'GET', headers: json },
    Response.json(['a']),
    { items: ['a'] },
  ],
  [
    'sends an array of models',
    (client) => client.renameDisks({ renames: [{ name: 'a' }] }),
    { uri: `${base}/disks`, method: 'PATCH', headers: json, body: '[{"name":"a"}]' },
    new Response('ignored'),
    {},
  ],
  [
    'sends an array of strings',
    (client) => client.tagDisks({ tags: ['a'] }),
    { uri: `${base}/disks/actions/tag`, method: 'POST', headers: json, body: '["a"]' },
    new Response(),
    {},
  ],
])('%s', async (_, call, request, response, result) => {
  const { client, sent } = clientWith(response);
  await expect(call(client)).resolves.toEqual(result);
  // Comparing the whole list also proves that the call took a single request.
  expect(sent).toEqual([request]);
});

test('raw bodies are sent unchanged, and a stream body survives a retry', async () => {
  // 0xff can't occur in UTF-8, so a detour through text would change these bytes and fail the
  // comparison.
  const image = new Uint8Array([0xff, 0]);
  // The first answer serves the plain upload. The error and the last answer serve the two attempts
  // of the stream upload.
  const { client, sent } = clientWith(new Response(), new Error('lost'), new Response());
  await client.putImage({ diskId: 'a', image });
  await client.putImage({
    diskId: 'a',
    image: new Blob([image]).stream(),
    retryConfiguration: { delayStrategy: noDelay },
  });
  expect(sent[0]).toEqual({ uri: `${base}/disks/a/image`, method: 'PUT', headers: {}, body: image });
  // A stream can be read once, so two complete bodies show that `composeRequest` had buffered it
  // into bytes that the retry could send again.
  expect(sent.slice(1).map(({ body }) => body)).toEqual([image, image]);
});

test('a stream response falls back to a blob where fetch has no streams', async () => {
  // The prefix has to match from the start of the name, which is why `x-hxr-meta-b` is missing
  // below. The keys in `hxrMeta` keep the full header name.
  const response = new Response('bytes', { headers: { 'hxr-meta-a': '1', 'x-hxr-meta-b': '2' } });
  const withoutStream = new Response('bytes');
  // `body` is a getter on the prototype, so an own property is needed to hide it. `blob()` still
  // works, as the underlying content is untouched.
  Object.defineProperty(withoutStream, 'body', { value: undefined });
  const { client } = clientWith(response, withoutStream);
  await expect(client.getImage({ diskId: 'a' })).resolves.toEqual({
    value: response.body,
    hxrMeta: { 'hxr-meta-a': '1' },
  });
  expect(await ((await client.getImage({ diskId: 'a' })).value as Blob).text()).toBe('bytes');
});

test('unsafe path values, unknown discriminators, streams of text and an endpoint without a scheme reject before anything is sent', async () => {
  const { client, sent } = clientWith();
  // Without this check the path `/disks/` or `/disks/..` would address the collection or its
  // parent. The error names the placeholder so that the caller knows which value to supply.
  for (const diskId of [undefined, '', '.', '..']) {
    await expect(client.getDisk({ diskId: diskId as string })).rejects.toThrow('{diskId}');
  }
  // `constructor` exists on every plain object through its prototype, so a table lookup that
  // accepts inherited keys would find something here instead of failing.
  await expect(client.createDisk({ createDiskDetails: { part: { kind: 'constructor' } } })).rejects.toThrow(
    'Unknown value for: constructor',
  );
  // The mistake has to surface as a rejected promise. A synchronous throw would escape `expect`
  // and fail the test.
  await expect(client.listDisks(undefined as never)).rejects.toThrow();
  // A string and an `ArrayBuffer` have no `BYTES_PER_ELEMENT`, and that of a `Uint16Array` is 2.
  // Copied into a byte array, 256 would silently become 0.
  for (const chunk of ['text', new ArrayBuffer(1), Uint16Array.of(256)]) {
    const image = new ReadableStream({
      start(controller) {
        // A valid chunk comes first, so the test fails if just the first chunk is checked.
        controller.enqueue(Uint8Array.of(1));
        controller.enqueue(chunk);
        controller.close();
      },
    });
    await expect(client.putImage({ diskId: 'a', image })).rejects.toThrow('must yield bytes');
  }
  client.endpoint = 'disks.own';
  await expect(client.getDisk({ diskId: 'a' })).rejects.toThrow('https://');
  expect(sent).toEqual([]);
});

test('a record of a kind that the tables lack stays as it came', async () => {
  // Requests with an unknown kind are refused, but responses must survive one, as a service may
  // know newer kinds. The second disk checks that an inherited name such as `constructor` counts
  // as unknown too.
  const disks = [{ parts: [{ kind: 'newer' }] }, { parts: [{ kind: 'constructor' }], name: 'b' }];
  const { client } = clientWith(Response.json(disks), Response.json(disks[0]));
  // `composeResponse` decodes a list element by element, so a failure in one disk leaves the
  // others decoded. The next line covers the path for a single object.
  expect((await client.listDisks({})).items).toEqual(disks);
  expect((await client.getDisk({ diskId: 'a' })).disk).toEqual(disks[0]);
});

test('an error response rejects with its status and service code, with or without a JSON body', async () => {
  const { client } = clientWith(
    Response.json(
      { code: 'NotFound', message: 'No disk' },
      { status: 404, headers: { 'hxr-request-id': 'r' } },
    ),
    new Response('<html>', { status: 502 }),
  );
  await expect(client.getDisk({ diskId: 'a' })).rejects.toMatchObject({
    statusCode: 404,
    serviceCode: 'NotFound',
    message: 'No disk',
    hxrRequestId: 'r',
  });
  // `<html>` can't be parsed as JSON. The status must still reach the caller, and the parse error
  // must not replace it.
  await expect(client.getDisk({ diskId: 'a' })).rejects.toMatchObject({
    statusCode: 502,
    serviceCode: undefined,
  });
});

const networkError = () => new Error('connection lost');

/**
 * The limit includes the first attempt: three scripted errors lead to two calls, not three.
 */
const twoAttempts = { terminationStrategy: new MaxAttemptsTerminationStrategy(2), delayStrategy: noDelay };

// The columns are title, operation row, request, answers, expected number of attempts and client
// options, where missing options mean the default policy. Once the answers run out, `send`
// succeeds, so an error and a 503 make three attempts for a GET. A POST whose connection breaks
// may have taken effect, hence it is repeated only with a retry token or under the caller's own
// policy. In the `mayRepeat` row the permission is true before the delay and false after it, so
// the second attempt is dropped.
test.each<[string, OperationRows[string], object, (Response | Error)[], number, object?]>([
  ['one attempt without a policy', { at: 'GET /x' }, {}, [networkError()], 1, {}],
  [
    'the default policy retries a GET',
    { at: 'GET /x' },
    {},
    [networkError(), new Response(null, { status: 503 })],
    3,
  ],
  ['the default policy does not retry a 404', { at: 'GET /x' }, {}, [new Response(null, { status: 404 })], 1],
  [
    'the default policy does not retry a POST that may have succeeded',
    { at: 'POST /x' },
    {},
    [networkError()],
    1,
  ],
  [
    'the default policy retries a POST after a 429',
    { at: 'POST /x' },
    {},
    [new Response(null, { status: 429 })],
    2,
  ],
  [
    'the default policy retries a POST with a retry token',
    { at: 'POST /x', sends: 'hxr-retry-token' },
    { hxrRetryToken: 't' },
    [networkError()],
    2,
  ],
  [
    "a caller's own policy overrides the default",
    { at: 'POST /x' },
    { retryConfiguration: twoAttempts },
    [networkError(), networkError(), networkError()],
    2,
  ],
  [
    'a retry that is not allowed any more after its delay is not sent',
    { at: 'POST /x' },
    {
      retryConfiguration: {
        ...twoAttempts,
        mayRepeat: jest.fn().mockReturnValueOnce(true).mockReturnValue(false),
      },
    },
    [networkError()],
    1,
  ],
  [
    'a NotSentError is never retried',
    { at: 'GET /x' },
    { retryConfiguration: twoAttempts },
    [new NotSentError('no session')],
    1,
  ],
])('retries: %s', async (_, row, request, responses, attempts, policy = { retry: 'default' }) => {
  // Must come before the call, so that the delays of the default policy are created on the fake
  // clock.
  jest.useFakeTimers();
  const send = jest.fn(async () => {
    const response = responses.shift() ?? new Response();
    if (response instanceof Error) throw response;
    return response;
  });
  const Client = defineClient(
    { call: row },
    {
      name: 'C',
      host: 'c',
      version: '',
      models: {},
      ...policy,
    },
  );
  // The request's policy takes precedence over the client's.
  const configuration = 'retryConfiguration' in request ? { retryConfiguration: {} } : undefined;
  const client = new Client({ httpClient: { send } }, configuration);
  client.regionId = 'xx-abc-1';
  // Some rows end in a rejection. Catching it here keeps it from being reported as unhandled while
  // the timers run; the number of attempts is all that counts.
  const outcome = client.call(request as never).catch(() => undefined);
  // The timers have to run before `outcome` is awaited. The other way round, the test would wait
  // for a delay that nothing advances.
  await jest.runAllTimersAsync();
  await outcome;
  jest.useRealTimers();
  expect(send).toHaveBeenCalledTimes(attempts);
});

// The last two columns count signatures and fetches. A missing region stops the call before
// signing, and a signer's error is not retried although two attempts are allowed. After a lost
// connection both counts are 2, because each attempt is signed anew.
test.each([
  ['without a region', undefined, undefined, 'needs a region', 0, 0],
  ['whose signer throws', Region.IAD, new Error('no key'), 'no key', 1, 0],
  ['that loses its connection', Region.IAD, undefined, 'connection lost', 2, 2],
])('retries: the default HTTP client of a client %s', async (_, region, failure, message, signed, sent) => {
  const fetched = jest.spyOn(globalThis, 'fetch').mockClear().mockRejectedValue(networkError());
  const sign = jest.fn((request: HttpRequest) =>
    failure ? Promise.reject(failure) : Promise.resolve(request),
  );
  const client = new DiskClient({
    authenticationDetailsProvider: new SimpleAuthenticationDetailsProvider(sign, region),
  });
  await expect(client.getDisk({ diskId: 'a', retryConfiguration: twoAttempts })).rejects.toThrow(message);
  expect([sign.mock.calls.length, fetched.mock.calls.length]).toEqual([signed, sent]);
  fetched.mockRestore();
});

describe('pagers', () => {
  // Each letter becomes one record: `page('ab', '2')` holds `a` and `b` and points to page 2. An
  // empty string splits into no letters and gives an empty page.
  const page = (ids: string, next?: string) =>
    Response.json(
      ids.split('').map((id) => ({ id })),
      next ? { headers: { 'hxr-next-page': next } } : undefined,
    );
  // Gives null for a request without a `page` parameter, which is how the first page looks when
  // the caller names none.
  const pagesOf = (sent: HttpRequest[]) => sent.map(({ uri }) => new URL(uri).searchParams.get('page'));

  test('refetch a failed page, skip empty pages, queue concurrent calls and restore the request', async () => {
    const { client, sent } = clientWith(page('ab', '2'), new Error('lost'), page('', '3'), page('c'));
    const request = { page: '1' };
    const disks = paginateRecords(request, (page) => client.listDisks(page));
    // Three calls at once must not fetch in parallel. The first two take `a` and `b` from page 1,
    // and the third needs page 2, whose request is lost.
    const [first, second, failed] = await Promise.allSettled([disks.next(), disks.next(), disks.next()]);
    expect([first, second]).toMatchObject([
      { value: { value: { id: 'a' } } },
      { value: { value: { id: 'b' } } },
    ]);
    expect(failed?.status).toBe('rejected');
    // The token stays on the page that failed, so the next `next()` fetches page 2 again. That
    // page is empty and points to page 3, where `c` is found.
    expect(request.page).toBe('2');
    expect(await disks.next()).toEqual({ done: false, value: { id: 'c' } });
    expect(await disks.next()).toEqual({ done: true, value: undefined });
    expect(pagesOf(sent)).toEqual(['1', '2', '2', '3']);
    // The walk had moved `page` on in the caller's object; at the end it holds its starting value
    // again.
    expect(request.page).toBe('1');
  });

  test.each(['listAllDisks', 'listAllDisksResponses'] as const)(
    '%s leaves the request alone',
    async (method) => {
      const { client, sent } = clientWith(page('a', '2'), page('b'));
      // Module code is strict, so any write to the frozen request would throw. The empty loop just
      // drains the iterator.
      for await (const _ of client[method](Object.freeze({ page: '1' })));
      expect(pagesOf(sent)).toEqual(['1', '2']);
    },
  );

  test('a callback may send the original request object, and that object can be reused', async () => {
    const { client, sent } = clientWith(page('a', '2'), page('b'), page('a', '2'), page('b'), page('c'));
    const request = {};
    for (const _ of [1, 2]) {
      // The callback ignores its argument and sends `request` itself, so the pager has to write
      // each token into that very object. Otherwise page 1 would be fetched again and again.
      const records = await paginatedRecordsWithLimit(request, () => client.listDisks(request));
      expect(records).toEqual([{ value: { id: 'a' } }, { value: { id: 'b' } }]);
    }
    // The null in third place shows that the first walk removed the token it had added; a leftover
    // `2` would make the second walk skip `a`.
    expect(pagesOf(sent)).toEqual([null, '2', null, '2']);
    expect(await client.listDisksResponseIterator(request).next()).toEqual({
      done: false,
      value: { items: [{ id: 'c' }] },
    });
  });

  test('two iterations over one request object at once miss no page', async () => {
    const { client, sent } = clientWith(page('a', '2'), page('a', '2'), page('b'));
    const request = {};
    const iterate = () =>
      paginateRecords(request, async (page) => {
        // Delays the reading of `page` until the other iteration has had its turn, which exposes
        // tokens that leak from one walk into the other.
        await null;
        return client.listDisks(page);
      });
    const [first, second] = [iterate(), iterate()];
    await first.next();
    // By now the first walk is due for page 2 while the second has yet to start. The expected
    // tokens null, null, `2` show that the second still begins at the first page.
    await Promise.all([second.next(), first.next()]);
    expect(pagesOf(sent)).toEqual([null, null, '2']);
  });

  test('page through records inside a model, treating an absent list as an empty page', async () => {
    // JSON leaves out undefined properties, so `disk(undefined, '3')` answers with `{}`: no list,
    // but a next page all the same.
    const disk = (parts: object[] | undefined, next?: string) =>
      Response.json({ parts }, next ? { headers: { 'hxr-next-page': next } } : undefined);
    // The first three answers feed the walk over records, the last two the walk over responses.
    const { client, sent } = clientWith(
      disk([{ id: 'a' }], '2'),
      disk(undefined, '3'),
      disk([{ id: 'b' }]),
      disk([], '2'),
      disk([]),
    );
    const request = { diskId: 'd', page: '1' };
    const parts = [];
    for await (const part of client.getAllParts(request)) parts.push(part);
    const responses = [];
    // Unlike the walk over records, this one yields every response, including those with an empty
    // list.
    for await (const response of client.getPartsResponseIterator(request)) responses.push(response);
    expect(parts).toEqual([{ id: 'a' }, { id: 'b' }]);
    expect(responses).toEqual([{ disk: { parts: [] }, hxrNextPage: '2' }, { disk: { parts: [] } }]);
    expect(pagesOf(sent)).toEqual(['1', '2', '3', '1', '2']);
  });

  // A token that points back to its own page would keep the walk going for ever, so it must end in
  // an error.
  test.each([
    ['a page token that repeats', () => [page('a', '2'), page('b', '2')], 'repeated'],
    ['null in place of a list', () => [Response.json(null)], 'not a list'],
  ])('%s fails the walk', async (_, answers, message) => {
    const { client } = clientWith(...answers());
    await expect(paginatedRecordsWithLimit({}, (page) => client.listDisks(page))).rejects.toThrow(message);
  });

  test('a response without `items` fails the walk, also when it is tried again', async () => {
    const { client } = clientWith(page('a', '2'), page('a', '2'));
    const parts = paginateRecords({ diskId: 'd' }, (page) => client.getParts(page));
    // The second attempt must fail as well. Reporting `done` after an error would pass for a
    // complete, empty list.
    for (const _ of [1, 2]) await expect(parts.next()).rejects.toThrow('paginateResponses');
  });

  test('an iteration after a failed one starts at the first page', async () => {
    const { client, sent } = clientWith(
      page('a', '2'),
      new Error('lost'),
      page('a'),
      page('a', '2'),
      page('b'),
    );
    // The failed walk stops at page 2. Continuing the same iterator would resume there, but a new
    // iteration over the same object must start without a token, whether it comes from the
    // client's method or from the helper.
    const request = {};
    const collect = () => paginatedRecordsWithLimit(request, (page) => client.listDisks(page));
    await expect(collect()).rejects.toThrow('lost');
    await client.listAllDisks(request).next();
    await expect(collect()).resolves.toHaveLength(2);
    expect(pagesOf(sent)).toEqual([null, '2', null, null, '2']);
  });
});

describe('waiters', () => {
  const config = { delayStrategy: noDelay, terminationStrategy: new MaxAttemptsTerminationStrategy(3) };
  const workRequest = (status: string) => Response.json({ status });

  test('poll a work request until it finishes, even if it fails', async () => {
    const started = Response.json({}, { headers: { 'hxr-work-request-id': 'w/1' } });
    // The first three answers serve the first `forCreateDisk`: the creation and two polls. The
    // fourth names no work request, and the last one is for `forWorkRequest`.
    const { client, sent } = clientWith(
      started,
      workRequest('IN_PROGRESS'),
      workRequest('FAILED'),
      Response.json({}),
      workRequest('CANCELED'),
    );
    const waiters = client.createWaiters(client, config);
    expect(client.getWaiters()).toBe(waiters);
    // Resolving means that the work request has ended, not that it succeeded. Callers have to look
    // at the status themselves.
    await expect(waiters.forCreateDisk({ createDiskDetails: {} })).resolves.toMatchObject({
      response: { hxrWorkRequestId: 'w/1' },
      workRequestResponse: { workRequest: { status: 'FAILED' } },
    });
    // Index 2 is the second poll, after the creation and the first poll. The slash in the id must
    // be escaped, or it would split the path.
    expect(sent[2]?.uri).toBe(`${base}/workRequests/w%2F1`);
    await expect(waiters.forCreateDisk({ createDiskDetails: {} })).rejects.toThrow('no work request');
    const calls = sent.length;
    // Waiters created without a client for work requests must refuse before the creation is sent,
    // or a disk would be made that nobody waits for. The unchanged length of `sent` proves it.
    await expect(client.createWaiters().forCreateDisk({ createDiskDetails: {} })).rejects.toThrow(
      'create the waiters',
    );
    expect(sent).toHaveLength(calls);
    // @ts-expect-error it resolves on any final status, so it takes no states
    await expect(waiters.forWorkRequest({ workRequestId: 'w' }, 'SUCCEEDED')).resolves.toMatchObject({
      workRequest: { status: 'CANCELED' },
    });
  });

  test('try a lost poll of a work request again, but not one that names none', async () => {
    jest.useFakeTimers();
    const started = Response.json({}, { headers: { 'hxr-work-request-id': 'w' } });
    // Both answers are used twice. That works because an error can be thrown again and a response
    // with a null body has nothing to use up; the JSON answers need a new `Response` each.
    const lost = [networkError(), new Response(null, { status: 503 })];
    const running = [workRequest('IN_PROGRESS'), workRequest('IN_PROGRESS')];
    const { client } = clientWith(
      started,
      ...lost,
      workRequest('FAILED'),
      ...lost,
      ...running,
      workRequest('FAILED'),
    );
    // No configuration is passed, so the default delays apply and the fake clock has to drive
    // them.
    const waiters = client.createWaiters(client);
    const finished = waiters
      .forCreateDisk({ createDiskDetails: {} })
      .then(() => waiters.forWorkRequest({ workRequestId: 'w' }));
    await jest.runAllTimersAsync();
    await expect(finished).resolves.toMatchObject({ workRequest: { status: 'FAILED' } });
    // No timer is advanced any more, so this settles only if the missing id is rejected without a
    // retry delay.
    await expect(waiters.forWorkRequest({ workRequestId: '' })).rejects.toThrow('{workRequestId}');
    jest.useRealTimers();
  });

  test('poll until the state is reached, the resource is gone or the attempts run out', async () => {
    const disk = (disk: object) => Response.json(disk);
    const gone = () => new Response(null, { status: 404 });
    const { client } = clientWith(
      disk({}),
      disk({ lifecycleState: 'READY' }),
      disk({ mood: 'CALM' }),
      gone(),
      gone(),
    );
    // Waiting for a state needs no client for work requests, so none is given.
    const waiters = client.createWaiters(undefined, config);
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY')).resolves.toMatchObject({
      disk: { lifecycleState: 'READY' },
    });
    await expect(waiters.forDiskonMood({ diskId: 'a' }, 'CALM')).resolves.toMatchObject({
      disk: { mood: 'CALM' },
    });
    // Both calls get a 404. Here it counts as reaching `GONE` and gives no response; the next call
    // doesn't list that state and rejects with the error.
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY', 'GONE')).resolves.toBeUndefined();
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY')).rejects.toMatchObject({ statusCode: 404 });
    // The scripted answers are used up, so each poll gets `{}` without a state until the three
    // attempts are spent.
    await expect(waiters.forDisk({ diskId: 'a' })).rejects.toThrow('not reached after 3 attempts');
  });
});

test('endpoint and region setters, logging and routes', () => {
  const { client } = clientWith();
  expect(client.endpoint).toBe(base);
  client.region = Region.IAD;
  expect(client.endpoint).toBe('https://disks.us-iad-1.kyr.example/v1');
  client.regionId = undefined;
  expect(client.endpoint).toBe('');
  expect(() => client.getWaiters()).toThrow('Waiters do not exist. Please create waiters.');

  const logger = { debug: jest.fn(), info: jest.fn() };
  LOG.logger = logger;
  client.endpoint = 'https://own';
  // Not awaited: the logger is removed on the next line, so the message has to be written before
  // the call returns its promise.
  client.getDisk({ diskId: 'a' });
  LOG.logger = undefined;
  const { endpoint } = client;
  // The getter includes the version and the setter appends it, so writing back what was read gives
  // `/v1/v1`. Set an endpoint without its version.
  client.endpoint = endpoint;
  expect(client.endpoint).toBe('https://own/v1/v1');
  expect(logger.info.mock.calls).toEqual([['DiskClient endpoint set to https://own/v1']]);
  expect(logger.debug.mock.calls).toEqual([['Calling operation DiskClient#getDisk.']]);

  // Routes keep the order of the table, where `getDisk` is third. Their path includes the version,
  // unlike the row.
  expect(routesOf(DiskClient)[2]).toEqual({
    operation: 'getDisk',
    host: 'disks',
    method: 'GET',
    path: '/v1/disks/{diskId}',
    row: rows.getDisk,
  });
});

test.each(['/v1', ''])('an endpoint may end in a slash before the version path "%s"', async (version) => {
  const send = jest.fn(async () => new Response());
  const Client = defineClient({ call: { at: 'GET /x' } }, { name: 'C', host: 'c', version, models: {} });
  const client = new Client({ httpClient: { send } });
  client.endpoint = 'https://own/';
  await client.call({});
  expect(send).toHaveBeenCalledWith(expect.objectContaining({ uri: `https://own${version}/x` }));
});

test('the default HTTP client signs requests, and its circuit breaker opens after failures', async () => {
  const fetched = jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(Response.json({ id: 'a' }))
    .mockRejectedValue(networkError());
  const provider = new SimpleAuthenticationDetailsProvider(
    async (request) => ({ ...request, headers: { ...request.headers, authorization: 'signed' } }),
    Region.IAD,
  );
  // One failure is enough to open the breaker. The successful call before it must not count.
  const client = new DiskClient(
    { authenticationDetailsProvider: provider },
    { circuitBreaker: new CircuitBreaker({ failures: 1 }) },
  );
  await expect(client.getDisk({ diskId: 'a' })).resolves.toEqual({ disk: { id: 'a' } });
  expect(fetched).toHaveBeenCalledWith('https://disks.us-iad-1.kyr.example/v1/disks/a', {
    method: 'GET',
    headers: { ...json, authorization: 'signed' },
  });
  await expect(client.getDisk({ diskId: 'a' })).rejects.toThrow('connection lost');
  // Refused by the open breaker, so `fetch` stays at two calls.
  await expect(client.getDisk({ diskId: 'a' })).rejects.toThrow('the call was not made');
  expect(fetched).toHaveBeenCalledTimes(2);
  fetched.mockRestore();
});

test('a client without regions ignores the provider region, and needs only the system switch for a circuit breaker', () => {
  // Turns on the system switch alone. `VaultClient` then gets a breaker, while `DiskClient`, given
  // the same parameters, has null.
  const isEnabled = jest.spyOn(utils, 'isCircuitBreakerSystemEnabled').mockReturnValue(true);
  const VaultClient = defineClient(
    {},
    { name: 'VaultClient', host: 'vault', version: '', models, regions: false },
  );
  const params = {
    authenticationDetailsProvider: new SimpleAuthenticationDetailsProvider(
      async (request) => request,
      Region.IAD,
    ),
  };
  const client = new VaultClient(params);
  // The provider does offer a region, but a client defined with `regions: false` derives no
  // endpoint from it and has no `regionId` at all.
  expect(client.endpoint).toBe('');
  expect('regionId' in client).toBe(false);
  expect(client).toHaveProperty('_circuitBreaker.run');
  expect(new DiskClient(params)).toHaveProperty('_circuitBreaker', null);
  isEnabled.mockRestore();
});
