import { act, render, screen } from '@testing-library/react-native';
import { State } from 'react-native-gesture-handler';
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils';
import { ToastNotifier } from './ToastNotifier';

beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask'] }));
afterEach(() => jest.useRealTimers());

const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds));

test('stays for its time and tells its owner once, even one that has left the page', async () => {
  const closed = jest.fn();
  const { unmount } = render(
    <ToastNotifier message="Saved." timeout={10_000} url="" onCloseCallback={closed} />,
  );
  screen.getByText('Saved.');
  expect(screen.queryByRole('link')).toBeNull();
  await pass(9_900);
  expect(closed).not.toHaveBeenCalled();
  unmount();
  await pass(1_000);
  expect(closed).toHaveBeenCalledTimes(1);
});

test('goes at once when it is swiped away', async () => {
  const closed = jest.fn();
  render(<ToastNotifier message="Saved." onCloseCallback={closed} />);
  await pass(1_000);
  act(() =>
    fireGestureHandler(getByGestureTestId('toast'), [
      { state: State.BEGAN },
      { state: State.ACTIVE },
      { state: State.END },
    ]),
  );
  expect(closed).toHaveBeenCalledTimes(1);
  await pass(10_000);
  expect(closed).toHaveBeenCalledTimes(1);
});
