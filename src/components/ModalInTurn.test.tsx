import { act, render, screen } from '@testing-library/react-native';
import { Presses } from 'src/platform/presses';
import { Text } from './Text';

const { ModalInTurn } = jest.requireActual<typeof import('./ModalInTurn')>('./ModalInTurn');

test('a modal that closes takes the second half of a double tap; on iOS the next one waits until it has left', () => {
  jest.useFakeTimers();
  const page = (text: string) => (
    <Presses>
      <ModalInTurn accessibilityLabel="Dialog" key={text}>
        <Text>{text}</Text>
      </ModalInTurn>
    </Presses>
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
