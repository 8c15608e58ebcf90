import type { Cloud } from 'local-cloud/cloud';
import type { Engine } from '../engine';
import { installAnimation } from './animation';
import { blobModules } from './blobs';
import { cryptoModules } from './crypto';
import { installExpo } from './expo';
import { fetchModules } from './fetch';
import { type Credentials, keychainModules } from './keychain';
import type { Modules, OS } from './module';
import { installNetwork } from './network';
import { storageModules } from './storage';
import { installSystem } from './system';
import { type ClockOffsets, installTimers } from './timers';
import { installViews } from './views';
import { installWebViews } from './webView';

/** What outlasts a restart of the app. */
export type Disk = {
  store: Map<string, string>;
  vault: Map<string, Credentials>;
  cookies: Map<string, string>;
};

/** Gives an engine the native half of the app. A new native dependency gets a file here. */
export function installNative(
  engine: Engine,
  os: OS,
  cloud: Cloud,
  disk: Disk,
  clock: ClockOffsets,
  origin?: string,
) {
  const system = installSystem(engine, os, origin);
  const timers = installTimers(engine, clock);
  const views = installViews(engine, timers.uptime);
  const network = installNetwork(engine, system, cloud, origin);
  const webViews = installWebViews(engine, os, views, network, disk.cookies);
  installExpo(engine, fetchModules(engine, network));

  const modules: Modules = {
    ...system.modules,
    ...timers.modules,
    ...views.modules,
    ...network.modules,
    ...webViews.modules,
    ...installAnimation(engine),
    ...blobModules(engine),
    ...cryptoModules(engine),
    ...keychainModules(engine, disk.vault),
    ...storageModules(engine, disk.store),
  };
  engine.define({ nativeModuleProxy: modules, __turboModuleProxy: (name: string) => modules[name] ?? null });
  return { network, system, timers, views, webViews };
}

export type Native = ReturnType<typeof installNative>;
