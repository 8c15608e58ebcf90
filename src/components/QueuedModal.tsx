import { useEffect, useState } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { ignorePresses } from 'src/platform/PressBlocker';

/** The time that iOS takes to clear a modal from the screen. */
const DISMISS_MS = Platform.OS === IOS ? 500 : 0;

/** The second half of a double tap comes within this time. */
const DOUBLE_TAP_MS = 300;

let nextModalAt = 0;

/**
 * A modal with two fixes. The second tap of a double tap that closed it does not hit the page behind. And iOS silently
 * drops a modal that opens while another is still closing (a question after a menu), so there it waits for its turn.
 */
export function QueuedModal({ visible = true, ...modal }: ModalProps & { accessibilityLabel: string }) {
  const [hasTurn, setHasTurn] = useState(DISMISS_MS === 0);

  useEffect(() => {
    if (!visible) return;
    // Effect clean-ups run first, so a modal that closes in the same render has already set `nextModalAt`.
    const wait = nextModalAt - Date.now();
    if (wait <= 0) setHasTurn(true);
    const timer = setTimeout(setHasTurn, wait, true);
    return () => {
      clearTimeout(timer);
      ignorePresses(DOUBLE_TAP_MS);
      nextModalAt = Date.now() + DISMISS_MS;
      setHasTurn(DISMISS_MS === 0);
    };
  }, [visible]);

  return <Modal {...modal} visible={visible && hasTurn} />;
}
