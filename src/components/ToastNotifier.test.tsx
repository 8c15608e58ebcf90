import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { ToastNotifier } from './ToastNotifier';

beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask'] }));
afterEach(() => jest.useRealTimers());

const advanceTime = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds));

test('calls onCloseCallback once after the timeout, unless it is unmounted before', async () => {
  const closed = jest.fn();
  const toast = (key: string) => (
    <ToastNotifier key={key} message="Saved." timeout={10_000} url="" onCloseCallback={() => closed(key)} />
  );
  render(toast('first'));
  screen.getByText('Saved.');
  expect(screen.queryByRole('link')).toBeNull();
  await advanceTime(9_900);
  screen.rerender(toast('second'));
  await advanceTime(9_900);
  expect(closed).not.toHaveBeenCalled();
  await advanceTime(1_000);
  expect(closed.mock.calls).toEqual([['second']]);
});

test('is read out on iOS, with its link', () => {
  render(
    <ToastNotifier message="Could not stop. Contact " url="https://support.kyr.example/" urlText="Support" />,
  );
  expect(AccessibilityInfo.announceForAccessibilityWithOptions).toHaveBeenLastCalledWith(
    'Could not stop. Contact Support',
    { queue: true },
  );
});

/** A responder event for a touch that has moved from 0 to `pageX`. */
function touchAt(pageX: number) {
  const touch = {
    touchActive: true,
    startPageX: 0,
    startPageY: 0,
    currentPageX: pageX,
    currentPageY: 0,
    previousPageX: 0,
    previousPageY: 0,
    currentTimeStamp: pageX + 1,
    previousTimeStamp: 0,
  };
  const touchHistory = {
    touchBank: [touch],
    numberActiveTouches: 1,
    indexOfSingleActiveTouch: 0,
    mostRecentTimeStamp: pageX + 1,
  };
  return { nativeEvent: { touches: [touch] }, touchHistory };
}

test('closes immediately when swiped', async () => {
  const closed = jest.fn();
  render(<ToastNotifier message="Saved." onCloseCallback={closed} />);
  await advanceTime(1_000);
  let toast = screen.getByText('Saved.');
  while (!toast.props.onResponderRelease) toast = toast.parent as typeof toast;
  const { onMoveShouldSetResponderCapture, onMoveShouldSetResponder, onResponderRelease } = toast.props;
  const swipes = [5, 30].map(touchAt).filter((touch) => {
    onMoveShouldSetResponderCapture(touch);
    return onMoveShouldSetResponder(touch);
  });
  expect(swipes).toHaveLength(1);
  act(() => onResponderRelease(touchAt(30)));
  expect(closed).toHaveBeenCalledTimes(1);
  await advanceTime(10_000);
  expect(closed).toHaveBeenCalledTimes(1);
});
