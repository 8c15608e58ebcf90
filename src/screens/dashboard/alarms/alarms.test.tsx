import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { signOnAs } from 'local-cloud/signOnAs';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { alarmsReducer, compartmentsListReducer, regionsReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import { alarmRows, useAlarms } from './alarms';

let cloud: Cloud;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  cloud = newCloud();
  await signOnAs(cloud, 'tom');
  addStoreSection('AlarmsReducer', alarmsReducer);
  addStoreSection('ActiveRegion', regionsReducer);
  addStoreSection('ActiveCompartment', compartmentsListReducer);
  store.dispatch({ type: 'ActiveRegion', payload: { activeRegion: { regionName: 'de-fra-1' } } });
  work('production');
});

const work = (name: string) =>
  store.dispatch({
    type: 'ActiveCompartment',
    payload: { activeCompartment: { id: `kyrid1.compartment.${name}`, name } },
  });

const request = 'GET /20180401/alarmsStatus';
const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
const show = () =>
  renderHook((props: { pulls: number }) => useAlarms(props.pulls), { wrapper, initialProps: { pulls: 0 } });
const shared = () => {
  const { alarms: list, failed } = store.getState().AlarmsReducer ?? {};
  return failed ? 'failed' : list?.map(({ displayName }) => displayName);
};

test('every page is read, and what fires comes first', async () => {
  const quiet = Array.from({ length: 12 }, (_, index) => alarm(`quiet ${index}`, { status: 'OK' }));
  const firing = [alarm('older', { minutesAgo: 60 }), alarm('newer', { minutesAgo: 5 })];
  alarms(cloud).splice(0, 99, ...[...quiet, ...firing].map((it) => ({ ...it, compartment: 'production' })));
  const { result } = show();
  await waitFor(() => expect(result.current?.alarms).toHaveLength(2));
  expect(shared()).toEqual(['newer', 'older']);
});

test('an answer for another compartment, or from before the newest question, changes nothing', async () => {
  alarms(cloud).push(alarm('of sandbox', { compartment: 'sandbox' }));
  const late = cloud.disturb(request, { hold: true, times: 1 });
  const { result, rerender, unmount } = show();
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  act(() => void work('sandbox'));
  await waitFor(() => expect(shared()).toEqual(['of sandbox']));
  late.lift();
  // A pull on the list: once it has its answer, the late one has long had its chance.
  rerender({ pulls: 1 });
  expect(result.current).toBeUndefined();
  await waitFor(() => expect(result.current?.alarms).toHaveLength(1));
  expect(shared()).toEqual(['of sandbox']);
  expect(cloud.seen(request)).toHaveLength(3);

  const afterwards = cloud.disturb(request, { hold: true });
  rerender({ pulls: 2 });
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(4));
  unmount();
  store.dispatch({ type: 'AlarmsReducer', payload: { alarms: [] } });
  afterwards.lift();
  // Long enough for an answer that the cloud has given.
  for (let turn = 0; turn < 50; turn++) await new Promise((resolve) => setImmediate(resolve));
  expect(shared()).toEqual([]);
});

test('a failed load is not “no alarms”', async () => {
  cloud.disturb(request, { status: 404, times: 1 });
  const { result, rerender } = show();
  await waitFor(() => expect(result.current).toBeDefined());
  expect(shared()).toBe('failed');
  expect(alarmRows(result.current)).toEqual([{ kind: 'failed', message: 'Access Denied' }]);
  rerender({ pulls: 1 });
  await waitFor(() => expect(shared()).toEqual(['web-green: memory above 95 %']));
});
