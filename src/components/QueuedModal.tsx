import { useEffect, useState } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { ignorePresses } from 'src/platform/PressBlocker';

/** The duration of iOS's dismiss animation. */
const DISMISS_MS = Platform.OS === IOS ? 500 : 0;

/** The longest gap between the taps of a double tap. */
const DOUBLE_TAP_MS = 300;

let nextModalAt = 0;

/**
 * A `Modal` with two fixes. iOS silently drops a modal that opens while another is still closing (a dialog after a
 * menu), so there the opening is delayed. And the second tap of a double tap that closed it doesn't reach the screen
 * behind.
 */
export function QueuedModal({ visible = true, ...modal }: ModalProps & { accessibilityLabel: string }) {
  const [canOpen, setCanOpen] = useState(DISMISS_MS === 0);

  useEffect(() => {
    if (!visible) return;
    // Effect clean-ups run first, so a modal that closes in the same render has already set `nextModalAt`.
    const wait = nextModalAt - Date.now();
    if (wait <= 0) setCanOpen(true);
    const timer = setTimeout(setCanOpen, wait, true);
    return () => {
      clearTimeout(timer);
      ignorePresses(DOUBLE_TAP_MS);
      nextModalAt = Date.now() + DISMISS_MS;
      setCanOpen(DISMISS_MS === 0);
    };
  }, [visible]);

  return <Modal {...modal} visible={visible && canOpen} />;
}
