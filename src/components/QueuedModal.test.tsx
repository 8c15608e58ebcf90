import { act, render, screen } from '@testing-library/react-native';
import { PressBlocker } from 'src/platform/PressBlocker';
import { Text } from './Text';

const { QueuedModal } = jest.requireActual<typeof import('./QueuedModal')>('./QueuedModal');

test('a modal that closes takes the second half of a double tap; on iOS the next one waits until it has left', () => {
  jest.useFakeTimers();
  const page = (text: string) => (
    <PressBlocker>
      <QueuedModal accessibilityLabel="Dialog" key={text}>
        <Text>{text}</Text>
      </QueuedModal>
    </PressBlocker>
  );
  render(page('Menu'));
  screen.getByText('Menu');
  const takesPresses = () => screen.root.props.onStartShouldSetResponderCapture();
  expect(takesPresses()).toBe(false);

  screen.rerender(page('Question'));
  expect(takesPresses()).toBe(true);
  expect(screen.queryByText('Question')).toBeNull();
  act(() => jest.advanceTimersByTime(500));
  expect(takesPresses()).toBe(false);
  screen.getByText('Question');
});
