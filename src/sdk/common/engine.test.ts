import {
  CircuitBreaker,
  type HttpRequest,
  LOG,
  NotSentError,
  paginatedRecordsWithLimit,
  Region,
  routesOf,
  SimpleAuthenticationDetailsProvider,
} from '.';
import { defineClient, defineModels, defineWaiter, type OperationRows } from './define';
import { MaxAttemptsTerminationStrategy } from './retry';

const atOnce = { delay: () => 0 };

const models = defineModels({
  Disk: { holds: 'parts:Part[]' },
  Part: { by: 'kind', to: { fast: 'FastPart' } },
  FastPart: {},
  CreateDiskDetails: { holds: 'Part' },
});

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

const DiskWaiter = defineWaiter(rows, {
  workRequests: true,
  states: { getDisk: 'GONE', 'getDisk.mood': null, getWorkRequest: null },
});
const DiskClient = defineClient(rows, {
  name: 'DiskClient',
  host: 'disks',
  version: '/v1',
  models,
  waiter: DiskWaiter,
});

/** A client whose HTTP client records what it is given and answers in turn; an Error is a lost connection. */
function clientWith(...answers: (Response | Error)[]) {
  const sent: HttpRequest[] = [];
  const client = new DiskClient({
    httpClient: {
      async send(request) {
        sent.push(request);
        const answer = answers.shift() ?? Response.json({});
        if (answer instanceof Error) throw answer;
        return answer;
      },
    },
  });
  client.regionId = 'xx-abc-1';
  return { client, sent };
}
const base = 'https://disks.xx-abc-1.kyr.example/v1';
const json = { 'Content-Type': 'application/json' };

type Client = InstanceType<typeof DiskClient>;
const text = (body: string, type: string) => new Response(body, { headers: { 'content-type': type } });

test.each<[string, (client: Client) => Promise<unknown>, HttpRequest, Response, object]>([
  [
    'a body through its codec, headers into their fields',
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
    'a path value as one segment, false in the query, an empty answer',
    (client) => client.deleteDisk({ diskId: 'a/b ?', keepBackups: false, ifMatch: '' }),
    { uri: `${base}/disks/a%2Fb%20%3F?keepBackups=false`, method: 'DELETE', headers: json },
    new Response(null, { status: 204, headers: { 'hxr-request-id': 'r' } }),
    { hxrRequestId: 'r' },
  ],
  [
    'headers that are numbers and dates',
    (client) => client.getDisk({ diskId: 'a' }),
    { uri: `${base}/disks/a`, method: 'GET', headers: json },
    Response.json(
      {},
      { headers: { ETag: 'e', 'hxr-bytes-remaining': '0', 'last-modified': '2026-01-02T00:00:00Z' } },
    ),
    { disk: {}, eTag: 'e', hxrBytesRemaining: 0, lastModified: new Date('2026-01-02T00:00:00Z') },
  ],
  [
    'absent headers stay absent',
    (client) => client.getDisk({ diskId: 'a' }),
    { uri: `${base}/disks/a`, method: 'GET', headers: json },
    Response.json({}),
    { disk: {} },
  ],
  [
    'a query without what has no value',
    (client) =>
      client.listDisks({ sortBy: '', limit: 0, page: undefined, fields: ['a', 'b&c'], since: new Date(0) }),
    {
      uri: `${base}/disks?limit=0&fields=a&fields=b%26c&since=1970-01-01T00%3A00%3A00.000Z`,
      method: 'GET',
      headers: json,
    },
    Response.json([{ id: '1' }], { headers: { 'hxr-next-page': 'p' } }),
    { items: [{ id: '1' }], hxrNextPage: 'p' },
  ],
  [
    'a bare text',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('42', 'text/plain'),
    { value: '42' },
  ],
  [
    'a JSON text',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('"ns"', 'application/json'),
    { value: 'ns' },
  ],
  [
    'a number that is no JSON text',
    (client) => client.getLog({ diskId: 'a' }),
    { uri: `${base}/disks/a/log`, method: 'GET', headers: json },
    text('42', 'application/json'),
    { value: '42' },
  ],
  [
    'texts',
    (client) => client.listNames({}),
    { uri: `${base}/disks/names`, method: 'GET', headers: json },
    Response.json(['a']),
    { items: ['a'] },
  ],
  [
    'an array of models as body',
    (client) => client.renameDisks({ renames: [{ name: 'a' }] }),
    { uri: `${base}/disks`, method: 'PATCH', headers: json, body: '[{"name":"a"}]' },
    new Response('ignored'),
    {},
  ],
  [
    'an array of texts as body',
    (client) => client.tagDisks({ tags: ['a'] }),
    { uri: `${base}/disks/actions/tag`, method: 'POST', headers: json, body: '["a"]' },
    new Response(),
    {},
  ],
])('%s', async (_, call, request, answer, result) => {
  const { client, sent } = clientWith(answer);
  await expect(call(client)).resolves.toEqual(result);
  expect(sent).toEqual([request]);
});

test('raw bytes go out untouched, and a stream can be sent twice', async () => {
  const image = new Uint8Array([0xff, 0]);
  const { client, sent } = clientWith(new Response(), new Error('lost'), new Response());
  await client.putImage({ diskId: 'a', image });
  await client.putImage({
    diskId: 'a',
    image: new Blob([image]).stream(),
    retryConfiguration: { delayStrategy: atOnce },
  });
  expect(sent[0]).toEqual({ uri: `${base}/disks/a/image`, method: 'PUT', headers: {}, body: image });
  expect(sent.slice(1).map(({ body }) => body)).toEqual([image, image]);
});

test('an answer is streamed, or given as a blob where there are no streams', async () => {
  const answer = new Response('bytes', { headers: { 'hxr-meta-a': '1', 'x-hxr-meta-b': '2' } });
  const without = new Response('bytes');
  Object.defineProperty(without, 'body', { value: undefined });
  const { client } = clientWith(answer, without);
  await expect(client.getImage({ diskId: 'a' })).resolves.toEqual({
    value: answer.body,
    hxrMeta: { 'hxr-meta-a': '1' },
  });
  expect(await ((await client.getImage({ diskId: 'a' })).value as Blob).text()).toBe('bytes');
});

test('nothing is sent for a path value that would reach another resource, or for an unknown kind of part', async () => {
  const { client, sent } = clientWith();
  for (const diskId of [undefined, '', '.', '..']) {
    await expect(client.getDisk({ diskId: diskId as string })).rejects.toThrow('{diskId}');
  }
  await expect(client.createDisk({ createDiskDetails: { part: { kind: 'constructor' } } })).rejects.toThrow(
    'Unknown value for: constructor',
  );
  await expect(client.listDisks(undefined as never)).rejects.toThrow();
  expect(sent).toEqual([]);
});

test('a refusal carries its codes, whatever its body', async () => {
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
  await expect(client.getDisk({ diskId: 'a' })).rejects.toMatchObject({
    statusCode: 502,
    serviceCode: undefined,
  });
});

const lost = () => new Error('connection lost');

const twice = { terminationStrategy: new MaxAttemptsTerminationStrategy(2), delayStrategy: atOnce };

test.each<[string, OperationRows[string], object, (Response | Error)[], number, object?]>([
  ['one attempt without a policy', { at: 'GET /x' }, {}, [lost()], 1, {}],
  [
    'the default policy repeats a GET',
    { at: 'GET /x' },
    {},
    [lost(), new Response(null, { status: 503 })],
    3,
  ],
  ['… no refusal', { at: 'GET /x' }, {}, [new Response(null, { status: 404 })], 1],
  ['… no POST that may have done its work', { at: 'POST /x' }, {}, [lost()], 1],
  ['… a POST that was turned away', { at: 'POST /x' }, {}, [new Response(null, { status: 429 })], 2],
  [
    '… a POST with a retry token',
    { at: 'POST /x', sends: 'hxr-retry-token' },
    { hxrRetryToken: 't' },
    [lost()],
    2,
  ],
  [
    "a caller's own policy is followed as given",
    { at: 'POST /x' },
    { retryConfiguration: twice },
    [lost(), lost(), lost()],
    2,
  ],
  [
    'what could not be sent is not tried again',
    { at: 'GET /x' },
    { retryConfiguration: twice },
    [new NotSentError('no session')],
    1,
  ],
])('retries: %s', async (_, row, request, answers, attempts, policy = { retry: 'default' }) => {
  jest.useFakeTimers();
  const send = jest.fn(async () => {
    const answer = answers.shift() ?? new Response();
    if (answer instanceof Error) throw answer;
    return answer;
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
  // The request's own policy counts before the client's.
  const configuration = 'retryConfiguration' in request ? { retryConfiguration: {} } : undefined;
  const outcome = new Client({ httpClient: { send } }, configuration)
    .call(request as never)
    .catch(() => undefined);
  await jest.runAllTimersAsync();
  await outcome;
  jest.useRealTimers();
  expect(send).toHaveBeenCalledTimes(attempts);
});

describe('pagers', () => {
  const page = (ids: string, next?: string) =>
    Response.json(
      ids.split('').map((id) => ({ id })),
      next ? { headers: { 'hxr-next-page': next } } : undefined,
    );
  const pagesOf = (sent: HttpRequest[]) => sent.map(({ uri }) => new URL(uri).searchParams.get('page'));

  test('ask for a failed page again, go through empty ones, keep overlapping calls in order and give the request back', async () => {
    const { client, sent } = clientWith(page('ab', '2'), new Error('lost'), page('', '3'), page('c'));
    const request = { page: '1' };
    const disks = client.listAllDisks(request);
    const [first, second, failed] = await Promise.allSettled([disks.next(), disks.next(), disks.next()]);
    expect([first, second]).toMatchObject([
      { value: { value: { id: 'a' } } },
      { value: { value: { id: 'b' } } },
    ]);
    expect(failed?.status).toBe('rejected');
    expect(request.page).toBe('2');
    expect(await disks.next()).toEqual({ done: false, value: { id: 'c' } });
    expect(await disks.next()).toEqual({ done: true, value: undefined });
    expect(pagesOf(sent)).toEqual(['1', '2', '2', '3']);
    expect(request.page).toBe('1');
  });

  test('a caller may send the very record that it gave, and walk twice with it', async () => {
    const { client, sent } = clientWith(page('a', '2'), page('b'), page('a', '2'), page('b'), page('c'));
    const request = {};
    for (const _ of [1, 2]) {
      const records = await paginatedRecordsWithLimit(request, () => client.listDisks(request));
      expect(records).toEqual([{ value: { id: 'a' } }, { value: { id: 'b' } }]);
    }
    expect(pagesOf(sent)).toEqual([null, '2', null, '2']);
    expect(await client.listDisksResponseIterator(request).next()).toEqual({
      done: false,
      value: { items: [{ id: 'c' }] },
    });
  });

  test('page through records inside a model, treating an absent list as an empty page', async () => {
    const disk = (parts: object[] | undefined, next?: string) =>
      Response.json({ parts }, next ? { headers: { 'hxr-next-page': next } } : undefined);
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
    for await (const response of client.getPartsResponseIterator(request)) responses.push(response);
    expect(parts).toEqual([{ id: 'a' }, { id: 'b' }]);
    expect(responses).toEqual([{ disk: { parts: [] }, hxrNextPage: '2' }, { disk: { parts: [] } }]);
    expect(pagesOf(sent)).toEqual(['1', '2', '3', '1', '2']);
  });

  test('a walk after one that failed begins at the beginning', async () => {
    const { client, sent } = clientWith(page('a', '2'), new Error('lost'), page('a', '2'), page('b'));
    const request = {};
    const walk = () => paginatedRecordsWithLimit(request, (page) => client.listDisks(page));
    await expect(walk()).rejects.toThrow('lost');
    await expect(walk()).resolves.toHaveLength(2);
    expect(pagesOf(sent)).toEqual([null, '2', null, '2']);
  });
});

describe('waiters', () => {
  const config = { delayStrategy: atOnce, terminationStrategy: new MaxAttemptsTerminationStrategy(3) };
  const workRequest = (status: string) => Response.json({ status });

  test('a work request is followed to its end, however it ends', async () => {
    const started = Response.json({}, { headers: { 'hxr-work-request-id': 'w/1' } });
    const { client, sent } = clientWith(
      started,
      workRequest('IN_PROGRESS'),
      workRequest('FAILED'),
      Response.json({}),
      workRequest('CANCELED'),
    );
    const waiters = client.createWaiters(client, config);
    expect(client.getWaiters()).toBe(waiters);
    await expect(waiters.forCreateDisk({ createDiskDetails: {} })).resolves.toMatchObject({
      response: { hxrWorkRequestId: 'w/1' },
      workRequestResponse: { workRequest: { status: 'FAILED' } },
    });
    expect(sent[2]?.uri).toBe(`${base}/workRequests/w%2F1`);
    await expect(waiters.forCreateDisk({ createDiskDetails: {} })).rejects.toThrow('no work request');
    const calls = sent.length;
    await expect(client.createWaiters().forCreateDisk({ createDiskDetails: {} })).rejects.toThrow(
      'create the waiters',
    );
    expect(sent).toHaveLength(calls);
    await expect(waiters.forWorkRequest({ workRequestId: 'w' })).resolves.toMatchObject({
      workRequest: { status: 'CANCELED' },
    });
  });

  test('a state is awaited until it comes, the resource is gone or the time is up', async () => {
    const disk = (disk: object) => Response.json(disk);
    const gone = () => new Response(null, { status: 404 });
    const { client } = clientWith(
      disk({}),
      disk({ lifecycleState: 'READY' }),
      disk({ mood: 'CALM' }),
      gone(),
      gone(),
    );
    const waiters = client.createWaiters(undefined, config);
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY')).resolves.toMatchObject({
      disk: { lifecycleState: 'READY' },
    });
    await expect(waiters.forDiskonMood({ diskId: 'a' }, 'CALM')).resolves.toMatchObject({
      disk: { mood: 'CALM' },
    });
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY', 'GONE')).resolves.toBeUndefined();
    await expect(waiters.forDisk({ diskId: 'a' }, 'READY')).rejects.toMatchObject({ statusCode: 404 });
    await expect(waiters.forDisk({ diskId: 'a' })).rejects.toThrow('not reached after 3 attempts');
  });
});

test('the client around its operations: endpoint, region, log, routes', () => {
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
  client.getDisk({ diskId: 'a' });
  LOG.logger = undefined;
  const { endpoint } = client;
  client.endpoint = endpoint;
  expect(client.endpoint).toBe('https://own/v1/v1');
  expect(logger.info.mock.calls).toEqual([['DiskClient endpoint set to https://own/v1']]);
  expect(logger.debug.mock.calls).toEqual([['Calling operation DiskClient#getDisk.']]);

  expect(routesOf(DiskClient)[2]).toEqual({
    operation: 'getDisk',
    host: 'disks',
    method: 'GET',
    path: '/v1/disks/{diskId}',
    row: rows.getDisk,
  });
});

test('a client without an HTTP client signs by itself, and rests when nothing answers', async () => {
  const fetched = jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(Response.json({ id: 'a' }))
    .mockRejectedValue(lost());
  const provider = new SimpleAuthenticationDetailsProvider(
    async (request) => ({ ...request, headers: { ...request.headers, authorization: 'signed' } }),
    Region.IAD,
  );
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
  await expect(client.getDisk({ diskId: 'a' })).rejects.toThrow('the call was not made');
  expect(fetched).toHaveBeenCalledTimes(2);
  fetched.mockRestore();
});
