/*
 * Checks which reason and which button `ErrorLoading` shows for combinations of device key,
 * security token, denied permission and `backEnabled`. Each row fakes both session checks, renders
 * the component with a stub navigator, presses the expected button and looks at the navigation
 * that follows. A last test covers rendering without a navigator.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PelmAuthenticator, SDKAuthProvider } from 'src/auth';
import { ErrorLoading } from './ErrorLoading';
import type { AppNavigation } from './navigators';

const failed = 'Error loading alarms list.';
const back = 'Go Back';
const signIn = 'Sign-in';

// Either a key or a token counts as signed in. A denied permission changes the reason but not the
// button, and `backEnabled: false` forces the sign-in button even with a live session.
test.each([
  { key: false, token: true, message: failed, reason: /could not fetch the data/, button: back },
  { key: true, token: false, message: failed, reason: /could not fetch the data/, button: back },
  { key: false, token: false, message: failed, reason: /session has expired/, button: signIn },
  {
    key: false,
    token: false,
    message: 'Access Denied',
    isDenied: true,
    reason: /don't have permission/,
    button: signIn,
  },
  {
    key: true,
    token: true,
    message: failed,
    reason: /could not fetch the data/,
    button: signIn,
    backEnabled: false,
  },
])('explains "$message" (device key $key, token $token) and offers $button', (given) => {
  jest.spyOn(SDKAuthProvider, 'getKeySession').mockReturnValue(given.key);
  jest.spyOn(PelmAuthenticator.getInstance(), 'isSecurityTokenAlive').mockReturnValue(given.token);
  const navigator = { goBack: jest.fn(), reset: jest.fn() };
  render(
    <ErrorLoading
      message={given.message}
      isDenied={given.isDenied}
      navigator={navigator as unknown as AppNavigation}
      backEnabled={given.backEnabled}
    />,
  );
  // `getByText` throws when nothing matches, so these two lines are assertions in themselves.
  screen.getByText(given.message);
  screen.getByText(given.reason);
  fireEvent.press(screen.getByRole('button', { name: given.button }));
  expect(navigator.goBack).toHaveBeenCalledTimes(given.button === back ? 1 : 0);
  // No screen of the old session may stay on the stack.
  if (given.button === signIn)
    expect(navigator.reset).toHaveBeenCalledWith({ index: 0, routes: [{ name: 'Signout' }] });
});

test('without a navigator, as after a crash, shows the message alone', () => {
  render(<ErrorLoading message={failed} backEnabled={false} />);
  // Comparing the full list of texts also proves that neither a reason nor a button title is
  // rendered.
  expect(screen.getAllByText(/./).map(({ props }) => props.children)).toEqual([failed]);
});
