const { mkdir, writeFile } = require('node:fs/promises');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const RESOURCE = 'data_extraction_rules';

// Excluding `root` doesn't cover the others: Android walks each domain on its own.
const DOMAINS = ['root', 'file', 'database', 'sharedpref', 'external'];
const exclusions = DOMAINS.map((domain) => `    <exclude domain="${domain}" path="." />`).join('\n');

const rules = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${exclusions}
  </cloud-backup>
  <device-transfer>
${exclusions}
  </device-transfer>
</data-extraction-rules>
`;

/**
 * Keeps the app's data out of Android's phone-to-phone transfer, which ignores `allowBackup` since Android 12. The
 * vault would move without its Keystore key and stay unreadable on the new phone.
 */
module.exports = function withoutDataTransfer(config) {
  const withRulesFile = withDangerousMod(config, [
    'android',
    async (mod) => {
      const folder = join(mod.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      await mkdir(folder, { recursive: true });
      await writeFile(join(folder, `${RESOURCE}.xml`), rules);
      return mod;
    },
  ]);
  return withAndroidManifest(withRulesFile, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    application.$['android:dataExtractionRules'] = `@xml/${RESOURCE}`;
    return mod;
  });
};
