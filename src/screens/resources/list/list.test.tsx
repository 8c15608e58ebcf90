import { act, renderHook, waitFor } from '@testing-library/react-native';
import { resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { sessionWrapper } from 'src/data/testSession';
import { resourceKinds } from '../kinds';
import { useResourceList } from './useResourceList';

type List = ReturnType<typeof useResourceList>;
const loadMore = (list: List) => list.loadMore();

test.each([
  ['its next page is throttled', { status: 429 }, loadMore, ['80']],
  ['its page token has expired', { status: 400 }, loadMore, ['0', '40', '80']],
  // The next page of an old list must not pass for a successful reload.
  ['its reload has failed', { cut: true }, (list: List) => list.refetch(), ['0', '40', '80']],
])('when %s, a list goes on with the right pages, and keeps its rows', async (_, fault, load, expected) => {
  const cloud = newCloud();
  await signOnAs(cloud, 'tom');
  const inventory = resourcesOf(cloud, 'tom');
  inventory.clear('Compute');
  inventory.addMany('Compute', 100);
  inventory.pageSize = 40;
  const rowCounts = new Set<number | undefined>();
  const { result } = renderHook(
    () => {
      const list = useResourceList(resourceKinds.Compute, true);
      rowCounts.add(list.rows?.length);
      return list;
    },
    { wrapper: sessionWrapper() },
  );
  await waitFor(() => expect(result.current.rows).toHaveLength(40));
  await act(() => result.current.loadMore());
  cloud.disturb('GET /20160918/instances', { ...fault, times: 1 });
  await act(() => load(result.current));
  expect(result.current.hasFailed).toBe(true);
  cloud.requests.length = 0;
  await act(() => result.current.loadMore());
  const pages = cloud.seen('GET /20160918/instances').map(({ url }) => url.searchParams.get('page') ?? '0');
  expect(pages).toEqual(expected);
  expect([...rowCounts]).toEqual([undefined, 40, 80, 100]);
});

test('a list that grows while it is read goes on past a page without new rows', async () => {
  const cloud = newCloud();
  await signOnAs(cloud, 'tom');
  const inventory = resourcesOf(cloud, 'tom');
  inventory.clear('Compute');
  inventory.addMany('Compute', 90);
  inventory.pageSize = 40;
  const { result } = renderHook(() => useResourceList(resourceKinds.Compute, true), {
    wrapper: sessionWrapper(),
  });
  await waitFor(() => expect(result.current.rows).toHaveLength(40));
  inventory.addMany('Compute', 40, 'added');
  await act(() => result.current.loadMore());
  expect(result.current.rows?.at(-1)?.title).toBe('row-80');
});
