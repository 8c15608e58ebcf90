import { act, render, screen } from '@testing-library/react-native';
import { PressBlocker } from 'src/platform/PressBlocker';
import { Text } from './Text';

const { QueuedModal } = jest.requireActual<typeof import('./QueuedModal')>('./QueuedModal');

const advance = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

jest.useFakeTimers();
// Lets the previous test's modal close.
beforeEach(() => advance(1000));

test('a closing modal blocks the second tap of a double tap; on iOS the next modal waits for it to close', () => {
  const page = (text: string) => (
    <PressBlocker>
      <QueuedModal accessibilityLabel="Dialog" key={text}>
        <Text>{text}</Text>
      </QueuedModal>
    </PressBlocker>
  );
  render(page('Menu'));
  screen.getByText('Menu');
  const touch = { nativeEvent: { timestamp: 0 } };
  const blocksPresses = () => screen.root.props.onStartShouldSetResponderCapture(touch);
  expect(blocksPresses()).toBe(false);
  advance(500);

  screen.rerender(page('Question'));
  expect(blocksPresses()).toBe(true);
  expect(screen.queryByText('Question')).toBeNull();
  advance(500);
  expect(blocksPresses()).toBe(false);
  screen.getByText('Question');
});

test('on iOS modals that open together take turns, and one that is withdrawn loses its turn', () => {
  const page = (...texts: string[]) => (
    <PressBlocker>
      {texts.map((text) => (
        <QueuedModal accessibilityLabel="Dialog" key={text}>
          <Text>{text}</Text>
        </QueuedModal>
      ))}
    </PressBlocker>
  );
  const shown = () => screen.queryAllByText(/./).map(({ props }) => props.children);
  render(page('Tip', 'Spinner', 'Deleted'));
  expect(shown()).toEqual(['Tip']);

  // The tip is still being presented, so it takes both animations to go.
  screen.rerender(page('Deleted'));
  advance(999);
  expect(shown()).toEqual([]);
  advance(1);
  expect(shown()).toEqual(['Deleted']);
});
