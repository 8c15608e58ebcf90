import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { AppState } from 'react-native';
import { sessionWrapper } from 'src/data/testSession';
import { FixedTimeDelayStrategy } from 'src/sdk/common';
import { resourceKinds } from '../kinds';
import { ResourceType } from '../records';
import { updateListed } from './rows';
import { useResourceList } from './useResourceList';

const LIST = 'GET /20160918/instances';

/** The instances of a tenancy that has this many, in pages of 40. */
async function openList(count: number) {
  jest.spyOn(FixedTimeDelayStrategy.prototype, 'delay').mockReturnValue(0);
  const cloud = newCloud();
  await signOnAs(cloud, 'tom');
  const inventory = resourcesOf(cloud, 'tom');
  inventory.clear('Compute');
  inventory.addMany('Compute', count);
  inventory.pageSize = 40;
  const rowCounts = new Set<number | undefined>();
  let cache = {} as QueryClient;
  const { result } = renderHook(
    () => {
      cache = useQueryClient();
      const list = useResourceList(resourceKinds.Compute, true);
      rowCounts.add(list.rows?.length);
      return list;
    },
    { wrapper: sessionWrapper() },
  );
  await waitFor(() => expect(result.current.rows).toHaveLength(40));
  const requestedPages = () => cloud.seen(LIST).map(({ url }) => url.searchParams.get('page') ?? '0');
  return { cloud, inventory, result, rowCounts, requestedPages, cache };
}

test.each([
  ['its next page is throttled', { status: 429 }, 'loadMore', ['80']],
  ['its page token has expired', { status: 400 }, 'loadMore', ['0', '40', '80']],
  // The next page of an old list must not pass for a successful reload.
  ['its reload has failed', { cut: true }, 'refetch', ['0', '40', '80']],
] as const)(
  'when %s, a list goes on with the right pages, and keeps its rows',
  async (_, fault, load, expected) => {
    const { cloud, result, rowCounts, requestedPages } = await openList(100);
    await act(() => result.current.loadMore());
    const outage = cloud.disturb(LIST, fault);
    await act(() => result.current[load]());
    expect(result.current.hasFailed).toBe(true);
    outage.lift();
    cloud.requests.length = 0;
    await act(() => result.current.loadMore());
    expect(requestedPages()).toEqual(expected);
    expect([...rowCounts]).toEqual([undefined, 40, 80, 100]);
  },
);

test('a list whose next page failed at its end goes on by itself when the user returns', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  const { cloud, result } = await openList(60);
  const outage = cloud.disturb(LIST, { cut: true });
  act(() => result.current.reachEnd());
  await waitFor(() => expect(result.current.hasFailed).toBe(true));
  outage.lift();
  act(() => {
    for (const [, listener] of listen.mock.calls) listener('active');
  });
  await waitFor(() => expect(result.current.rows).toHaveLength(60));
});

test('the failures of a reload show only to somebody who waits at the end of the list', async () => {
  const { cloud, result } = await openList(100);
  const outage = cloud.disturb(LIST, { cut: true });
  for (const _ of ['a poll', 'another']) {
    await act(() => result.current.refetch());
    expect([result.current.hasFailed, result.current.error]).toEqual([true, undefined]);
  }
  act(() => result.current.reachEnd());
  await waitFor(() => expect(result.current.error).toBeDefined());
  outage.lift();
  await act(() => result.current.refetch());
  await waitFor(() => expect(result.current.rows).toHaveLength(80));
});

test('a state that shows elsewhere during a reload of many pages is not replaced by the one from before', async () => {
  const { cloud, inventory, result, cache } = await openList(80);
  await act(() => result.current.loadMore());
  const states = () => result.current.rows?.map(({ status }) => status);
  const requestCount = cloud.seen(LIST).length;
  const slow = cloud.disturb(LIST, { hold: true });
  act(() => void result.current.refetch());
  await waitFor(() => expect(cloud.seen(LIST)).toHaveLength(requestCount + 1));
  slow.lift();
  const slower = cloud.disturb(LIST, { hold: true });
  await waitFor(() => expect(cloud.seen(LIST)).toHaveLength(requestCount + 2));

  const instance = inventory.get('Compute', 'row-01');
  inventory.setState(instance, 'STOPPED');
  const params = { id: instance.record.id, region: instance.region };
  await act(async () => updateListed(cache, ResourceType.Compute, params, { lifecycleState: 'STOPPED' }));
  expect(states()?.[0]).toBe('STOPPED');
  slower.lift();
  await waitFor(() => expect(result.current.isFetching).toBe(false));
  expect(states()?.[0]).toBe('STOPPED');
});

test('a list that grows while it is read goes on past a page without new rows', async () => {
  const { inventory, result } = await openList(90);
  inventory.addMany('Compute', 40, 'added');
  await act(() => result.current.loadMore());
  expect(result.current.rows?.at(-1)?.title).toBe('row-80');
});
