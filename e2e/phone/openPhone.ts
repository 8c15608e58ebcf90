import type { Cloud } from 'local-cloud/cloud';
import { type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { storedAccounts } from 'local-cloud/storedAccounts';
import type { Build } from './bundle';
import type { Credentials } from './native/keychain';
import type { OS } from './native/module';
import { Phone } from './phone';

export const platforms: OS[] = ['android', 'ios'];

type Options = {
  cloud?: Cloud;
  build?: Build;
  /** Entries of the key-value store and of the vault, as earlier runs would have left them. */
  stored?: Record<string, unknown>;
  vault?: Record<string, Credentials>;
};

const started: Phone[] = [];

function start(phone: Phone): Phone {
  started.push(phone);
  phone.start();
  return phone;
}

/** Starts the app, by default for the first time and in a cloud of its own. It stops after the test. */
export function openPhone(
  os: OS,
  { cloud = newCloud(), build = 'phones', stored = {}, vault = {} }: Options = {},
) {
  const store = new Map(Object.entries(stored).map(([key, value]) => [key, JSON.stringify(value)]));
  return start(
    new Phone(os, cloud, { store, vault: new Map(Object.entries(vault)), cookies: new Map() }, build),
  );
}

/** Kills the app and starts it again on the same phone. */
export function restart(phone: Phone): Phone {
  phone.stop();
  return start(new Phone(phone.os, phone.cloud, phone.disk, phone.build, phone.clock));
}

export const tomOf = (cloud: Cloud) => people(cloud).find(({ name }) => name === 'tom') as Person;

/** Tom's home page, after an automatic sign-in. */
export async function openHome(os: OS, { cloud = newCloud(), build }: Pick<Options, 'cloud' | 'build'> = {}) {
  const phone = openPhone(os, { cloud, build, ...storedAccounts(tomOf(cloud)) });
  await phone.see('$412.08');
  return phone;
}

afterEach(() => {
  const phones = started.splice(0);
  for (const phone of phones) phone.stop();
  for (const phone of phones) phone.assertHealthy();
});
