const {
  AndroidConfig,
  IOSConfig,
  withAndroidManifest,
  withInfoPlist,
  withPlugins,
} = require('expo/config-plugins');

const EVENT = 'com.google.firebase.MESSAGING_EVENT';

/** Android asks one service only, so Braze's passes on what is not its own: see the plugin's settings. */
const withOneService = (config) =>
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

const SCENE_DELEGATE = `internal import Expo
import braze_react_native_sdk
import UIKit

/// Braze looks for the push that launched the app among the launch options. An app with scenes gets it here.
class SceneDelegate: ExpoAppSceneDelegate {
  override func scene(
    _ scene: UIScene,
    willConnectTo session: UISceneSession,
    options connectionOptions: UIScene.ConnectionOptions
  ) {
    if let push = connectionOptions.notificationResponse?.notification.request.content.userInfo {
      let launchOptions = [UIApplication.LaunchOptionsKey.remoteNotification: push]
      BrazeReactUtils.sharedInstance().populateInitialPayload(fromLaunchOptions: launchOptions)
    }
    super.scene(scene, willConnectTo: session, options: connectionOptions)
  }
}
`;

const withSceneDelegate = (config) =>
  withInfoPlist(config, (project) => {
    const { UISceneConfigurations } = project.modResults.UIApplicationSceneManifest;
    const [scene] = UISceneConfigurations.UIWindowSceneSessionRoleApplication;
    scene.UISceneDelegateClassName = '$(PRODUCT_MODULE_NAME).SceneDelegate';
    return project;
  });

/** Lets pushes of Braze arrive, and their links open from a cold start. Stands before what makes the scenes. */
module.exports = (config) =>
  withPlugins(config, [
    withOneService,
    withSceneDelegate,
    [
      IOSConfig.XcodeProjectFile.withBuildSourceFile,
      { filePath: 'SceneDelegate.swift', contents: SCENE_DELEGATE, overwrite: true },
    ],
  ]);
