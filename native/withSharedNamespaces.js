const { withGradleProperties } = require('expo/config-plugins');

/** Gradle's plugin would refuse SDKs whose libraries share a namespace. */
module.exports = (config) =>
  withGradleProperties(config, (project) => {
    project.modResults.push({ type: 'property', key: 'android.uniquePackageNames', value: 'false' });
    return project;
  });
