import { useEffect, useState } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';

/** The time that iOS takes to clear a modal from the screen. */
const LEAVING = Platform.OS === IOS ? 500 : 0;

let screenIsFree = 0;

/**
 * The phone's modal. iOS silently drops one that is opened while another is still leaving, for example a question
 * after a menu, so there it waits for its turn.
 */
export function ModalInTurn({ visible = true, ...modal }: ModalProps) {
  const [hasTurn, setHasTurn] = useState(LEAVING === 0);

  useEffect(() => {
    if (!visible) return;
    // By now a modal that goes with the same change has said so.
    const wait = screenIsFree - Date.now();
    if (wait <= 0) setHasTurn(true);
    const timer = setTimeout(setHasTurn, wait, true);
    return () => {
      clearTimeout(timer);
      screenIsFree = Date.now() + LEAVING;
      setHasTurn(LEAVING === 0);
    };
  }, [visible]);

  return <Modal {...modal} visible={visible && hasTurn} />;
}
