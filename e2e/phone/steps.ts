import type { Phone } from './phone';

/** From the first launch page to home, with automatic sign-in switched on. */
export async function signInForTheFirstTime(phone: Phone) {
  await phone.press('Sign In');
  await phone.press('I Agree');
  await phone.followLink('tom');
  await phone.press('Yes, enable');
  await phone.see('Automatic sign-in successfully enabled.');
  await phone.see('$412.08');
}

/** VoiceOver knows no tab role, so on iOS the tabs are buttons. */
export const openTab = (phone: Phone, name: string) =>
  phone.press(name, phone.os === 'ios' ? 'button' : 'tab');

export async function fromDrawer(phone: Phone, entry: string) {
  await phone.press('Profile Icon');
  await phone.press(entry);
}

export async function signOut(phone: Phone) {
  await fromDrawer(phone, 'Sign Out');
  await phone.press('Yes, sign out');
  await phone.find('button', 'Sign In');
}
