import { keyValueStore } from 'src/platform/keyValueStore';
import { deleteData, getData, getKeys, storeData, storeDataMapToAsync } from './storage';

it('stores values as JSON and returns the unparsed JSON', async () => {
  await storeData('flag', true);
  await storeData('Timezone', 'Local');
  await keyValueStore.setItem('empty', '');
  expect(await getData('flag')).toBe('true');
  expect(await getData('Timezone')).toBe('"Local"');
  expect(await getData('empty')).toBeUndefined();
  await deleteData('flag');
  expect(await getData('flag')).toBeUndefined();
});

it.each([true, false])(
  'keeps the stored value when a map entry is undefined (awaitEach: %s)',
  async (awaitEach) => {
    await storeData('DomainStripeUrl', 'https://old');
    await storeDataMapToAsync(
      new Map<string, unknown>([
        ['LastTenantName', 'northwind'],
        ['DomainStripeUrl', undefined],
      ]),
      awaitEach,
    );
    expect(await getData('LastTenantName')).toBe('"northwind"');
    expect(await getData('DomainStripeUrl')).toBe('"https://old"');
  },
);

it('logs storage errors instead of throwing', async () => {
  const consoleError = jest.spyOn(console, 'error').mockImplementation(() => {});
  for (const access of ['getItem', 'setItem', 'removeItem', 'getAllKeys'] as const) {
    jest.spyOn(keyValueStore, access).mockRejectedValueOnce(new Error('disk full'));
  }
  await storeData('key', 1);
  expect(await getData('key')).toBeUndefined();
  await deleteData('key');
  expect(await getKeys()).toEqual([]);
  expect(consoleError.mock.calls.map(([text]) => text)).toEqual([
    'Error while saving data in local storage: disk full',
    'Error while retrieving data from local storage: disk full',
    'Error while deleting data from local storage: disk full',
    'Error while fetching all keys from local storage: disk full',
  ]);
});
