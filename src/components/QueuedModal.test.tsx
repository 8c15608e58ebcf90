import { act, render, screen } from '@testing-library/react-native';
import { PressBlocker } from 'src/platform/PressBlocker';
import { Text } from './Text';

const { QueuedModal } = jest.requireActual<typeof import('./QueuedModal')>('./QueuedModal');

test('a closing modal blocks the second tap of a double tap; on iOS the next modal waits for it to close', () => {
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
  const blocksPresses = () => screen.root.props.onStartShouldSetResponderCapture();
  expect(blocksPresses()).toBe(false);

  screen.rerender(page('Question'));
  expect(blocksPresses()).toBe(true);
  expect(screen.queryByText('Question')).toBeNull();
  act(() => jest.advanceTimersByTime(500));
  expect(blocksPresses()).toBe(false);
  screen.getByText('Question');
});
