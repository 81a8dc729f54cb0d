const { withMainApplication } = require('expo/config-plugins');

const DELEGATE = 'androidx.appcompat.app.AppCompatDelegate';

/** The app has no dark look, so neither may its first frame, the system's dialogs, nor the bar of the back key. */
module.exports = (config) =>
  withMainApplication(config, (project) => {
    project.modResults.contents = project.modResults.contents.replace(
      'super.onCreate()',
      `super.onCreate()\n    ${DELEGATE}.setDefaultNightMode(${DELEGATE}.MODE_NIGHT_NO)`,
    );
    return project;
  });
