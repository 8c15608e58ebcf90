const { version } = require('./package.json');

// These settings have only placeholder defaults, so a release must set them.
const requiredSettings = ['CLOUD_DOMAIN', 'APP_STORE_URL', 'PLAY_STORE_HOST', 'COLLECTOR_ACCOUNT_ID'].map(
  (name) => `EXPO_PUBLIC_${name}`,
);

/** A name may hold "{region}". */
const isRealHost = (name) => /^[\w{}-]+(\.[\w{}-]+)+$/.test(name) && !name.endsWith('.example');

function hasRealServiceHosts() {
  try {
    return Object.values(JSON.parse(process.env.EXPO_PUBLIC_SERVICE_HOSTS || '{}')).every(isRealHost);
  } catch {
    return false;
  }
}

function checkReleaseSettings() {
  const gateway = process.env.EXPO_PUBLIC_GATEWAY;
  // The tests' own production builds have a path for a gateway, which a phone couldn't reach.
  if (URL.canParse(gateway)) {
    throw new Error(
      `A release can't use the gateway ${gateway}. Remove EXPO_PUBLIC_GATEWAY from the environment and .env.`,
    );
  }
  const missing = requiredSettings.filter((name) => !process.env[name]);
  if (!gateway && missing.length) {
    throw new Error(`A release needs these settings (see .env.example): ${missing.join(', ')}`);
  }
  if (!hasRealServiceHosts()) {
    throw new Error('EXPO_PUBLIC_SERVICE_HOSTS must be JSON with real host names (see .env.example).');
  }
}

/** Stores accept an upload only if its build number is higher than the last. 1.6.15 becomes 1006015. */
const buildNumber = version.split('.').reduce((number, part) => number * 1000 + Number(part), 0);

// Expo calls the name under the icon `name`; in app.json that is `displayName`, and `name` is the
// key under which the root component is registered.
module.exports = ({ config: { displayName, android, ios, ...config } }) => {
  if (process.env.NODE_ENV === 'production') checkReleaseSettings();
  return {
    ...config,
    name: displayName,
    version,
    android: { ...android, versionCode: buildNumber },
    ios: { ...ios, buildNumber: String(buildNumber) },
  };
};
