import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { QueuedModal } from './QueuedModal';
import { useSession } from './session';

interface Props {
  visible: boolean;
  /** Handles Android's back button. Without it, only the dialog's buttons close the dialog. */
  onBack?: () => void;
  /** Called each time the dialog has finished opening. */
  onShow?: () => void;
  /** The dialog's accessibility label. */
  title: string;
  /** Three quarters of the window wide, for short warnings. */
  narrow?: boolean;
  /** An accessibility label for the content. */
  label?: string;
  children: ReactNode;
}

/** Like `useIsFocused`, but also works outside a navigator, and is false while a loading view covers the session. */
function useIsScreenVisible(): boolean {
  const navigation = useContext(NavigationContext);
  const { isCovered } = useSession();
  const [isFocused, setFocused] = useState(() => navigation?.isFocused() ?? true);
  useEffect(() => {
    if (!navigation) return;
    const update = () => setFocused(navigation.isFocused());
    update();
    const subscriptions = [navigation.addListener('focus', update), navigation.addListener('blur', update)];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, [navigation]);
  return isFocused && !isCovered;
}

/** A centred modal card over a backdrop. It stays hidden until the screen that renders it is visible. */
export function DialogFrame({ visible, onBack = () => {}, onShow, title, narrow, label, children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  return (
    <QueuedModal
      accessibilityLabel={title}
      transparent
      animationType="fade"
      visible={visible && isScreenVisible}
      onRequestClose={onBack}
      onShow={onShow}
    >
      {/* Android needs the padding too: it doesn't shrink an edge-to-edge window for the keyboard. */}
      <KeyboardAvoidingView
        behavior="padding"
        role={label ? 'group' : undefined}
        accessibilityLabel={label}
        accessibilityViewIsModal
        style={styles.eulaModalContainer}
      >
        <View style={[narrow ? styles.eulamodalview : styles.infoModalView, { maxHeight: '90%' }]}>
          <ScrollView
            alwaysBounceVertical={false}
            keyboardShouldPersistTaps="handled"
            style={{ flexGrow: 0 }}
          >
            {children}
          </ScrollView>
        </View>
      </KeyboardAvoidingView>
    </QueuedModal>
  );
}
