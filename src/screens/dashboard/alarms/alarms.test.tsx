import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { signOnAs } from 'local-cloud/signOnAs';
import { createSessionCache, prefetchCloudQuery } from 'src/data';
import { sessionWrapper } from 'src/data/testSession';
import { alarmsReducer, compartmentsListReducer, regionsReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import type { Alarm } from 'src/foundation/types';
import { MetricsClient } from 'src/telemetry';
import { alarmRows, alarmsQuery, useAlarms } from './alarms';
import { useAlarmDetails } from './useAlarmDetails';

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
const show = (homePageView = false, cache = createSessionCache()) =>
  renderHook(() => useAlarms(homePageView), { wrapper: sessionWrapper(cache) });
const names = (list?: Alarm[]) => list?.map(({ displayName }) => displayName);
const shared = () => names(store.getState().AlarmsReducer?.alarms);

test('every page is read, and what fires comes first', async () => {
  const quiet = Array.from({ length: 12 }, (_, index) => alarm(`quiet ${index}`, { status: 'OK' }));
  const firing = [alarm('older', { minutesAgo: 60 }), alarm('newer', { minutesAgo: 5 })];
  alarms(cloud).splice(0, 99, ...[...quiet, ...firing].map((it) => ({ ...it, compartment: 'production' })));
  const { result } = show();
  await waitFor(() => expect(result.current.alarms).toHaveLength(2));
  expect(shared()).toEqual(['newer', 'older']);
});

test('a late answer for the previous compartment never replaces the current one', async () => {
  alarms(cloud).push(alarm('of sandbox', { compartment: 'sandbox' }));
  const late = cloud.disturb(request, { hold: true, times: 1 });
  const measured = jest.spyOn(MetricsClient.getInstance(), 'measure');
  const answers = () => measured.mock.calls.filter(([name]) => name === 'API_ALARMS_LIST');
  const { result } = show();
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  act(() => void work('sandbox'));
  await waitFor(() => expect(names(result.current.alarms)).toEqual(['of sandbox']));

  late.lift();
  await waitFor(() => expect(answers()).toHaveLength(2));
  await act(() => new Promise((resolve) => setImmediate(resolve)));
  expect([names(result.current.alarms), shared()]).toEqual([['of sandbox'], ['of sandbox']]);

  act(() => void work('production'));
  expect(result.current.alarms).toBeUndefined();
});

test('a failed load is not “no alarms”, and a pull loads again', async () => {
  cloud.disturb(request, { status: 404, times: 1 });
  const { result } = show();
  await waitFor(() =>
    expect(alarmRows(result.current)).toEqual([{ kind: 'failed', message: 'Access Denied' }]),
  );
  await act(() => result.current.refresh());
  await waitFor(() => expect(shared()).toEqual(['web-green: memory above 95 %']));
});

test('the home page takes the prefetched alarms, and the tab loads them again', async () => {
  const cache = createSessionCache();
  const place = { region: 'de-fra-1', compartmentId: 'kyrid1.compartment.production' };
  prefetchCloudQuery(cache, alarmsQuery(place));
  await waitFor(() => expect(cache.isFetching()).toBe(0));
  expect(show(true, cache).result.current.alarms).toHaveLength(1);

  const tab = show(false, cache).result;
  expect(tab.current.alarms).toBeUndefined();
  await waitFor(() => expect(tab.current.alarms).toHaveLength(1));
  expect(cloud.seen(request)).toHaveLength(2);
});

test('an alarm that is answered as an empty record is a failed load', async () => {
  cloud.disturb('GET /20180401/alarms/{alarmId}', { body: '{}' });
  const { result } = renderHook(() => useAlarmDetails('a', 'de-fra-1', 0), { wrapper: sessionWrapper() });
  await waitFor(() => expect(result.current.error?.message).toMatch(/displayName/));
});
