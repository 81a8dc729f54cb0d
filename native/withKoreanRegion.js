const { withXcodeProject } = require('expo/config-plugins');

/** The App Store names this language, and the system's own screens, such as the photo picker, follow it. */
module.exports = (config) =>
  withXcodeProject(config, (project) => {
    const { firstProject } = project.modResults.getFirstProject();
    firstProject.developmentRegion = 'ko';
    firstProject.knownRegions = ['ko', 'Base'];
    return project;
  });
