const { copyFile, mkdir } = require('node:fs/promises');
const { join } = require('node:path');

const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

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
  return withDangerousMod(withManifest, [
    'android',
    async (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      const folder = join(platformProjectRoot, 'app/src/main/res/drawable');
      await mkdir(folder, { recursive: true });
      await copyFile(join(projectRoot, 'native', `${NAME}.xml`), join(folder, `${NAME}.xml`));
      return project;
    },
  ]);
};
