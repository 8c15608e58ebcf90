/*
 * Renders the whole app with a launch navigator that throws, and expects the error screen and a
 * logged error.
 */
import { render, screen } from '@testing-library/react-native';
import { AppRoot } from './AppRoot';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('src/navigation/LaunchNavigator', () => ({
  // `LaunchContainer` runs this as an effect, so the mock has to provide it.
  preloadLaunchPage() {},
  LaunchNavigator() {
    throw new Error('This page failed to render.');
  },
}));

test('a render error shows the error screen', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  // Answers the launch checks without a network.
  globalThis.fetch = async () => new Response(null, { status: 503 });
  render(<AppRoot />);
  await screen.findByText('There was an error in the application.', {}, { timeout: 10_000 });
  expect(log.mock.calls.flat().join()).toContain('This page failed to render.');
});
