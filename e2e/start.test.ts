import { type ChildProcess, spawn } from 'node:child_process';

let start: ChildProcess | undefined;
afterEach(() => {
  try {
    // The whole process group, in case something has outlived npm.
    if (start?.pid) process.kill(-start.pid);
  } catch {
    // All have ended.
  }
});

test('`npm start` prints where the app is, also on a port of your own, and its server ends with it', async () => {
  start = spawn('npm', ['start', '--', '--port', '9000'], {
    stdio: ['ignore', 'pipe', 2],
    env: { ...process.env, NODE_ENV: 'development' },
    detached: true,
  });
  const address = await new Promise<string>((resolve, reject) => {
    let output = '';
    start?.on('exit', () => reject(new Error(`It has ended:\n${output}`)));
    start?.stdout?.on('data', (text) => {
      output += text;
      const [, url] = output.match(/KYR Mobile in the browser: (\S+)/) ?? [];
      if (url) resolve(url);
    });
  });
  expect(Number(new URL(address).port)).toBeGreaterThanOrEqual(9000);
  expect(await (await fetch(address)).text()).toContain('.bundle?platform=web');

  // The output closes once every process that writes to it has ended.
  const isOver = new Promise((resolve) => start?.on('close', resolve));
  start.kill();
  await isOver;
});
