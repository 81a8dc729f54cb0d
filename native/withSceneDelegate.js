const { IOSConfig } = require('expo/config-plugins');

const SCENE_DELEGATE = `internal import Expo
import braze_react_native_sdk
import RNCKakaoUser
import UIKit
import UserNotifications

class SceneDelegate: ExpoAppSceneDelegate {
  /// Braze looks for the push that launched the app among the launch options. An app with scenes gets it here.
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

  /// The way back from KakaoTalk concerns its SDK alone.
  override func scene(_ scene: UIScene, openURLContexts contexts: Set<UIOpenURLContext>) {
    for context in contexts {
      if RNCKakaoUserUtil.isKakaoTalkLoginUrl(context.url) {
        RNCKakaoUserUtil.handleOpen(context.url)
      } else {
        super.scene(scene, openURLContexts: [context])
      }
    }
  }
}
`;

/** Takes the place of the template's file, which adds nothing to Expo's own. */
module.exports = (config) =>
  IOSConfig.XcodeProjectFile.withBuildSourceFile(config, {
    filePath: 'SceneDelegate.swift',
    contents: SCENE_DELEGATE,
    overwrite: true,
  });
