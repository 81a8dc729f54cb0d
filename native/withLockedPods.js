const { existsSync } = require('node:fs');
const { copyFile } = require('node:fs/promises');
const { join } = require('node:path');

const { withDangerousMod } = require('expo/config-plugins');

const NAME = 'Podfile.lock';

/** The iOS project is always made anew. With the lock file of an earlier build it keeps the versions of its pods. */
module.exports = (config) =>
  withDangerousMod(config, [
    'ios',
    async (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      const kept = join(projectRoot, 'native', NAME);
      if (existsSync(kept)) await copyFile(kept, join(platformProjectRoot, NAME));
      return project;
    },
  ]);
