import type { ReactNode } from 'react';
import { Pressable, Switch, type SwitchProps } from 'react-native';

/** The system's switch, with a touch area of at least 44 by 44. */
export function Toggle(props: SwitchProps): ReactNode {
  return (
    <Pressable
      accessible={false}
      onPress={() => props.disabled || props.onValueChange?.(!props.value)}
      style={{ minWidth: 44, minHeight: 44, justifyContent: 'center' }}
    >
      <Switch {...props} />
    </Pressable>
  );
}
