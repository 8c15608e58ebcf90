// The exported app in a browser over the local cloud, for benchmarks and screenshots.
import { execFileSync } from 'node:child_process';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { bundleLocalCloud, LOCAL_CLOUD_BUNDLE } from './localCloud.mjs';

const node = (...command) => execFileSync(process.execPath, command, { stdio: ['ignore', 'pipe', 2] });

/** Exports the app, then launches Chromium. */
export async function launchBrowser() {
  node('scripts/export.mjs', 'web');
  await bundleLocalCloud();
  const localCloud = createRequire(import.meta.url)(resolve(LOCAL_CLOUD_BUNDLE));
  const browser = await chromium.launch({ executablePath: node('scripts/chromium.mjs').toString().trim() });
  return { browser, localCloud };
}

/** A phone-sized page whose storage holds the cloud's first customer with a device key. Not yet navigated. */
export async function newSignedInPage({ browser, localCloud }, cloud, contextOptions) {
  const { vault, stored } = localCloud.storedAccounts(localCloud.people(cloud)[0]);
  const server = await localCloud.serve('dist/web', cloud);
  const entries = Object.entries(stored).map(([name, value]) => [`store/${name}`, value]);
  const localStorage = [...entries, ['vault/secureStore', vault.secureStore]].map(([name, value]) => ({
    name,
    value: JSON.stringify(value),
  }));
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    storageState: { cookies: [], origins: [{ origin: server.origin, localStorage }] },
    ...contextOptions,
  });
  return {
    page: await context.newPage(),
    origin: server.origin,
    localStorage,
    async close() {
      await context.close();
      await server.close();
    },
  };
}
