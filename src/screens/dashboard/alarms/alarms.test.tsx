import { NavigationContext } from '@react-navigation/native';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { signOnAs } from 'local-cloud/signOnAs';
import type { AppNavigation } from 'src/components/navigators';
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
  selectCompartment('production');
});

const selectCompartment = (name: string) =>
  store.dispatch({
    type: 'ActiveCompartment',
    payload: { activeCompartment: { id: `kyrid1.compartment.${name}`, name } },
  });

const request = 'GET /20180401/alarmsStatus';
const navigation = { isFocused: () => true, addListener: () => () => {} } as unknown as AppNavigation;

function renderAlarms(homePageView = false, cache = createSessionCache()) {
  const Session = sessionWrapper(cache);
  return renderHook(() => useAlarms(homePageView), {
    wrapper: ({ children }) => (
      <Session>
        <NavigationContext value={navigation}>{children}</NavigationContext>
      </Session>
    ),
  });
}
const names = (list?: Alarm[]) => list?.map(({ displayName }) => displayName);
const alarmsInStore = () => names(store.getState().AlarmsReducer?.alarms);

test('reads every page, also a throttled one, and keeps the alarms that still fire, newest first', async () => {
  const notFiring = Array.from({ length: 8 }, (_, index) => alarm(`ok ${index}`, { status: 'OK' }));
  const older = alarm('older', { minutesAgo: 60 });
  // The list shifts while it is read, so the second page names alarms of the first one again.
  const firstPage = [older, alarm('resolved'), ...notFiring];
  const secondPage = [older, alarm('resolved', { status: 'OK' }), alarm('newer', { minutesAgo: 5 })];
  alarms(cloud).splice(
    0,
    99,
    ...[...firstPage, ...secondPage].map((it) => ({ ...it, compartment: 'production' })),
  );
  const first = cloud.disturb(request, { hold: true, times: 1 });
  const { result } = renderAlarms();
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  cloud.disturb(request, { status: 429, times: 1 });
  first.lift();
  await waitFor(() => expect(result.current.alarms).toBeDefined(), { timeout: 9000 });
  expect(alarmsInStore()).toEqual(['newer', 'older']);
});

test('a load that a refresh has replaced asks for no further page, and is not reported as failed', async () => {
  alarms(cloud).push(
    ...Array.from({ length: 20 }, (_, index) => alarm(`${index}`, { compartment: 'production' })),
  );
  const reported = jest.spyOn(MetricsClient.getInstance(), 'emitError');
  const replaced = cloud.disturb(request, { hold: true, times: 1 });
  const { result } = renderAlarms();
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  await act(() => result.current.refetchForUser());
  expect(cloud.seen(request)).toHaveLength(4);

  replaced.lift();
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(cloud.seen(request)).toHaveLength(4);
  expect(reported).not.toHaveBeenCalled();
});

test('a late response for the previous compartment never replaces the current one', async () => {
  alarms(cloud).push(alarm('of sandbox', { compartment: 'sandbox' }));
  const late = cloud.disturb(request, { hold: true, times: 1 });
  const measured = jest.spyOn(MetricsClient.getInstance(), 'measure');
  const responses = () => measured.mock.calls.filter(([name]) => name === 'API_ALARMS_LIST');
  const { result } = renderAlarms();
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  act(() => void selectCompartment('sandbox'));
  await waitFor(() => expect(names(result.current.alarms)).toEqual(['of sandbox']));

  late.lift();
  await waitFor(() => expect(responses()).toHaveLength(2));
  await act(() => new Promise((resolve) => setImmediate(resolve)));
  expect([names(result.current.alarms), alarmsInStore()]).toEqual([['of sandbox'], ['of sandbox']]);

  act(() => void selectCompartment('production'));
  expect(result.current.alarms).toBeUndefined();
});

test('a failed load is not “no alarms”, and a refresh loads again', async () => {
  cloud.disturb(request, { status: 404, times: 1 });
  const { result } = renderAlarms();
  await waitFor(() =>
    expect(alarmRows(result.current)).toEqual([{ kind: 'failed', message: 'Access Denied', isDenied: true }]),
  );
  await act(() => result.current.refetchForUser());
  await waitFor(() => expect(alarmsInStore()).toEqual(['web-green: memory above 95 %']));
});

test('the home screen reuses the prefetched alarms, and the tab loads them again', async () => {
  const cache = createSessionCache();
  const scope = { region: 'de-fra-1', compartmentId: 'kyrid1.compartment.production' };
  prefetchCloudQuery(cache, alarmsQuery(scope));
  await waitFor(() => expect(cache.isFetching()).toBe(0));
  expect(renderAlarms(true, cache).result.current.alarms).toHaveLength(1);

  const tab = renderAlarms(false, cache).result;
  expect(tab.current.alarms).toBeUndefined();
  await waitFor(() => expect(tab.current.alarms).toHaveLength(1));
  expect(cloud.seen(request)).toHaveLength(2);
});

test('an alarm whose history has no entries is shown without one', async () => {
  cloud.disturb('GET /20180401/alarms/{alarmId}', { body: { displayName: 'a', severity: 'INFO' } });
  cloud.disturb('GET /20180401/alarms/{alarmId}/history', { body: {} });
  const { result } = renderHook(() => useAlarmDetails('a', 'de-fra-1', 0), { wrapper: sessionWrapper() });
  await waitFor(() => expect(result.current.data?.history).toEqual([]));
});

test('an empty getAlarm response fails the load', async () => {
  cloud.disturb('GET /20180401/alarms/{alarmId}', { body: '{}' });
  const { result } = renderHook(() => useAlarmDetails('a', 'de-fra-1', 0), { wrapper: sessionWrapper() });
  await waitFor(() => expect(result.current.error?.message).toMatch(/displayName/), { timeout: 10_000 });
});
