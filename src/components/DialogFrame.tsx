import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { ModalInTurn } from './ModalInTurn';
import { useSession } from './session';

interface Props {
  visible: boolean;
  /** Without it the system's back request leaves the dialog open: only its buttons close it. */
  onBack?: () => void;
  /** What the dialog is called when it is read aloud. */
  label?: string;
  children: ReactNode;
}

/** Whether the page on which this is drawn is the one that the customer sees. */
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
export function DialogFrame({ visible, onBack = () => {}, label, children }: Props) {
  const isInFront = useInFront();
  return (
    <ModalInTurn transparent animationType="fade" visible={visible && isInFront} onRequestClose={onBack}>
      <KeyboardAvoidingView
        behavior={Platform.OS === 'ios' ? 'padding' : undefined}
        accessibilityLabel={label}
        accessibilityViewIsModal
        style={styles.eulaModalContainer}
      >
        <View style={[styles.infoModalView, { maxHeight: '90%' }]}>
          <ScrollView
            alwaysBounceVertical={false}
            keyboardShouldPersistTaps="handled"
            style={{ flexGrow: 0 }}
          >
            {children}
          </ScrollView>
        </View>
      </KeyboardAvoidingView>
    </ModalInTurn>
  );
}
