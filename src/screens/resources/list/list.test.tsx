import { act, renderHook, waitFor } from '@testing-library/react-native';
import { resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { sessionWrapper } from 'src/data/testSession';
import { resourceKinds } from '../kinds';
import { useResourceList } from './useResourceList';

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
