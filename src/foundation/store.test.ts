import { accountsAuthReducer, featureFlagsReducer, regionsReducer, type StoreAction } from './reducers';
import { addStoreSection, store } from './store';

it('keeps a separate state per section, and passes every action to all sections', () => {
  addStoreSection('Caller', accountsAuthReducer);
  addStoreSection('APIKeySession', accountsAuthReducer);
  store.dispatch({ type: 'Caller', payload: { caller: 'AddAccount' } });
  const { Caller, APIKeySession } = store.getState();
  expect(Caller).toMatchObject({ caller: 'AddAccount', errorMessage: expect.stringContaining('password') });
  expect(APIKeySession).toEqual(Caller);

  const before = store.getState();
  store.dispatch({ type: 'Nobody', payload: {} } as unknown as StoreAction);
  expect(store.getState()).toBe(before);
});

it('initializes a new section, and keeps the state of one that is registered again', () => {
  const region = { regionName: 'de-fra-1' };
  addStoreSection('RegionsSubscribed', regionsReducer);
  store.dispatch({ type: 'RegionsSubscribed', payload: { regions: [region], homeRegion: region } });
  addStoreSection('ActiveRegion', regionsReducer);
  expect(store.getState().ActiveRegion).toEqual({ regions: [] });

  const seen: unknown[] = [];
  const stop = store.subscribe(() => seen.push(store.getState().RegionsSubscribed));
  addStoreSection('RegionsSubscribed', (state, action) => regionsReducer(state, action));
  store.dispatch({ type: 'ActiveRegion', payload: { activeRegion: region } });
  stop();
  expect(seen).toEqual([{ regions: [region], homeRegion: region, activeRegion: region }]);
});

it('merges feature flags, and throws on a null document', () => {
  addStoreSection('FeatureFlags', featureFlagsReducer);
  const add = (featureFlags: object) =>
    store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags } });
  add({ enableZelt: 'true', enableNewUsage: true });
  add({ enableZelt: 'false' });
  expect(store.getState().FeatureFlags).toEqual({ enableZelt: 'false', enableNewUsage: true });
  expect(() => add(null as unknown as object)).toThrow('no feature flags');
});
