const { withGradleProperties } = require('expo/config-plugins');

/** Gradle's plugin refuses libraries that share a namespace, as older SDKs do. */
module.exports = (config) =>
  withGradleProperties(config, (project) => {
    project.modResults.push({ type: 'property', key: 'android.uniquePackageNames', value: 'false' });
    return project;
  });
