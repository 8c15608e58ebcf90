import type { ReactNode } from 'react';
import { Pressable, Switch, type SwitchProps } from 'react-native';

/** The same as the theme's, which this layer may not import. */
const MIN_TOUCH_SIZE = 44;

/** The system's switch, with a touch area of at least 44 by 44. */
export function Toggle(props: SwitchProps): ReactNode {
  return (
    <Pressable
      accessible={false}
      focusable={false}
      onPress={() => props.disabled || props.onValueChange?.(!props.value)}
      style={{ minWidth: MIN_TOUCH_SIZE, minHeight: MIN_TOUCH_SIZE, justifyContent: 'center' }}
    >
      <Switch {...props} />
    </Pressable>
  );
}
