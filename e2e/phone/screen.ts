import { flatten, type View, type Views } from './native/views';

/** What a customer finds on the screen, read from the native views. */

export type Name = string | RegExp;

export const matches = (text: string, name: Name) =>
  typeof name === 'string' ? text === name : name.test(text);

export const isModal = ({ type }: View) => type.endsWith('ModalHostView');

const isUnmounted = (view: View) =>
  view.props.display === 'none' ||
  (view.type === 'RNSScreen' && view.props.activityState === 0) ||
  (isModal(view) && view.props.visible === false);

/** How navigators mark the screens behind the one in front. */
const isCovered = ({ props }: View) =>
  props.accessibilityElementsHidden === true || props.importantForAccessibility === 'no-hide-descendants';

const without = (views: View[], isLeftOut: (view: View) => boolean): View[] =>
  views
    .filter((view) => !isLeftOut(view))
    .map((view) => ({ ...view, children: without(view.children, isLeftOut) }));

/** The views of the topmost modal, else those of the open drawer, else those of the screen in front. */
export function inFront(views: Views): View[] {
  const mounted = without(views.roots(), isUnmounted);
  const modal = flatten(mounted).findLast(isModal);
  const layer = modal ? [modal] : (views.openDrawer()?.children ?? mounted);
  return flatten(without(layer, (view) => isUnmounted(view) || isCovered(view)));
}

export const isText = ({ type }: View) => type === 'RCTText';

export function textOf(view: View): string {
  if (view.type === 'RCTRawText') return view.props.text as string;
  const parts = view.children.map(textOf).filter(Boolean);
  return parts.join(view.type.endsWith('Text') ? '' : ' ');
}

export function roleOf({ type, props }: View): string | undefined {
  if (type.includes('TextInput')) return 'textbox';
  return (props.role ?? props.accessibilityRole) as string | undefined;
}

export const nameOf = (view: View) => (view.props.accessibilityLabel as string | undefined) ?? textOf(view);

export const isDisabled = ({ props }: View) =>
  (props.accessibilityState as { disabled?: boolean } | undefined)?.disabled === true;

/** For the message of a test that fails. */
export function describe(views: View[]): string {
  const lines = views.flatMap((view) => {
    const role = roleOf(view);
    if (role && role !== 'text') return `${role} "${nameOf(view)}"${isDisabled(view) ? ' (disabled)' : ''}`;
    return isText(view) ? textOf(view) : [];
  });
  return lines.join('\n');
}
