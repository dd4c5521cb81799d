const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const NAME = 'data_extraction_rules';
const PLACES = ['root', 'file', 'database', 'sharedpref', 'external', 'device_root', 'device_file', 'device_database', 'device_sharedpref'];

/** Nothing goes to a cloud; to somebody's new phone, everything does. An empty section leaves nothing out. */
const RULES = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${PLACES.map((place) => `    <exclude domain="${place}" path="." />`).join('\n')}
  </cloud-backup>
  <device-transfer />
</data-extraction-rules>
`;

/** Since Android 12 these are two settings, and `allowBackup="false"` means the cloud alone. */
module.exports = (config) =>
  withDangerousMod(
    withAndroidManifest(config, (config) => {
      AndroidConfig.Manifest.getMainApplicationOrThrow(config.modResults).$['android:dataExtractionRules'] = `@xml/${NAME}`;
      return config;
    }),
    [
      'android',
      (config) => {
        const folder = join(config.modRequest.platformProjectRoot, 'app/src/main/res/xml');
        mkdirSync(folder, { recursive: true });
        writeFileSync(join(folder, `${NAME}.xml`), RULES);
        return config;
      },
    ],
  );
