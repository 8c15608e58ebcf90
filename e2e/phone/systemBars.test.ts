/*
 * Checks that the Android layout follows window insets and the keyboard while the app runs. Both
 * tests send a native event and then search the flattened view tree for an expected size, so they
 * find views by their numbers and not by component.
 */
import { flatten, SCREEN, type View } from './native/views';
import { openHome, openPhone } from './openPhone';
import type { Phone } from './phone';

const allViews = (phone: Phone) => flatten(phone.native.views.roots());

test('the header and the tab bar grow with insets that arrive after the start', async () => {
  const phone = await openHome('android');
  const provider = allViews(phone).find(({ type }) => type === 'RNCSafeAreaProvider') as View;
  phone.native.views.emit(provider, 'topInsetsChange', {
    frame: { x: 0, y: 0, ...SCREEN },
    insets: { top: 61, bottom: 49, left: 0, right: 0 },
  });
  const hasHeight = (height: number) => allViews(phone).some(({ props }) => props.height === height);
  // Without insets the header is 70 high and the tab bar 60, so 61 + 70 = 131 and 60 + 49 = 109
  // are expected.
  await phone.waitFor('the taller header', () => hasHeight(61 + 70));
  await phone.waitFor('the taller tab bar', () => hasHeight(60 + 49));
});

test("Android's sign-on page makes room for the navigation bar and the keyboard", async () => {
  const phone = openPhone('android', { stored: { EulaAccepted: true } });
  const isPaddedBy = (padding: number) =>
    allViews(phone).some(
      (view) =>
        view.props.paddingBottom === padding && flatten([view]).some(({ type }) => type === 'RNCWebView'),
    );
  await phone.press('Sign In');
  await phone.waitFor('room for the bar', () => isPaddedBy(34));
  phone.native.system.emit('keyboardDidShow', { endCoordinates: { screenY: SCREEN.height - 300 } });
  // The keyboard's height takes the place of the 34 for the bar; it isn't added to it.
  await phone.waitFor('room for the keyboard', () => isPaddedBy(300));
});
