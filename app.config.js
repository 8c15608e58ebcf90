const { version } = require('./package.json');

// These settings have only placeholder defaults, so a release must set them.
const requiredSettings = ['CLOUD_DOMAIN', 'APP_STORE_URL', 'PLAY_STORE_HOST', 'COLLECTOR_ACCOUNT_ID'].map(
  (name) => `EXPO_PUBLIC_${name}`,
);

// Expo calls the name under the icon `name`; in app.json that is `displayName`, and `name` is the
// key under which the root component is registered.
module.exports = ({ config: { displayName, ...config } }) => {
  const missing = requiredSettings.filter((name) => !process.env[name]);
  if (process.env.NODE_ENV === 'production' && !process.env.EXPO_PUBLIC_GATEWAY && missing.length) {
    throw new Error(`A release needs these settings (see .env.example): ${missing.join(', ')}`);
  }
  return { ...config, name: displayName, version };
};
