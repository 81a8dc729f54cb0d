import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withStringsXml } from 'expo/config-plugins';

import { version } from './package.json';
import sampleKeys from './src/core/config/sampleKeys.json';

/* eslint-disable expo/no-env-var-destructuring -- Node runs this file. The rule is for code that Babel changes. */
/** Settings of the native projects. An environment variable can replace each of them. The values here are samples. */
const {
  EXPO_PUBLIC_ANDROID_PACKAGE: androidPackage = sampleKeys.androidPackage,
  EXPO_PUBLIC_IOS_BUNDLE_ID: iosBundleId = sampleKeys.iosBundleId,
  EXPO_PUBLIC_SERVICE_DOMAIN: serviceDomain = 'kavrin.localhost',
  EXPO_PUBLIC_SERVICE_SCHEME: serviceScheme = /(^|\.)localhost$|:\d+$/.test(serviceDomain) ? 'http' : 'https',
  EXPO_PUBLIC_UPDATE_KEY_ANDROID: androidUpdateKey = sampleKeys.androidUpdateKey,
  EXPO_PUBLIC_UPDATE_KEY_IOS: iosUpdateKey = sampleKeys.iosUpdateKey,
  EXPO_PUBLIC_KAKAO_APP_KEY: kakaoAppKey = sampleKeys.kakaoAppKey,
  // The address of Kakao's own Maven repository, or of a copy of it. Gradle loads Kakao's SDK for Android from there.
  KAKAO_MAVEN_REPOSITORY: kakaoRepository,
  UPDATE_SERVER: updateServer = 'https://updates.kavrin.localhost/',
  // In PEM format. The app uses this key to check the signature of updates over the air.
  UPDATE_PUBLIC_KEY: updatePublicKey,
  GOOGLE_SERVICES_ANDROID: androidServiceFile = './native/google-services.json',
  GOOGLE_SERVICES_IOS: iosServiceFile = './native/GoogleService-Info.plist',
  AIRBRIDGE_APP: airbridgeApp = 'kavrin',
  AIRBRIDGE_TOKEN: airbridgeToken = '0123456789abcdef0123456789abcdef',
  FACEBOOK_APP_ID: facebookAppId = '100000000000001',
  FACEBOOK_CLIENT_TOKEN: facebookClientToken = '0123456789abcdef0123456789abcdef',
  SENTRY_ORGANIZATION: sentryOrganization = 'kavrin',
  SENTRY_PROJECT: sentryProject = 'kavrin-app',
  SENTRY_AUTH_TOKEN: sentryToken,
  // Each upload to a store needs a higher number than the one before.
  ANDROID_VERSION_CODE: versionCode = '1',
  IOS_BUILD_NUMBER: buildNumber = '1',
  // "free" leaves out the features for which Apple requires a paid developer account.
  APPLE_ACCOUNT: appleAccount = 'paid',
} = process.env;
// The variables for the signing key of Android releases are not here. Gradle reads them: see native/withReleaseKey.js.

const domain = serviceDomain.replace(/:\d+$/, '');
const attributionHost = process.env.EXPO_PUBLIC_ATTRIBUTION_HOST ?? `ab.${domain}`;
const webDomain = process.env.EXPO_PUBLIC_WEB_DOMAIN ?? domain;
/** If the app is installed, links to these hosts open in the app instead of the browser. */
const linkHosts = [
  process.env.EXPO_PUBLIC_LINK_HOST ?? `link.${domain}`,
  process.env.EXPO_PUBLIC_SHORT_LINK_HOST ?? `s.${domain}`,
  attributionHost,
  new URL(process.env.EXPO_PUBLIC_MOBILE_WEB ?? `https://m.${domain}`).hostname,
];

/**
 * Returns an Android intent filter that opens links to these hosts in the app. Each scheme needs a filter of its own,
 * because Android would accept every scheme of a filter with every host of the filter.
 */
const openLinksOf = (scheme: string, hosts: string[]) => ({
  action: 'VIEW',
  autoVerify: true,
  category: ['BROWSABLE', 'DEFAULT'],
  data: hosts.map((host) => ({ scheme, host })),
});

/** The name below the app's icon. The native projects are called "kavrin", since build tools need a Latin name. */
const displayName = '카브린';

function withDisplayName(config: ExpoConfig): ExpoConfig {
  return withStringsXml(config, (strings) => {
    const name = AndroidConfig.Resources.buildResourceItem({ name: 'app_name', value: displayName });
    strings.modResults = AndroidConfig.Strings.setStringItem([name], strings.modResults);
    return strings;
  });
}

const trackingReason = '관심 있는 자동차와 혜택을 맞춤으로 안내해 드리기 위해 사용됩니다.';
const photosReason = '사진 업로드 및 저장에 필요합니다.';
/**
 * File inputs in hosted pages offer to take a photo or a video. iOS crashes the app if it uses the camera or the microphone
 * without giving a reason.
 */
const cameraReason = '사진과 동영상을 찍어 올리기 위해 사용됩니다.';
const microphoneReason = '동영상에 소리를 함께 담기 위해 사용됩니다.';

const fonts = ['Bold', 'Medium', 'Regular'].map(
  (weight) => `./node_modules/spoqa-han-sans/Subset/SpoqaHanSansNeo/SpoqaHanSansNeo-${weight}.ttf`,
);

type Plugins = NonNullable<ExpoConfig['plugins']>;

/** This plugin uploads source maps and symbols to Sentry. Without a token the upload, and so the whole build, would fail. */
const sentryUpload: Plugins = sentryToken
  ? [['@sentry/react-native/expo', { organization: sentryOrganization, project: sentryProject }]]
  : [];

/** iOS allows requests without encryption (http) only to domains that the app lists here. */
const transportSecurity = {
  NSAllowsLocalNetworking: true,
  ...(serviceScheme === 'http' && {
    NSExceptionDomains: {
      [domain]: { NSIncludesSubdomains: true, NSExceptionAllowsInsecureHTTPLoads: true },
    },
  }),
};

/** Xcode 16 can't compile Facebook's React Native package with version 18.0.2 or later of Facebook's SDK. */
const facebookPods = ['FBSDKCoreKit', 'FBSDKLoginKit', 'FBSDKShareKit', 'FBSDKGamingServicesKit'].map(
  (name) => ({ name, version: '< 18.0.2' }),
);

const plugins: Plugins = [
  ...(appleAccount === 'free' ? ['./native/withoutEntitlements'] : []),
  './native/withCampaignPushes',
  './native/withSceneDelegate',
  './native/withLibraryVersions',
  './native/withSharedNamespaces',
  './native/withReleaseKey',
  './native/withLightTheme',
  './native/withLockedPods',
  './native/withKoreanRegion',
  './native/withoutBackup',
  ['expo-font', { fonts }],
  [
    'expo-splash-screen',
    { image: './src/Assets/App/splash.png', imageWidth: 196, backgroundColor: '#ffffff' },
  ],
  [
    'expo-build-properties',
    {
      ios: {
        // The SDKs of Firebase are written in Swift and can only be linked as frameworks.
        useFrameworks: 'static',
        forceStaticLinking: [
          'RNFBApp',
          'RNFBAnalytics',
          'RNFBInstallations',
          'RNFBMessaging',
          'RNFBRemoteConfig',
        ],
        extraPods: facebookPods,
      },
      android: {
        enableMinifyInReleaseBuilds: false,
        usesCleartextTraffic: serviceScheme === 'http',
        extraMavenRepos: kakaoRepository ? [kakaoRepository] : [],
      },
    },
  ],
  '@react-native-firebase/app',
  './native/withAppDelegate',
  '@react-native-firebase/messaging',
  './native/withNotificationIcon',
  // airbridge.json has another setting of this SDK: it handles only the links that were created with Airbridge.
  [
    'airbridge-expo-sdk',
    { appName: airbridgeApp, appToken: airbridgeToken, customDomains: [attributionHost] },
  ],
  [
    '@braze/expo-plugin',
    {
      enableBrazeIosPush: true,
      iosForwardUniversalLinks: true,
      androidHandlePushDeepLinksAutomatically: true,
      androidNotificationSmallIcon: '@drawable/ic_notification',
      androidFirebaseMessagingFallbackServiceEnabled: true,
      androidFirebaseMessagingFallbackServiceClasspath:
        'io.invertase.firebase.messaging.ReactNativeFirebaseMessagingService',
      // The app passes the push token to Braze itself.
      enableFirebaseCloudMessaging: false,
    },
  ],
  [
    'react-native-fbsdk-next',
    {
      appID: facebookAppId,
      clientToken: facebookClientToken,
      displayName,
      scheme: `fb${facebookAppId}`,
      // The app starts the SDK itself. On iOS it first asks the user for permission to track.
      isAutoInitEnabled: false,
      iosUserTrackingPermission: trackingReason,
    },
  ],
  [
    '@react-native-kakao/core',
    {
      nativeAppKey: kakaoAppKey,
      android: { authCodeHandlerActivity: true },
      // On iOS this plugin can't add the code that returns from KakaoTalk to the app, because Expo's template has no place
      // for it. native/withSceneDelegate.js adds that code instead.
      ios: {},
    },
  ],
  'expo-apple-authentication',
  ...sentryUpload,
  [
    '@code-push-next/react-native-code-push/expo',
    {
      android: { CodePushDeploymentKey: androidUpdateKey, CodePushServerURL: updateServer },
      ios: { CodePushDeploymentKey: iosUpdateKey, CodePushServerURL: updateServer },
    },
  ],
  ['./native/withSignedUpdates', updatePublicKey],
  ['expo-tracking-transparency', { userTrackingPermission: trackingReason }],
  [
    'expo-image-picker',
    {
      photosPermission: photosReason,
      cameraPermission: cameraReason,
      microphonePermission: microphoneReason,
    },
  ],
  [
    'expo-media-library',
    // The app only saves photos to the library. To choose photos it opens the system's picker, which needs no permission.
    { photosPermission: photosReason, savePhotosPermission: photosReason, granularPermissions: [] },
  ],
];

const config: ExpoConfig = {
  name: 'kavrin',
  slug: 'kavrin',
  scheme: 'kavrin',
  version,
  orientation: 'portrait',
  icon: './src/Assets/App/icon.png',
  ios: {
    userInterfaceStyle: 'light',
    infoPlist: {
      CFBundleDisplayName: displayName,
      NSAppTransportSecurity: transportSecurity,
      UIBackgroundModes: ['remote-notification'],
    },
    // Xcode changes this to "production" when it exports the app for the store.
    entitlements: { 'aps-environment': 'development' },
    bundleIdentifier: iosBundleId,
    buildNumber,
    // The app only uses the encryption of the system. Without this setting the store would ask about it at every upload.
    config: { usesNonExemptEncryption: false },
    usesAppleSignIn: true,
    googleServicesFile: iosServiceFile,
    associatedDomains: [webDomain, ...linkHosts].map((host) => `applinks:${host}`),
  },
  android: {
    package: androidPackage,
    versionCode: Number(versionCode),
    permissions: ['android.permission.POST_NOTIFICATIONS'],
    // Libraries ask for these permissions, but the app doesn't need them. The system's own apps take and choose photos. Only
    // React Native's developer menu draws over other apps.
    blockedPermissions: [
      'android.permission.CAMERA',
      'android.permission.RECORD_AUDIO',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
    googleServicesFile: androidServiceFile,
    adaptiveIcon: {
      foregroundImage: './src/Assets/App/adaptive-foreground.png',
      backgroundImage: './src/Assets/App/adaptive-background.png',
    },
    intentFilters: [openLinksOf('http', [webDomain]), openLinksOf(serviceScheme, linkHosts)],
  },
  web: { bundler: 'metro', output: 'single' },
  experiments: { reactCompiler: true },
  plugins,
};

export default withDisplayName(config);
