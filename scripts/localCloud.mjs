import { build, stop } from 'esbuild';

export const LOCAL_CLOUD_BUNDLE = '.cache/local-cloud.js';

/** Bundles the local cloud's TypeScript so that plain Node can load it. */
export async function bundleLocalCloud() {
  await build({
    entryPoints: ['local-cloud/index.ts'],
    outfile: LOCAL_CLOUD_BUNDLE,
    bundle: true,
    platform: 'node',
    define: { __DEV__: 'true' },
    logLevel: 'warning',
  });
  await stop();
}
