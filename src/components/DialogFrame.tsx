import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { QueuedModal } from './QueuedModal';
import { useSession } from './session';

interface Props {
  visible: boolean;
  /** Without it the system's back request leaves the dialog open: only its buttons close it. */
  onBack?: () => void;
  /** The dialog's heading, which is its spoken name. */
  title: string;
  /** Three quarters of the window wide, for short warnings. */
  narrow?: boolean;
  /** A spoken description of the content. */
  label?: string;
  children: ReactNode;
}

/** Whether the page that renders this is the one that the customer sees. */
function useInFront(): boolean {
  const page = useContext(NavigationContext);
  const { isCovered } = useSession();
  const [isFocused, setFocused] = useState(() => page?.isFocused() ?? true);
  useEffect(() => {
    if (!page) return;
    const look = () => setFocused(page.isFocused());
    look();
    const ends = [page.addListener('focus', look), page.addListener('blur', look)];
    return () => {
      for (const end of ends) end();
    };
  }, [page]);
  return isFocused && !isCovered;
}

/**
 * A card in the middle of the dimmed screen. What lies behind it can neither be pressed nor read aloud. It waits until
 * the customer sees the page that it belongs to.
 */
export function DialogFrame({ visible, onBack = () => {}, title, narrow, label, children }: Props) {
  const isInFront = useInFront();
  return (
    <QueuedModal
      accessibilityLabel={title}
      transparent
      animationType="fade"
      visible={visible && isInFront}
      onRequestClose={onBack}
    >
      <KeyboardAvoidingView
        behavior={Platform.OS === 'ios' ? 'padding' : undefined}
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
