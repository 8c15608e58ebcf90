// Bundles the app into dist/TARGET, for each target given.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { testEnv } from './expoEnv.mjs';

/** The local cloud stands in for the real hosts. */
const gateway = { EXPO_PUBLIC_GATEWAY: '/cloud' };
const release = JSON.parse(readFileSync('e2e/phone/release.json', 'utf8'));

/** The JavaScript that Expo would hand to the byte code compiler. */
const phoneSource = '--platform android --platform ios --no-bytecode --no-minify';

const targets = {
  web: ['--platform web', gateway],
  // Only the development bundle has the warnings of React and the libraries.
  'web-dev': ['--platform web --dev --no-minify', gateway],
  // Byte code.
  android: ['--platform android', gateway],
  ios: ['--platform ios', gateway],
  // For the tests in e2e/phone.
  phones: [`${phoneSource} --source-maps`, gateway],
  'phones-release': [phoneSource, release],
};

for (const target of process.argv.slice(2)) {
  const [options, settings] = targets[target];
  const { status } = spawnSync(
    'node_modules/.bin/expo',
    ['export', ...options.split(' '), '--output-dir', `dist/${target}`],
    { stdio: ['ignore', 'inherit', 'inherit'], env: { ...testEnv, CI: '1', ...settings } },
  );
  if (status !== 0) process.exit(1);
}
