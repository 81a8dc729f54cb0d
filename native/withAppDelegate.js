const { writeFile } = require('node:fs/promises');

const { IOSConfig, withDangerousMod } = require('expo/config-plugins');

const FACTORY = '  var reactNativeFactory: RCTReactNativeFactory?\n';
const LAUNCH = '    let delegate = ReactNativeDelegate()\n';
const DELEGATE = 'class ReactNativeDelegate: ExpoReactNativeFactoryDelegate {\n';

const WEB_LINKS = `
  /// The SDK for campaigns hands its web links to this method. In an app with scenes React Native hears of them here.
  public override func application(
    _ application: UIApplication,
    continue userActivity: NSUserActivity,
    restorationHandler: @escaping ([UIUserActivityRestoring]?) -> Void
  ) -> Bool {
    let isHandled = super.application(application, continue: userActivity, restorationHandler: restorationHandler)
    if let scene = window?.windowScene { RCTLinkingManager.scene(scene, continue: userActivity) }
    return isHandled
  }
`;

const ROOT = `/// The system would ask the screens for the colour of the status bar, and they know nothing of the app's \`StatusBar\`.
class RootViewController: ExpoRootViewController {
  override var childForStatusBarStyle: UIViewController? { nil }
}

`;

const CREATE_ROOT = `  override func createRootViewController() -> UIViewController { RootViewController() }

`;

/** Firebase's own plugin finds no place in Expo's template, and only adds its import. Stands after that plugin. */
module.exports = (config) =>
  withDangerousMod(config, [
    'ios',
    async (project) => {
      const { path, contents } = IOSConfig.Paths.getAppDelegate(project.modRequest.projectRoot);
      const changed = contents
        .replace(FACTORY, FACTORY + WEB_LINKS)
        .replace(LAUNCH, `    FirebaseApp.configure()\n${LAUNCH}`)
        .replace(DELEGATE, ROOT + DELEGATE + CREATE_ROOT);
      await writeFile(path, changed);
      return project;
    },
  ]);
