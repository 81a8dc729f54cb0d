import { readFileSync } from 'node:fs';

import sampleKeys from '../src/core/config/sampleKeys.json';

// Checks the native projects that `expo prebuild` generates in `android/` and `ios/`. Each rule names a file, and a fault
// that the app would have if the file lacked something. Most of these parts come from `native/` and `app.config.ts`.

type Rule = [file: string, fault: string, isCorrect: (text: string) => boolean];

const INFO = 'ios/kavrin/Info.plist';
const APP_DELEGATE = 'ios/kavrin/AppDelegate.swift';
const SCENE_DELEGATE = 'ios/kavrin/SceneDelegate.swift';
const XCODE_PROJECT = 'ios/kavrin.xcodeproj/project.pbxproj';
const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const BRAZE = 'android/app/src/main/res/values/braze.xml';
const GRADLE = 'android/gradle.properties';
const PROJECT_BUILD = 'android/build.gradle';
const APP_BUILD = 'android/app/build.gradle';
const PACKAGE = process.env.EXPO_PUBLIC_ANDROID_PACKAGE ?? sampleKeys.androidPackage;
const APPLICATION = `android/app/src/main/java/${PACKAGE.replaceAll('.', '/')}/MainApplication.kt`;

const has = (pattern: RegExp) => (text: string) => pattern.test(text);
const lacks = (pattern: RegExp) => (text: string) => !pattern.test(text);
/**
 * Returns the reason that the app gives for a permission, such as "Camera". iOS shows it when it asks the user. Only
 * Korean texts count: if the app gives no reason, Expo fills in an English one.
 */
const findPermissionReason = (key: string, text: string) =>
  RegExp(`${key}UsageDescription</key>\\s*<string>([^<]*[가-힣][^<]*)`).exec(text)?.[1];
const givesReason = (key: string) => (text: string) => !!findPermissionReason(key, text);
/**
 * Android delivers pushes to one service only. This has to be the service of Braze, so the one that the Firebase library
 * declares must be removed.
 */
const hasOnePushService = (text: string) =>
  /BrazeFirebaseMessagingService"(?![^>]*"remove")/.test(text) &&
  /ReactNativeFirebaseMessagingService"[^>]*"remove"/.test(text);
/** The build uploads source maps to Sentry. Without a token that would fail, so it must not try. */
const uploadsOnlyWithToken = (text: string) =>
  /sentry(\.gradle|-xcode)/.test(text) === Boolean(process.env.SENTRY_AUTH_TOKEN);

/** The app checks the signature of updates over the air only if the public key was set for this build. */
const verifiesOnlyWithKey = (text: string) =>
  /CodePushPublicKey/.test(text) === Boolean(process.env.UPDATE_PUBLIC_KEY);

/** Matches a valid key of Firebase. With any other key, Firebase crashes the app at launch. */
const FIREBASE_KEY = 'A[\\w-]{38}';

const RULES: Rule[] = [
  [
    'ios/kavrin/GoogleService-Info.plist',
    'The Firebase key is malformed',
    has(RegExp(`API_KEY</key>\\s*<string>${FIREBASE_KEY}<`)),
  ],
  [
    'android/app/google-services.json',
    'The Firebase key is malformed',
    has(RegExp(`"current_key":\\s*"${FIREBASE_KEY}"`)),
  ],
  [APP_DELEGATE, 'Firebase is not started', has(/FirebaseApp\.configure\(\)/)],
  [APP_DELEGATE, 'Updates over the air do not start', has(/CodePush\.bundleURL\(\)/)],
  [APPLICATION, 'Updates over the air do not start', has(/CodePush\.getJSBundleFile\(\)/)],
  [GRADLE, 'Updates over the air may not start', has(/enableMinifyInReleaseBuilds=false/)],
  [APP_DELEGATE, 'The status bar is dark on dark screens', has(/createRootViewController/)],
  [INFO, 'The status bar is dark on dark screens', has(/StatusBarAppearance<\/key>\s*<true/)],
  [INFO, 'The scene manifest is missing', has(/PRODUCT_MODULE_NAME\)\.SceneDelegate</)],
  [SCENE_DELEGATE, 'KakaoTalk does not lead back', has(/RNCKakaoUserUtil\.handleOpen/)],
  [SCENE_DELEGATE, 'A campaign push does not open its link at launch', has(/populateInitialPayload/)],
  [INFO, 'Pushes do not wake the app', has(/<string>remote-notification</)],
  ['ios/kavrin/kavrin.entitlements', 'The app may get no pushes', has(/aps-environment/)],
  [INFO, 'The reason for tracking is missing', givesReason('Tracking')],
  [INFO, 'The reason for saving photos is missing', givesReason('PhotoLibraryAdd')],
  [INFO, 'The reason for the camera is missing', givesReason('Camera')],
  [INFO, 'The reason for the microphone is missing', givesReason('Microphone')],
  [
    INFO,
    'The camera and the microphone give the same reason',
    (text) => findPermissionReason('Camera', text) !== findPermissionReason('Microphone', text),
  ],
  [INFO, 'The SDK for campaigns leaves its pushes alone', has(/<key>UseBrazePush<\/key>\s*<true/)],
  [
    INFO,
    'Web links of campaigns leave the app for the browser',
    has(/<key>ForwardUniversalLinks<\/key>\s*<true/),
  ],
  [APP_DELEGATE, 'Web links of campaigns open no screen', has(/RCTLinkingManager\.scene/)],
  [
    INFO,
    'The store asks about encryption at every upload',
    has(/ITSAppUsesNonExemptEncryption<\/key>\s*<false/),
  ],
  [XCODE_PROJECT, "The system's own screens are not Korean", has(/developmentRegion = ko;/)],
  ['airbridge.json', 'Links open twice', has(/"isHandleAirbridgeDeeplinkOnly": true/)],
  ['ios/Podfile.properties.json', "Facebook's SDK is not pinned", has(/FBSDKCoreKit[^}]*< 18\.0\.2/)],
  [PROJECT_BUILD, "Facebook's SDK is not pinned", has(/facebookSdkVersion = '18\.0\.\+'/)],
  [PROJECT_BUILD, 'Libraries compile against SDKs of their own', has(/finalizeDsl \{\s*it\.compileSdk = /)],
  [GRADLE, 'Libraries that share a namespace end the build', has(/^android\.uniquePackageNames=false$/m)],
  [APP_BUILD, 'The release has the debug key', has(/\brelease \{[^}]*signingConfigs\.release/)],
  [APP_BUILD, 'A release without a key is not refused', has(/GradleException\("A release needs a key/)],
  [APPLICATION, 'The app turns dark', has(/MODE_NIGHT_NO/)],
  [MANIFEST, 'The app may show no pushes', has(/POST_NOTIFICATIONS/)],
  [MANIFEST, 'A backup takes the session along', has(/allowBackup="false"[^>]*dataExtractionRules=/)],
  [MANIFEST, 'Not exactly one service receives pushes', hasOnePushService],
  [BRAZE, 'Pushes that are not of a campaign are lost', has(/fallback_firebase\w+_enabled">true/)],
  [BRAZE, 'Campaign pushes do not open their links', has(/handle_push_deep_links_automatically">true/)],
  [MANIFEST, 'The app asks to draw over others', lacks(/SYSTEM_ALERT_WINDOW"(?![^>]*"remove")/)],
  [
    MANIFEST,
    'The app asks for media that the store restricts',
    lacks(/READ_MEDIA_(IMAGES|VIDEO|AUDIO)"(?![^>]*"remove")/),
  ],
  // A library adds this permission to the app, so the manifest has to remove it.
  [
    MANIFEST,
    'The app asks for the photos that the user selects',
    has(/READ_MEDIA_VISUAL_USER_SELECTED"[^>]*"remove"/),
  ],
  [INFO, 'The signature of updates does not follow the key', verifiesOnlyWithKey],
  [
    'android/app/src/main/res/values/strings.xml',
    'The signature of updates does not follow the key',
    verifiesOnlyWithKey,
  ],
  [APP_BUILD, 'The upload to Sentry does not follow the token', uploadsOnlyWithToken],
  [XCODE_PROJECT, 'The upload to Sentry does not follow the token', uploadsOnlyWithToken],
];

/** Returns a message for each rule that the generated projects break. */
export const findProjectFaults = (): string[] =>
  RULES.filter(([file, , isCorrect]) => !isCorrect(readFileSync(file, 'utf8'))).map(
    ([file, fault]) => `${fault}: ${file}`,
  );
