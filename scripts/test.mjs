// Everything that CI runs. The checks run in parallel; the end-to-end tests follow, so that they don't compete for CPU.
import { spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { testEnv } from './expoEnv.mjs';
import { installDependencies } from './install.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const env = { ...testEnv, CI: '1' };
const start = Date.now();
/**
 * Every `check` adds to these counts, and the exit code depends on them.
 */
const total = { passed: 0, failed: 0 };

installDependencies();
const bin = (name) => `node_modules/.bin/${name}`;

// `check` resolves even if its command fails, so one failure doesn't hide the results of the
// others.
await Promise.all([
  check('Lint', bin('biome'), ['check', '.']),
  check('Types', bin('tsc'), ['--noEmit']),
  check('Unit tests', bin('jest'), ['--maxWorkers=50%']),
  check('Native projects', process.execPath, ['scripts/nativeProjects.mjs']),
  check('Chromium', process.execPath, ['scripts/chromium.mjs']),
  check('Bundle for the browser', process.execPath, ['scripts/export.mjs', 'web']),
  check('Bundles for phones', process.execPath, [
    'scripts/export.mjs',
    'android',
    'ios',
    'phones',
    'phones-release',
  ]),
]);
await check('End-to-end tests on the phone bundles', bin('jest'), ['-c', 'e2e/phone/jest.config.js']);
await check('End-to-end tests in the browser', bin('jest'), ['-c', 'e2e/jest.config.js']);

console.log(`\n${Math.round((Date.now() - start) / 1000)} s in total`);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);

/** Runs a command and prints its result, with its output if it failed. Jest's tests are counted individually. */
async function check(name, command, args) {
  const startedAt = Date.now();
  let output = '';
  const status = await new Promise((resolve) => {
    const child = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'pipe'] });
    // Both streams are kept, because Jest writes its summary to stderr.
    for (const stream of [child.stdout, child.stderr]) {
      stream.on('data', (text) => {
        output += text;
      });
    }
    // Emitted when the command can't be started, for example because it isn't installed. It then
    // counts as a failure with the error as its output.
    child.on('error', (error) => {
      output += error;
      resolve(1);
    });
    child.on('close', resolve);
  });
  // From "Tests: 3 failed, 40 passed, 43 total", this reads 3 for 'failed' and 40 for 'passed'.
  // Output without such a line gives 0.
  const count = (word) => Number(output.match(new RegExp(`^Tests: .*?(\\d+) ${word}`, 'm'))?.[1] ?? 0);
  // At least 1 for a bad exit, even if no test is counted, such as a lint error or a crash. A
  // command killed by a signal has the status null and fails too.
  const failed = status === 0 ? 0 : Math.max(1, count('failed'));
  total.failed += failed;
  // A successful command without a test count, such as the linter, counts as one pass.
  total.passed += count('passed') || (failed ? 0 : 1);
  const seconds = ((Date.now() - startedAt) / 1000).toFixed(1);
  console.log(`${failed ? '✗' : '✓'} ${name} (${seconds} s)${failed ? `\n${output}` : ''}`);
}
