// Bundles the app for the platforms given (android, ios as byte code, web) into dist/.
// "web-dev" is the development bundle: only that one has the warnings of React and the libraries.
import { spawnSync } from 'node:child_process';
import { withoutSettings } from './quiet.mjs';

for (const target of process.argv.slice(2)) {
  const [platform, mode] = target.split('-');
  const { status } = spawnSync(
    'node_modules/.bin/expo',
    [
      'export',
      '--platform',
      platform,
      '--output-dir',
      `dist/${target}`,
      ...(mode === 'dev' ? ['--dev', '--no-minify'] : []),
    ],
    // The bundles are for tests: the local cloud stands in for the real hosts.
    {
      stdio: ['ignore', 'inherit', 'inherit'],
      env: { ...withoutSettings, CI: '1', EXPO_PUBLIC_GATEWAY: '/cloud' },
    },
  );
  if (status !== 0) process.exit(1);
}
