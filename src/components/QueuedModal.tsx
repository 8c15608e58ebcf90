import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AppState, Modal, type ModalProps, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { ignorePresses, lastReleaseTime } from 'src/platform/PressBlocker';
import { JustOpenedContext } from './ConfirmButton';
import { countOpenModal } from './openModals';

const IS_QUEUED = Platform.OS === IOS;

/** The duration of iOS's animations that present and dismiss a modal. */
const TRANSITION_MS = 500;

/** The longest gap between the taps of a double tap. */
const DOUBLE_TAP_MS = 300;

/** How long a modal is in front, since it opened or the app came back, before its `ConfirmButton` takes a press. */
const CONFIRM_DELAY_MS = 500;

/** For each modal that wants to show, the function that gives it its turn. The first one has had it. */
const queue: (() => void)[] = [];
let nextModalAt = 0;

/** Calls `open` once the modals before it have closed. Returns the function with which it leaves the queue. */
function enqueue(open: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let presentedAt: number | undefined;

  function present() {
    presentedAt = performance.now() + TRANSITION_MS;
    open();
  }
  function takeTurn() {
    const wait = nextModalAt - performance.now();
    if (wait > 0) timer = setTimeout(present, wait);
    else present();
  }
  if (queue.push(takeTurn) === 1) takeTurn();

  return () => {
    clearTimeout(timer);
    // A modal that closes while it is still being presented starts to close only afterwards.
    if (presentedAt !== undefined) nextModalAt = Math.max(presentedAt, performance.now()) + TRANSITION_MS;
    const position = queue.indexOf(takeTurn);
    queue.splice(position, 1);
    if (position === 0) queue[0]?.();
  };
}

/**
 * A `Modal` with three fixes. iOS silently drops a modal that opens while another is showing or still closing, so there
 * they take turns: never render one inside another. The second tap of a double tap that closed it doesn't reach the
 * screen behind. And the second tap of one that opened it doesn't reach its `ConfirmButton`.
 */
export function QueuedModal({ visible = true, ...modal }: ModalProps & { accessibilityLabel: string }) {
  const [hasTurn, setHasTurn] = useState(false);
  const isShown = visible && (hasTurn || !IS_QUEUED);

  // A time, not a timer: on a busy device a timer fires late, and a press that is due would be lost.
  const confirmableAt = useRef(Infinity);
  const askedAt = useRef(-Infinity);
  useLayoutEffect(() => {
    askedAt.current = lastReleaseTime();
    if (!isShown) return;
    const restartDelay = () => (confirmableAt.current = performance.now() + CONFIRM_DELAY_MS);
    restartDelay();
    // The touch that brings the app back can land on the button too.
    const subscription = AppState.addEventListener('change', restartDelay);
    return () => {
      subscription.remove();
      confirmableAt.current = Infinity;
    };
  }, [isShown]);

  // A busy app handles an early touch late, so a touch's own time is also held against the tap that opened the modal.
  const hasJustOpened = (touchedAt = Infinity) =>
    performance.now() < confirmableAt.current || touchedAt < askedAt.current + CONFIRM_DELAY_MS;

  useEffect(() => {
    if (!visible) return;
    const leaveModals = countOpenModal();
    const leaveQueue = IS_QUEUED ? enqueue(() => setHasTurn(true)) : undefined;
    return () => {
      leaveModals();
      leaveQueue?.();
      setHasTurn(false);
      ignorePresses(DOUBLE_TAP_MS);
    };
  }, [visible]);

  return (
    <JustOpenedContext value={hasJustOpened}>
      <Modal {...modal} visible={isShown} />
    </JustOpenedContext>
  );
}
