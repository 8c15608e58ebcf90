import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { SDKAuthProvider } from 'src/auth';
import { retryRequestUpdate } from 'src/foundation/appUtils';
import { kyrSdkIndex } from 'src/sdk';
import { MetricsClient } from 'src/telemetry';
import { callCloud, createSessionCache, isKeyGone, requireRecord, useCloudPages, useCloudQuery } from '.';
import { sessionWrapper } from './testSession';

let cloud: Cloud;
beforeEach(async () => {
  SDKAuthProvider.setKeySession(false);
  cloud = newCloud();
  await signOnAs(cloud, 'tom');
});

test('a 401 after a browser sign-on is reported, and does not end the session', async () => {
  const sendMetric = jest.spyOn(MetricsClient.getInstance(), 'sendMetric');
  const cache = createSessionCache();
  cloud.disturb('GET /20160918/volumes/v', { status: 401 });
  const call = callCloud(cache, {
    client: kyrSdkIndex.core.BlockstorageClient,
    metrics: { timing: 'API_VOLUME', error: 'ERROR_VOLUME' },
    load: (client) => client.getVolume({ volumeId: 'v' }),
  });
  await expect(call).rejects.toMatchObject({ statusCode: 401, isKeyGone: false });
  expect(isKeyGone(cache)).toBe(false);
  expect(sendMetric.mock.calls).toEqual([['4XX_ERROR_VOLUME', 1]]);
});

test.each([
  ['the network fails', { cut: true }, { isTransient: true, isAnswered: false }],
  ['the service is broken', { status: 503 }, { isTransient: true, isAnswered: true }],
  ['the response is malformed', { body: 'null' }, { isTransient: true, isAnswered: true }],
  ['the service refuses', { status: 403 }, { isTransient: false, isAnswered: true }],
  ['the home region is unknown', {}, { isTransient: false, isAnswered: false }, ''],
])('when %s, the error tells', async (_, fault, expected, region = 'de-fra-1') => {
  cloud.disturb('GET /20160918/volumes/v', fault);
  const call = callCloud(createSessionCache(), {
    region,
    client: kyrSdkIndex.core.BlockstorageClient,
    async load(client) {
      const request = { volumeId: 'v', retryConfiguration: retryRequestUpdate() };
      return requireRecord((await client.getVolume(request)).volume);
    },
  });
  await expect(call).rejects.toMatchObject(expected);
});

test('a client that a load creates after a switch of accounts sends nothing', async () => {
  const call = callCloud(createSessionCache(), {
    async load(_, { createClient, region }) {
      await signOnAs(cloud, 'amira');
      return createClient(kyrSdkIndex.core.BlockstorageClient, region).client.getVolume({ volumeId: 'v' });
    },
  });
  await expect(call).rejects.toThrow('The user has left the session.');
  expect(cloud.seen('GET /20160918/volumes/v')).toEqual([]);
});

test('a query that is switched off stays off when it is asked to load again', async () => {
  const load = jest.fn();
  const { result } = renderHook(() => useCloudQuery({ key: ['off'], enabled: false, load }), {
    wrapper: sessionWrapper(),
  });
  await act(() => result.current.refetch());
  expect(load).not.toHaveBeenCalled();
});

test('a change of region drops the data and loads again', async () => {
  const { result, rerender } = renderHook(
    (region: string) => useCloudQuery({ key: ['region'], region, load: async (_, call) => call.region }),
    { wrapper: sessionWrapper(), initialProps: 'de-fra-1' },
  );
  await waitFor(() => expect(result.current.data).toBe('de-fra-1'));
  rerender('us-iad-1');
  expect(result.current.data).toBeUndefined();
  await waitFor(() => expect(result.current.data).toBe('us-iad-1'));
});

test('a load that started before `setData` does not replace its data', async () => {
  let respond: ((state: string) => void) | undefined;
  const load = () => new Promise<string>((resolve) => (respond = resolve));
  const { result } = renderHook(() => useCloudQuery({ key: ['state'], load }), { wrapper: sessionWrapper() });
  await waitFor(() => expect(respond).toBeDefined());
  await act(async () => {
    result.current.setData('STOPPING');
    respond?.('RUNNING');
    await new Promise((resolve) => setImmediate(resolve));
  });
  expect(result.current.data).toBe('STOPPING');
});

test.each([
  ['useCloudQuery', useCloudQuery],
  ['useCloudPages', useCloudPages],
])('%s: a refetch replaces a first load that stalls', async (_, useLoad) => {
  const load = jest
    .fn()
    .mockReturnValueOnce(new Promise(() => {}))
    .mockResolvedValue({ items: [] });
  const { result } = renderHook(() => useLoad({ key: ['stalls'], load }), { wrapper: sessionWrapper() });
  await waitFor(() => expect(load).toHaveBeenCalled());
  act(() => void result.current.refetch());
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  expect(load).toHaveBeenCalledTimes(2);
});

test.each([
  ['refetch', ['1', '2', '3', '1', '2', '3']],
  ['unmount', ['1', '2', '3']],
] as const)('a page that is cancelled by %s leaves the requests %j', async (cause, expected) => {
  const asked: string[] = [];
  const load = async (_: unknown, { page = '1' }: { page?: string }) => {
    if (asked.push(page) === 3) await new Promise(() => {});
    return { items: [page], hxrNextPage: `${Number(page) + 1}` };
  };
  const { result, unmount } = renderHook(() => useCloudPages({ key: ['pages'], load }), {
    wrapper: sessionWrapper(),
  });
  await waitFor(() => expect(result.current.hasMore).toBe(true));
  await act(() => result.current.loadMore());
  const more = result.current.loadMore();
  await waitFor(() => expect(result.current.isLoadingMore && asked.length === 3).toBe(true));
  act(() => void { ...result.current, unmount }[cause]());
  await act(() => more);
  expect(asked).toEqual(expected);
});
