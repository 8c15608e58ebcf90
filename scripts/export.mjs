// Bundles the app for the platforms given (android, ios as byte code, web) into dist/.
import { spawnSync } from 'node:child_process';
import { withoutSettings } from './quiet.mjs';

for (const platform of process.argv.slice(2)) {
  const { status } = spawnSync(
    'node_modules/.bin/expo',
    ['export', '--platform', platform, '--output-dir', `dist/${platform}`],
    // The bundles are for tests: the local cloud stands in for the real hosts.
    {
      stdio: ['ignore', 'inherit', 'inherit'],
      env: { ...withoutSettings, CI: '1', EXPO_PUBLIC_GATEWAY: '/cloud' },
    },
  );
  if (status !== 0) process.exit(1);
}
