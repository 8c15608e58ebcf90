import { type ChildProcess, spawn } from 'node:child_process';

let start: ChildProcess | undefined;
afterEach(() => start?.kill());

test('`npm start` prints where the app is, also on a port of your own', async () => {
  start = spawn(process.execPath, ['scripts/start.mjs', '--port', '9000'], {
    stdio: ['ignore', 'pipe', 2],
    env: { ...process.env, NODE_ENV: 'development' },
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
});
