import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { PelmAuthenticator } from 'src/auth';
import { sessionWrapper } from 'src/data/testSession';
import { compartmentsListReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import { getUserInfo, storeUserInfo } from 'src/foundation/userInfo';
import { logAllTelemetry } from 'src/telemetry';
import { CompartmentPicker } from './CompartmentPicker';
import { DropdownPicker } from './DropdownPicker';

jest.mock('src/telemetry', () => ({ ...jest.requireActual('src/telemetry'), logAllTelemetry: jest.fn() }));
beforeEach(() => jest.mocked(logAllTelemetry).mockClear());
const pageViews = () => jest.mocked(logAllTelemetry).mock.calls.map(([name]) => name);

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

const shownCompartments = () => screen.getAllByTestId('activeCompartment').map((card) => card.props.children);

test('the compartment picker shows the tenancy until a compartment is chosen, which then applies to every screen', async () => {
  jest
    .spyOn(PelmAuthenticator.getInstance(), 'getIdentityToken')
    .mockReturnValue({ tenant: 'kyrid1.tenancy..a', tenant_name: 'northwind', sub: 'jane' });
  await storeUserInfo('jane', { activeRegion: { regionName: 'de-fra-1' } });
  addStoreSection('CompartmentList', compartmentsListReducer);
  addStoreSection('ActiveCompartment', compartmentsListReducer);
  render(
    <>
      <CompartmentPicker />
      <CompartmentPicker />
    </>,
    { wrapper: sessionWrapper() },
  );
  await waitFor(() => expect(shownCompartments()).toEqual(['northwind', 'northwind']));

  // The compartment list loads after the picker has mounted, and even after a first use of it.
  const openFirst = () =>
    fireEvent.press(screen.getAllByRole('button', { name: 'CompartmentDropDown' })[0] as never);
  openFirst();
  press('Done');
  expect(store.getState().ActiveCompartment?.activeCompartment).toBeUndefined();
  const databases = { id: 'databases', name: 'databases', children: [] };
  act(() => {
    store.dispatch({
      type: 'CompartmentList',
      payload: {
        compartmentItems: [
          { id: 'kyrid1.tenancy..a', name: 'northwind' },
          { id: 'production', name: 'production', children: [databases] },
        ],
      },
    });
  });
  openFirst();
  expect(screen.queryByText(/databases/)).toBeNull();
  press('production');
  screen.getByText('-  production');
  press('databases');
  expect(shownCompartments()).toEqual(['databases', 'northwind']);
  press('Done');

  expect(shownCompartments()).toEqual(['databases', 'databases']);
  expect(pageViews()).toEqual(Array(2).fill('PAGE_VISIT_COMPARTMENT_PICKER'));
  expect(store.getState().ActiveCompartment?.activeCompartment).toEqual(databases);
  await waitFor(async () =>
    expect(await getUserInfo('jane')).toEqual({
      activeCompartment: { id: 'databases', name: 'databases' },
      activeRegion: { regionName: 'de-fra-1' },
    }),
  );
});

test('the drop-down list closes on a choice and reports it once, even after a double tap', () => {
  const updates: unknown[] = [];
  render(
    <DropdownPicker
      headerText="Resource"
      list={[
        { name: 'Compute', value: 'compute' },
        { name: 'DNS', value: 'dns' },
      ]}
      defaultValue={{ name: 'Compute', value: 'compute' }}
      updateFunction={(entry) => updates.push([entry.value, screen.queryAllByText('DNS').length])}
    />,
  );
  press('ResourceDropDown');
  const dns = screen.getByRole('menuitem', { name: 'DNS' });
  fireEvent.press(dns);
  fireEvent.press(dns);
  expect(screen.queryByRole('menuitem')).toBeNull();
  screen.getByText('DNS');
  expect(updates).toEqual([['dns', 1]]);
  expect(pageViews()).toEqual([]);

  press('ResourceDropDown');
  press('Cancel');
  expect(updates).toHaveLength(1);
  expect(pageViews()).toEqual(['PAGE_VISIT_COMPARTMENT_PICKER']);
});
