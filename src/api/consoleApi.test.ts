/*
 * Tests the generated API clients without a network. Both clients get a `send` function that
 * records each request and answers with whatever `respond` returns at that moment, and an error
 * handler that collects failures. Tests set `respond`, call operations and then compare the
 * recorded requests or failures. These variables are shared by the whole file, so they are reset
 * before each test.
 */
import { CommercialApi, CommercialApiRequestCreator } from './commercial';
import type { BaseAPIConfig } from './consoleApi';
import { ConsoleVUMAApi, ConsoleVUMAApiFactory, ConsoleVUMAApiFp } from './identityConsole';

const base = 'https://any.kyr.example/v1';
let respond: () => Response | Promise<Response>;
const sent: Request[] = [];
/**
 * Async, so that a `respond` that throws or rejects looks like a failed fetch.
 */
const send = async (request: Request) => {
  sent.push(request);
  return respond();
};
const failures: unknown[] = [];
const config = () => ({ errorHandler: (failure: unknown) => failures.push(failure) });
const identity = new ConsoleVUMAApi(send, base, config());
const commercial = new CommercialApi(send, base, config());

beforeEach(() => {
  respond = () => Response.json([]);
  // Empties the arrays in place, because the clients created above hold on to these same ones.
  sent.length = 0;
  failures.length = 0;
});

/**
 * Puts a request on one line: method, path without the base, content type, body. A missing content
 * type prints as null.
 */
const text = async (request: Request) =>
  `${request.method} ${request.url.replace(base, '')} ${request.headers.get('content-type')} ${await request.text()}`;

test("builds each operation's request from its row", async () => {
  await identity.vUMAInstanceInfo({});
  // Zero is a value and must be sent.
  await identity.listUsers({ userName: 'a b', limit: 0, hxrRequestId: '' });
  // An empty ID passes the check for required parameters, which only rejects missing ones. The
  // slash and the question mark in the group's ID must be encoded.
  await identity.addUserToGroup({ groupId: 'a/b?', userId: '' });
  await identity.createGroup({ createGroupDetails: { name: 'x' }, contentType: 'application/scim+json' });
  // The arguments are out of order on purpose: the URL follows the row, not the caller.
  await commercial.listPurchaseEntitlements({ sortOrder: 'ASC', limit: 2, compartmentId: 't', id: '' });
  await commercial.listAttachments({ compartmentId: 't', purchaseEntitlementIds: ['a', 'b'] });
  await commercial.createOrder({ hxrRetryToken: 'again', hxrRequestId: 'mine' });
  await commercial.updateProfileProperty({
    profilePropertyId: 'p',
    ifMatch: 'e',
    updateProfilePropertyDetails: [1],
  });
  expect(await Promise.all(sent.map(text))).toEqual([
    'GET /vuma/instanceinfo null ',
    'GET /users?limit=0&userName=a+b null ',
    'POST /groups/a%2Fb%3F/members/ application/json ',
    'POST /groups/ application/scim+json {"name":"x"}',
    'GET /purchaseEntitlements?id=&compartmentId=t&limit=2&sortOrder=ASC null ',
    'GET /attachments?purchaseEntitlementIds=a%2Cb&compartmentId=t null ',
    'POST /orders application/json ',
    'PUT /profileProperties/p application/json [1]',
  ]);
  // One list per header, with an entry for each request.
  const headers = ['hxr-retry-token', 'hxr-request-id', 'if-match'].map((name) =>
    sent.map((r) => r.headers.get(name)),
  );
  // listUsers was given an empty request ID. Had it been sent, '' would appear in the second list,
  // since only null is filtered out.
  expect(headers.map((values) => values.filter((value) => value !== null))).toEqual([
    ['again'],
    ['mine'],
    ['e'],
  ]);
});

// The `as never` casts get the incomplete arguments past the compiler, which would reject them.
test.each([
  [
    'name when calling getAttachmentDocument',
    () => commercial.getAttachmentDocument({ attachmentId: 'a' } as never),
  ],
  ['orderItemOperationType when calling listOrders', () => commercial.listOrders({} as never)],
  [
    'dataCenterId when calling listPurchaseEntitlementEnabledServiceSummaries',
    () => commercial.listPurchaseEntitlementEnabledServiceSummaries({} as never),
  ],
  [
    'modifyGroupUsersDetails when calling modifyGroupMembers',
    () => identity.modifyGroupMembers({ id: 'g', modifyGroupMembersDetails: {} } as never),
  ],
])('a call without %s sends nothing', (missing, call) => {
  // The call throws at once instead of returning a rejected promise, so there is nothing to await.
  expect(call).toThrow(`Missing required parameter ${missing}`);
  expect([sent, failures]).toEqual([[], []]);
});

test('a path value cannot traverse the path', () => {
  // Encoding leaves '..' unchanged, and a URL parser would resolve it to the parent path, so it
  // has to be refused.
  expect(() => identity.deleteUser({ id: '..' })).toThrow();
  expect(CommercialApiRequestCreator.getProfile(base, { profileId: '../x' }).url).toBe(
    `${base}/profiles/..%2Fx`,
  );
});

test('a failure is passed to the error handler and rethrown unchanged', async () => {
  const notFound = new Response('', { status: 404 });
  // An HTTP error, a failed connection and a successful answer whose empty body isn't JSON.
  const causes: [() => Response | Promise<Response>, unknown][] = [
    [() => notFound, notFound],
    [() => Promise.reject('offline'), 'offline'],
    [() => new Response(''), expect.objectContaining({ name: 'SyntaxError' })],
  ];
  for (const [cause, failure] of causes) {
    respond = cause;
    await expect(identity.getMe({})).rejects.toEqual(failure);
    // `pop` also removes the failure, so that the next round can't pass on an old one.
    expect(failures.pop()).toEqual(failure);
  }
  // A 204 has no body to parse; the operation returns the response itself.
  respond = () => new Response(null, { status: 204 });
  expect((await identity.deleteUser({ id: 'u' })).status).toBe(204);
});

test("interceptors run in order and receive the operation's name", async () => {
  const steps: string[] = [];
  const customConfig: BaseAPIConfig = {
    requestInterceptors: [
      (request, name) => {
        steps.push(`${name} out`);
        return request;
      },
    ],
    responseInterceptors: [
      (request, response, name) => {
        steps.push(`${name} ${request.method} in`);
        return response;
      },
    ],
    errorHandler: () => {},
  };
  await new ConsoleVUMAApi(send, base, customConfig).accessToken({});
  await ConsoleVUMAApiFactory(send, base, customConfig).accessToken({});
  await ConsoleVUMAApiFp.accessToken({})(send, base, customConfig);
  // The class, the factory and the functional form each add the same pair of steps.
  expect(steps).toEqual(Array(3).fill(['accessToken out', 'accessToken GET in']).flat());
});

test('a client is created from a base path or a region', () => {
  expect(new CommercialApi(send, 'eu', 'kyr.example').basePath).toBe('https://commercial.eu.kyr.example');
  expect(new CommercialApi(send, base, {}).basePath).toBe(base);
  // Nothing after `send`, an unknown setting, or a configuration that isn't an object, for both
  // ways to create a client. The empty configuration above is valid.
  const wrong: unknown[][] = [
    [send],
    [send, base, { other: 1 }],
    [send, 'eu', 'kyr.example', { other: 1 }],
    [send, base, 1],
    [send, base, null],
    [send, 'eu', 'kyr.example', 1],
  ];
  for (const args of wrong) {
    expect(() => new CommercialApi(...(args as [typeof send, string]))).toThrow('Invalid parameters');
  }
});
