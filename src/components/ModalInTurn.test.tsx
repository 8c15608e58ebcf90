import { act, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { Text } from './Text';

const { ModalInTurn } = jest.requireActual<typeof import('./ModalInTurn')>('./ModalInTurn');

test('on iOS a modal waits until the one before it has left the screen', () => {
  jest.useFakeTimers();
  const page = (text: string) => (
    <View>
      <ModalInTurn key={text}>
        <Text>{text}</Text>
      </ModalInTurn>
    </View>
  );
  render(page('Menu'));
  screen.getByText('Menu');
  screen.rerender(page('Question'));
  expect(screen.queryByText('Question')).toBeNull();
  act(() => jest.advanceTimersByTime(500));
  screen.getByText('Question');
});
