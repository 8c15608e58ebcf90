// Everything that CI runs. The checks run side by side; the journeys follow, so that the browser isn't slowed.
import { spawn } from 'node:child_process';
import { installDependencies } from './install.mjs';
import { withoutSettings } from './quiet.mjs';

process.chdir(new URL('..', import.meta.url).pathname);
const env = { ...withoutSettings, CI: '1' };
const start = Date.now();
const total = { passed: 0, failed: 0 };

installDependencies();
const bin = (name) => `node_modules/.bin/${name}`;

await Promise.all([
  check('Form', bin('biome'), ['check', '.']),
  check('Types', bin('tsc'), ['--noEmit']),
  check('Tests', bin('jest'), ['--maxWorkers=50%']),
  check('Native projects', process.execPath, ['scripts/nativeProjects.mjs']),
  check('Browser', process.execPath, ['scripts/chromium.mjs']),
  check('Bundle for the browser', process.execPath, ['scripts/export.mjs', 'web']),
  check('Bundles for phones', process.execPath, [
    'scripts/export.mjs',
    'android',
    'ios',
    'phones',
    'phones-release',
  ]),
]);
await check('Journeys on the phone bundles', bin('jest'), ['-c', 'e2e/phone/jest.config.js']);
await check('Journeys in the browser', bin('jest'), ['-c', 'e2e/jest.config.js']);

console.log(`\n${Math.round((Date.now() - start) / 1000)} s in all`);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);

/** Runs a command and says how it went; what it printed shows only when it failed. Tests count one by one. */
async function check(name, command, args) {
  const began = Date.now();
  let output = '';
  const status = await new Promise((resolve) => {
    const child = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'pipe'] });
    for (const stream of [child.stdout, child.stderr]) {
      stream.on('data', (text) => {
        output += text;
      });
    }
    child.on('error', (error) => {
      output += error;
      resolve(1);
    });
    child.on('close', resolve);
  });
  const count = (word) => Number(output.match(new RegExp(`^Tests: .*?(\\d+) ${word}`, 'm'))?.[1] ?? 0);
  const failed = status === 0 ? 0 : Math.max(1, count('failed'));
  total.failed += failed;
  total.passed += count('passed') || (failed ? 0 : 1);
  const seconds = ((Date.now() - began) / 1000).toFixed(1);
  console.log(`${failed ? '✗' : '✓'} ${name} (${seconds} s)${failed ? `\n${output}` : ''}`);
}
