import { useEffect, useState } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { ignorePresses } from 'src/platform/presses';

/** The time that iOS takes to clear a modal from the screen. */
const LEAVING = Platform.OS === IOS ? 500 : 0;

/** The second half of a double tap comes within this time. */
const DOUBLE_TAP = 300;

let screenIsFree = 0;

/**
 * The phone's modal. A press that was still meant for it when it closed presses nothing else. iOS silently drops a
 * modal that is opened while another is still leaving, for example a question after a menu, so there it waits for its
 * turn.
 */
export function ModalInTurn({ visible = true, ...modal }: ModalProps & { accessibilityLabel: string }) {
  const [hasTurn, setHasTurn] = useState(LEAVING === 0);

  useEffect(() => {
    if (!visible) return;
    // By now a modal that goes with the same change has said so.
    const wait = screenIsFree - Date.now();
    if (wait <= 0) setHasTurn(true);
    const timer = setTimeout(setHasTurn, wait, true);
    return () => {
      clearTimeout(timer);
      ignorePresses(DOUBLE_TAP);
      screenIsFree = Date.now() + LEAVING;
      setHasTurn(LEAVING === 0);
    };
  }, [visible]);

  return <Modal {...modal} visible={visible && hasTurn} />;
}
