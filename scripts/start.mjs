// Starts the app against the local cloud. Arguments go to Expo: `npm start -- --lan` for a phone.
import { spawn } from 'node:child_process';
import { createRequire } from 'node:module';
import { createServer } from 'node:net';
import { resolve } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { expoEnv } from './expoEnv.mjs';
import { installDependencies } from './install.mjs';

const POLL_INTERVAL_MS = 250;

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installDependencies();

const { bundleLocalCloud, LOCAL_CLOUD_BUNDLE } = await import('./localCloud.mjs');
await bundleLocalCloud();
const { newCloud, people } = createRequire(import.meta.url)(resolve(LOCAL_CLOUD_BUNDLE));

const [command, ...args] = process.argv[2]?.startsWith('run:')
  ? process.argv.slice(2)
  : ['start', ...process.argv.slice(2)];
const { options, rest } = parseOptions(args);
const port = await freePort(Number(options.port ?? 8081));
const hostOptions =
  command === 'start' && !rest.some((option) => /^--(lan|tunnel|host)/.test(option)) ? ['--localhost'] : [];
const names = people(newCloud()).map(({ name }) => name);

// Android's `--variant`, with or without a flavour (`demoRelease`), or iOS's `--configuration`.
const isRelease = /release$/i.test(options.variant ?? options.configuration ?? '');
// The empty gateway overrides one from the shell or from .env. In production, app.config.js checks the settings.
const settings = isRelease
  ? { EXPO_PUBLIC_GATEWAY: '', NODE_ENV: 'production' }
  : { EXPO_PUBLIC_GATEWAY: '/cloud', LOCAL_CLOUD: LOCAL_CLOUD_BUNDLE };

const expo = spawn('node_modules/.bin/expo', [command, '--port', port, ...hostOptions, ...rest], {
  stdio: 'inherit',
  env: { ...expoEnv, ...settings },
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => expo.kill(signal));
expo.on('exit', (status) => process.exit(status ?? 1));

if (!isRelease) {
  const address = `http://localhost:${port}`;
  await download(address);
  if (command === 'start') {
    console.log('\nBuilding the app. The first time, this can take a minute.');
    // Metro builds a bundle when it is first requested. The page names one, and a bundle those that the app loads later.
    const paths = new Set(['/']);
    for (const path of paths) {
      const text = await download(address + path);
      for (const [, bundle] of text.matchAll(/"(\/[^"]+\.bundle\?platform=web[^"]*)"/g)) paths.add(bundle);
    }
    console.log(`\nKYR Mobile in the browser: ${address}`);
  }
  console.log(`Sign in without a password as ${names.slice(0, -1).join(', ')} or ${names.at(-1)}.\n`);
}

/** `rest` is everything but the port, which Expo accepts only once. */
function parseOptions(args) {
  const type = 'string';
  const known = { port: { type, short: 'p' }, variant: { type }, configuration: { type } };
  const { values, tokens } = parseArgs({ args, options: known, strict: false, tokens: true });
  const rest = [...args];
  const port = tokens.find(({ name }) => name === 'port');
  if (port) rest.splice(port.index, port.inlineValue ? 1 : 2);
  return { options: values, rest };
}

/** Tries until the server answers. */
async function download(url) {
  try {
    return await (await fetch(url)).text();
  } catch {
    await sleep(POLL_INTERVAL_MS);
    return download(url);
  }
}

/** The first free port from `port` upwards. */
function freePort(port) {
  return new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(freePort(port + 1)));
    server.listen(port, '127.0.0.1', () => server.close(() => resolve(port)));
  });
}
