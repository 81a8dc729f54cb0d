const { withProjectBuildGradle } = require('expo/config-plugins');

const SETTINGS = `// A release of the app needs every library compiled against its own SDK, and some name an older one. Some also write
// constants into a class that Gradle's plugin no longer makes unasked.
subprojects { library ->
  library.plugins.withId('com.android.library') {
    library.androidComponents.finalizeDsl {
      it.compileSdk = rootProject.ext.compileSdkVersion
      it.buildFeatures.buildConfig = true
    }
  }
}

// Otherwise the newest of all 18.x.
ext.facebookSdkVersion = '18.0.+'

`;

const FIRST_PLUGIN = 'apply plugin: "expo-root-project"';

/** Applied first: React Native's plugin begins to evaluate the projects. */
module.exports = (config) =>
  withProjectBuildGradle(config, (project) => {
    project.modResults.contents = project.modResults.contents.replace(FIRST_PLUGIN, SETTINGS + FIRST_PLUGIN);
    return project;
  });
