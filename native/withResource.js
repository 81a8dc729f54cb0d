const { copyFile, mkdir } = require('node:fs/promises');
const { join } = require('node:path');

const { withDangerousMod } = require('expo/config-plugins');

/** Copies a file of this folder into the resources of the Android project. */
module.exports = (config, { folder, file }) =>
  withDangerousMod(config, [
    'android',
    async (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      const target = join(platformProjectRoot, 'app/src/main/res', folder);
      await mkdir(target, { recursive: true });
      await copyFile(join(projectRoot, 'native', file), join(target, file));
      return project;
    },
  ]);
