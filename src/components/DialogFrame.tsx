import type { ReactNode } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { ModalInTurn } from './ModalInTurn';

interface Props {
  visible: boolean;
  /** Without it the system's back request leaves the dialog open: only its buttons close it. */
  onBack?: () => void;
  /** What the dialog is called when it is read aloud. */
  label?: string;
  children: ReactNode;
}

/** A card in the middle of the dimmed screen. What lies behind it can neither be pressed nor read aloud. */
export function DialogFrame({ visible, onBack = () => {}, label, children }: Props) {
  return (
    <ModalInTurn transparent animationType="fade" visible={visible} onRequestClose={onBack}>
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
