import { Switch } from 'react-native';
import type * as phone from './Toggle';

/** The ref is the invisible checkbox over the 40 by 20 track, which takes the clicks. */
function enlarge(checkbox: unknown) {
  if (checkbox instanceof HTMLElement)
    Object.assign(checkbox.style, { top: '-12px', left: '-2px', width: '44px', height: '44px' });
}

export const Toggle = ((props) => (
  <Switch {...props} {...{ activeThumbColor: props.thumbColor }} ref={enlarge} />
)) satisfies typeof phone.Toggle;
