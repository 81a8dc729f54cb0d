const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const withResource = require('./withResource');

const NAME = 'data_extraction_rules';

/**
 * The stored session belongs to one phone, so it goes neither into a backup nor on to the next phone. On iOS the
 * storage leaves itself out. "allowBackup" alone doesn't keep Android 12 and later from copying phone to phone.
 */
module.exports = (config) => {
  const withManifest = withAndroidManifest(config, (manifest) => {
    AndroidConfig.Manifest.ensureToolsAvailable(manifest.modResults);
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest.modResults);
    Object.assign(application.$, {
      'android:allowBackup': 'false',
      'android:dataExtractionRules': `@xml/${NAME}`,
      // A library that says otherwise would end the build.
      'tools:replace': 'android:allowBackup,android:dataExtractionRules',
    });
    return manifest;
  });
  return withResource(withManifest, { folder: 'xml', file: `${NAME}.xml` });
};
