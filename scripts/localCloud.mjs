import { build, stop } from 'esbuild';

export const file = '.cache/local-cloud.js';

/** Makes the local cloud loadable in plain Node, as `file`. */
export async function bundleLocalCloud() {
  await build({
    entryPoints: ['local-cloud/index.ts'],
    outfile: file,
    bundle: true,
    platform: 'node',
    define: { __DEV__: 'true' },
    logLevel: 'warning',
  });
  await stop();
}
