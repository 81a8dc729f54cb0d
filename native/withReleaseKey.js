const { withAppBuildGradle } = require('expo/config-plugins');

const KEY = `signingConfigs {
        release {
            def keystore = System.getenv('ANDROID_KEYSTORE')
            if (keystore) storeFile rootDir.parentFile.toPath().resolve(keystore).toFile()
            storePassword System.getenv('ANDROID_KEYSTORE_PASSWORD')
            keyAlias System.getenv('ANDROID_KEY_ALIAS')
            keyPassword System.getenv('ANDROID_KEY_PASSWORD')
        }`;

const CHECK = `
gradle.taskGraph.whenReady { tasks ->
    def isRelease = ['packageRelease', 'signReleaseBundle'].any { tasks.hasTask("\${project.path}:\${it}") }
    def missing = ['ANDROID_KEYSTORE', 'ANDROID_KEYSTORE_PASSWORD', 'ANDROID_KEY_ALIAS', 'ANDROID_KEY_PASSWORD']
        .findAll { !System.getenv(it) }
    if (isRelease && missing) {
        throw new GradleException("A release needs a key of its own. Set \${missing.join(', ')}: see docs/phones.md")
    }
}
`;

/** Gradle reads the key when it builds, so that no password is written into the project. */
module.exports = (config) =>
  withAppBuildGradle(config, (project) => {
    const signed = project.modResults.contents
      .replace(/(\brelease \{[^}]*signingConfig signingConfigs\.)debug/, '$1release')
      .replace('signingConfigs {', KEY);
    project.modResults.contents = signed + CHECK;
    return project;
  });
