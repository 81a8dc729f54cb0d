const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const EVENT = 'com.google.firebase.MESSAGING_EVENT';

/** Android asks one service only, so Braze's passes on what is not its own: see the plugin's settings. */
module.exports = (config) =>
  withAndroidManifest(config, (project) => {
    const { manifest } = project.modResults;
    AndroidConfig.Manifest.ensureToolsAvailable(project.modResults);
    manifest.application[0].service = [
      {
        $: { 'android:name': 'com.braze.push.BrazeFirebaseMessagingService', 'android:exported': 'false' },
        'intent-filter': [{ action: [{ $: { 'android:name': EVENT } }] }],
      },
      {
        $: {
          'android:name': 'io.invertase.firebase.messaging.ReactNativeFirebaseMessagingService',
          'tools:node': 'remove',
        },
      },
    ];
    return project;
  });
