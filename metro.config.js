const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Settings are written into the code as it is transformed: a file cached under other settings is another file.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify([config.cacheVersion, settings.sort()]);

// A module runs when it is first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// `npm start` says where the local cloud lies.
if (process.env.LOCAL_CLOUD) {
  const { withCloud } = require(require('node:path').resolve(process.env.LOCAL_CLOUD));
  config.server.enhanceMiddleware = withCloud;
}

module.exports = config;
