/*
 * Takes the simulated phone through the sign-on page in its web view, with the cloud playing the
 * login service and the console. Tests replace single answers with redirects, frames, foreign
 * links or cut connections, and then check whether the user gets in. Those in which nobody may get
 * in look at the store and the vault as well, because a session would leave its entries there.
 */
import { newCloud } from 'local-cloud/services';
import { identityToken, tokens } from 'local-cloud/tokens';
import { openPhone, platforms, tomOf } from './openPhone';

/**
 * The licence counts as accepted, so "Sign In" leads straight to the sign-on page. The double-tap
 * test leaves this out, as it needs the licence page.
 */
const stored = { EulaAccepted: true };

test.each(platforms)('%s: a double tap on the first "Sign In" doesn\'t accept the licence', async (os) => {
  const phone = openPhone(os);
  await phone.press('Sign In');
  // Taken before the licence page is found, so the tap below carries a time from before "I Agree"
  // could be seen. The view must refuse it by that time, however late it is handled.
  const secondTapAt = phone.native.timers.uptime();
  const agree = await phone.find('button', 'I Agree');
  // A busy app handles it late.
  phone.letTimePass(1000);
  expect(phone.native.views.tap(agree, secondTapAt)).toBe(false);
  await phone.press('I Agree');
  await phone.followLink('tom');
});

test.each(platforms)('%s: a console that forwards to another host signs its user in', async (os) => {
  const cloud = newCloud();
  // The console answers with a redirect, so the sign-on ends on a host other than the usual one.
  cloud.disturb('console.kyr.example/', { location: 'https://console.de-fra-1.kyr.example/' });
  cloud.disturb('console.de-fra-1.kyr.example/', { body: 'Welcome' });
  const phone = openPhone(os, { cloud, stored });
  await phone.press('Sign In');
  await phone.followLink('tom');
  // Declines the offer of automatic sign-in, which comes before Home.
  await phone.press('No');
  await phone.see('$412.08');
});

test.each(platforms)(
  '%s: a captcha in a frame can be solved, on iOS while an image still loads',
  async (os) => {
    const cloud = newCloud();
    const frames = ['about:srcdoc', 'blob:https://login.kyr.example/1'];
    // Each link has its frame's address as its text, so that followLink can pick one frame by it.
    const captchas = frames.map(
      (url) => `<iframe src="${url}"><a href="https://login.kyr.example/solved">${url}</a></iframe>`,
    );
    const logo = '<img src="https://login.kyr.example/logo.png">';
    cloud.disturb('GET /v1/oauth2/authorize', { body: captchas.join('') + logo });
    const image = cloud.disturb('GET /logo.png', { hold: true, body: '' });
    cloud.disturb('GET /solved', { body: 'Welcome' });
    const phone = openPhone(os, { cloud, stored });
    await phone.press('Sign In');
    await phone.waitFor('the image', () => cloud.seen('GET /logo.png').length > 0);
    // On iOS the image stays held, so "Loading" has to go while the page is still incomplete. On
    // Android it may wait for the image.
    if (os === 'android') image.lift();
    await phone.waitFor('the page', () => !phone.shows('Loading'));
    for (const url of frames) await phone.followLink(url);
  },
);

test.each(platforms)(
  '%s: a page with made-up tokens signs nobody in, and the sign-on can be tried again',
  async (os) => {
    const cloud = newCloud();
    // Without a nonce, the cloud's answer has to tell made-up tokens from Tom's.
    tokens(cloud).hasNonce = false;
    // Tom's token with a changed id, which is also the name of an entry the store already holds.
    // Finding something under that id must not pass for a known user.
    const token = identityToken(cloud, { ...tomOf(cloud), id: 'EulaAccepted' });
    const link = `<a href="https://console.kyr.example/#id_token=${token}&security_token=${token}">A prize</a>`;
    const hostilePage = cloud.disturb('GET /v1/oauth2/authorize', { body: link });
    const phone = openPhone(os, { cloud, stored });
    await phone.press('Sign In');
    await phone.followLink('A prize');
    await phone.see('Unable to authenticate.');
    // Neither the name of a tenant nor anything in the vault may be left by the failed attempt.
    expect([phone.disk.store.has('LastTenantName'), phone.disk.vault.size]).toEqual([false, 0]);

    hostilePage.lift();
    await phone.press('Try again');
    await phone.followLink('tom');
    await phone.press('No');
    await phone.see('$412.08');
  },
);

test('a user who may not list keys is not offered automatic sign-in, and sees their charges', async () => {
  const cloud = newCloud();
  // Without the list of keys there is no offer to decline, so the charges follow directly on the
  // sign-on.
  cloud.disturb('GET /20160918/users/*', { status: 404 });
  const phone = openPhone('android', { cloud, stored });
  await phone.press('Sign In');
  await phone.followLink('tom');
  await phone.see('$412.08');
});

test.each(platforms)(
  "%s: the sign-on page comes back after its process has ended or its form was lost, and a failure doesn't log its tokens",
  async (os) => {
    const cloud = newCloud();
    const phone = openPhone(os, { cloud, stored });
    await phone.press('Sign In');
    await phone.waitFor('the sign-on page', () => cloud.seen('GET /v1/oauth2/authorize').length > 0);
    // The page is lost with its process, so following the link below needs it to be loaded again.
    phone.native.webViews.endProcess();
    // Cuts the form's request once. The first attempt ends at "Try again" and the second gets
    // through.
    cloud.disturb('GET /v1/oauth2/continue', { cut: true, times: 1 });
    await phone.followLink('tom');
    await phone.press('Try again');
    cloud.disturb('console.kyr.example/', { cut: true });
    await phone.followLink('tom');
    // With the console cut off, iOS still goes on to the offer while Android shows its error page.
    await phone.see(os === 'ios' ? 'Automatic sign-in' : 'Oops! Something went wrong.');
    // The console's address carries the tokens, so logging the address of the failed page would
    // give them away.
    expect(phone.native.system.log.join('\n')).not.toContain('id_token');
  },
);

test.each(platforms)(
  '%s: tokens that are confirmed after the user has gone back sign nobody in',
  async (os) => {
    const cloud = newCloud();
    tokens(cloud).hasNonce = false;
    const refresh = 'POST /v1/authentication/refresh';
    // Holds the confirmation of the tokens, so that the user can go back while it is open.
    const slow = cloud.disturb(refresh, { hold: true });
    const phone = openPhone(os, { cloud, stored });
    await phone.press('Sign In');
    await phone.followLink('tom');
    await phone.waitFor('the tokens to be checked', () => cloud.seen(refresh).length > 0);
    await phone.press('Go Back');
    slow.lift();
    await phone.press('Sign In');
    // Waits for a second sign-on page, which gives the late confirmation time to do harm before
    // the store is checked.
    await phone.waitFor('another sign-on', () => cloud.seen('GET /v1/oauth2/authorize').length > 1);
    expect([...phone.disk.store.keys()]).not.toContain('AvoidLaunchPages');
  },
);
