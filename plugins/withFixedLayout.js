const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const { getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest;

module.exports = function withFixedLayout(config) {
  return withAndroidManifest(config, (mod) => {
    // The texts are English, so phones in Arabic or Hebrew show the app from left to right too.
    getMainApplicationOrThrow(mod.modResults).$['android:supportsRtl'] = 'false';

    // Else a new font size restarts the activity, which ends a sign-on in the web view.
    const activity = getMainActivityOrThrow(mod.modResults).$;
    const handled = new Set(activity['android:configChanges'].split('|'));
    activity['android:configChanges'] = [...handled.add('fontScale')].join('|');
    return mod;
  });
};
