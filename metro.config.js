const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// EXPO_PUBLIC_* values are inlined by the transform, so they must be part of Metro's cache key.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify([config.cacheVersion, settings.sort()]);

// Inline requires: a module is evaluated on first use, not at start-up.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// `npm start` sets LOCAL_CLOUD to the local cloud's bundle, which Metro then serves too.
if (process.env.LOCAL_CLOUD) {
  const { withCloud } = require(require('node:path').resolve(process.env.LOCAL_CLOUD));
  config.server.enhanceMiddleware = withCloud;
}

module.exports = config;
