import { openHome, platforms } from './openPhone';
import { nameOf } from './screen';

test.each(platforms)(
  '%s: the cursor stays at the top of a question, and moves to the drawer once that is open',
  async (os) => {
    const phone = await openHome(os);
    const focused = () => {
      const view = phone.native.views.focused();
      return view && nameOf(view);
    };
    await phone.press('Object Storage');
    await phone.press('Resource uploads');
    await phone.press('Delete');
    await phone.fill('uploads');
    expect(focused()).toBeUndefined();
    await phone.press('Cancel');

    await phone.press('Profile Icon');
    await phone.find('button', 'Close Drawer');
    expect(focused()).toBeUndefined();
    await phone.waitFor('the focus', () => focused() === 'Close Drawer');
  },
);
