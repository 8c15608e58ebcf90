import './releaseSettings';
import { openPhone, platforms, tomOf } from './openPhone';
import { signInForTheFirstTime, signOut } from './steps';

test.each(platforms)(
  '%s: a release has no gateway, and speaks to the hosts of its own domain',
  async (os) => {
    const phone = openPhone(os, { build: 'phones-release' });
    const { cloud } = phone;
    await signInForTheFirstTime(phone);
    expect(tomOf(cloud).keys).toHaveLength(1);
    await signOut(phone);
    expect(tomOf(cloud).keys).toHaveLength(0);
    expect(cloud.requests.map(({ host }) => host).filter((host) => !host.endsWith('.kyr.test'))).toEqual([]);
  },
);
