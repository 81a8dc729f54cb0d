const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const withResource = require('./withResource');

const NAME = 'ic_notification';

/** Android draws the icon of a notification in one colour. The app's own icon would be a white square. */
module.exports = (config) => {
  const withManifest = withAndroidManifest(config, (manifest) => {
    AndroidConfig.Manifest.addMetaDataItemToMainApplication(
      AndroidConfig.Manifest.getMainApplicationOrThrow(manifest.modResults),
      'com.google.firebase.messaging.default_notification_icon',
      `@drawable/${NAME}`,
      'resource',
    );
    return manifest;
  });
  return withResource(withManifest, { folder: 'drawable', file: `${NAME}.xml` });
};
