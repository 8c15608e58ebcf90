import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { directFetch } from 'local-cloud/directFetch';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { Provider } from 'react-redux';
import { PelmAuthenticator, SDKHttpClient } from 'src/auth';
import { BrowserSession } from 'src/auth/browserSession';
import { type AppNavigation, NavigatorsProvider } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { deleteData, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import { device } from 'src/platform/device';
import { WebPage } from 'src/platform/WebPage';
import { NotSentError } from 'src/sdk/common';
import { UserInfoBasedLoggerClient } from 'src/telemetry';
import { LaunchPageScreen } from './LaunchPageScreen';
import { isLogoutComplete, nextPage, showsUserLogout } from './logout';
import { nextRouteToSignIn } from './nextRoute';
import { SignOutScreen, UnpairScreen } from './SessionEnd';
import { beginSession, isSignOnRedirect, signOnPrefill } from './signOn';

test.each([
  [{}, { route: 'EulaPage' }],
  [{ EulaAccepted: false }, { route: 'EulaPage' }],
  [{ EulaAccepted: true, LastTenantName: 'harbour' }, { route: 'Signin' }],
  [
    { EulaAccepted: true, LastTenantName: 'harbour', LastIssuerRegion: 'FRA' },
    { route: 'Signout', params: { tenantName: '"harbour"', issuerRegion: '"FRA"' }, caller: 'AddAccount' },
  ],
])('with %j stored, the Sign In button leads to %j', async (stored, route) => {
  for (const key of ['EulaAccepted', 'LastTenantName', 'LastIssuerRegion']) await deleteData(key);
  for (const [key, value] of Object.entries(stored)) await storeData(key, value);
  expect(await nextRouteToSignIn()).toMatchObject(route);
});

test.each([
  ['https://console.kyr.example/', true],
  // The console has forwarded to it.
  ['https://console.de-fra-1.kyr.example/?region=de-fra-1', true],
  ['http://console.kyr.example/', false],
])('tokens from %s are accepted: %s', (url, accepted) => {
  expect(isSignOnRedirect(`${url}#id_token=a&security_token=b`)).toBe(accepted);
});

test.each([
  ['idp/jane', ['summit', 'idp', 'jane', 'Default']],
  ['jane', ['summit', undefined, 'jane', 'Default']],
  [undefined, ['summit', undefined, '-', 'Default']],
])('the sign-on page is prefilled for %s', (name, known) => {
  expect(signOnPrefill({ name, tenant_name: 'summit', domain_name: 'Default' })).toEqual(known);
});

const domain = 'https://meadow.identity-domains.kyr.example';

test.each([
  ['https://console.kyr.example/', domain, true],
  ['https://console.de-fra-1.kyr.example/', undefined, true],
  ['https://console.de-fra-1.kyr.example/?region=de-fra-1', undefined, true],
  ['https://login.de-fra-1.kyr.example/v1/logout?to=https%3A%2F%2Fconsole.kyr.example%2F', domain, false],
  ['https://www.kyr.example/en/', undefined, true],
  [`${domain}/ui/v1/signedout`, domain, true],
  [`${domain}/ui/v1/signedout`, '', false],
])('a logout at %s, with the domain %s, is complete: %s', (url, stored, complete) => {
  expect(isLogoutComplete(url, stored)).toBe(complete);
});

test.each([
  ['', true, false],
  ['https://summit.identity-domains.kyr.example/oauth2/v1/userlogout', false, true],
  [`${domain}/oauth2/v1/userlogout?domain=Default`, false, false],
  [`${domain}/oauth2/v1/userlogout?domain=Default`, true, true],
])('the logout page "%s" (device key: %s) is shown: %s', (url, unpairs, shows) => {
  expect(showsUserLogout(url, unpairs)).toBe(shows);
});

test.each([
  [{ multiAccount: true, switchToRootNav: true }, true, 'session'],
  [{ multiAccount: true }, true, 'Signin'],
  [{ tenantName: '"harbour"' }, true, 'Signin'],
  [{}, true, 'Accounts'],
  [{}, false, 'LaunchPage'],
])('a logout with %j (several accounts: %s) is followed by %s', (params, several, page) => {
  expect(nextPage(params, several)).toBe(page);
});

test.each([
  ['a sign-out', SignOutScreen, {}, 1],
  ['a sign-out with a device key', UnpairScreen, {}, 1],
  ['"Add account" in a key session', UnpairScreen, { multiAccount: true }, 1],
  [
    'a switch, which has set the new user already',
    UnpairScreen,
    { multiAccount: true, switchToRootNav: true },
    0,
  ],
])('%s ends the extra logging for the next user', async (_, Screen, params, times) => {
  globalThis.fetch = directFetch(newCloud());
  // Without a known browser session there is no logout page to wait for.
  await deleteData('LastTenantName');
  const clear = jest.spyOn(UserInfoBasedLoggerClient.getInstance(), 'clearUserInfo');
  const next = () => <Text>next</Text>;
  render(
    <NavigatorsProvider value={{ LaunchNavigator: next, RootNavigator: next }}>
      <Screen navigation={{} as AppNavigation} route={{ params }} />
    </NavigatorsProvider>,
  );
  await screen.findByText('next');
  expect(clear).toHaveBeenCalledTimes(times);
  clear.mockRestore();
});

test('a sign-on ends the extra logging for a user whose key was revoked', async () => {
  await signOnAs(newCloud(), 'tom');
  const clear = jest.spyOn(UserInfoBasedLoggerClient.getInstance(), 'clearUserInfo');
  await beginSession(BrowserSession.current);
  expect(clear).toHaveBeenCalled();
  clear.mockRestore();
});

test.each([
  ['a sign-out', SignOutScreen, {}],
  ['a sign-out with a device key', UnpairScreen, {}],
  ['"Add account"', SignOutScreen, { multiAccount: true }],
  ['a switch to an account with a key', SignOutScreen, { multiAccount: true, switchToRootNav: true }],
])("the browser sign-on's token does not survive %s", async (_, Screen, params) => {
  await signOnAs(newCloud(), 'tom');
  const next = () => <Text>next</Text>;
  render(
    <NavigatorsProvider value={{ LaunchNavigator: next, RootNavigator: next }}>
      <Screen navigation={{} as AppNavigation} route={{ params }} />
    </NavigatorsProvider>,
  );
  const logoutPage = await waitFor(() => screen.UNSAFE_getByType(WebPage));
  expect(PelmAuthenticator.getInstance().getRawSecurityToken()).toBeDefined();
  await act(async () => logoutPage.props.onNavigate('https://console.kyr.example/'));
  await screen.findByText('next');
  expect(PelmAuthenticator.getInstance().getRawSecurityToken()).toBeUndefined();
  const send = SDKHttpClient.getInstance().getFetchApi();
  await expect(send('https://telemetry.kyr.example/v1/metrics')).rejects.toThrow(NotSentError);
});

test('a compromised device shows a warning, then the usual launch page', async () => {
  jest.useFakeTimers();
  globalThis.fetch = directFetch(newCloud());
  jest.spyOn(device, 'isCompromised').mockResolvedValue(true);
  render(
    <Provider store={store}>
      <NavigatorsProvider value={{ LaunchNavigator: () => null, RootNavigator: () => null }}>
        <LaunchPageScreen navigation={{} as AppNavigation} />
      </NavigatorsProvider>
    </Provider>,
  );
  await screen.findByText('This device may not be secure');
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Continue anyway' })));
  await waitFor(() => expect(screen.queryByText('This device may not be secure')).toBeNull());
  screen.getByRole('button', { name: 'Sign In' });
  await act(() => jest.runAllTimersAsync());
});
