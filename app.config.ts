import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withStringsXml } from 'expo/config-plugins';

import { version } from './package.json';
import sampleKeys from './src/core/config/sampleKeys.json';

/* eslint-disable expo/no-env-var-destructuring -- Node reads this file: nothing is put in place at build time. */
/** Settings of the native projects. Each can be given at build time; what stands here are samples. */
const {
  EXPO_PUBLIC_ANDROID_PACKAGE: androidPackage = sampleKeys.androidPackage,
  EXPO_PUBLIC_IOS_BUNDLE_ID: iosBundleId = sampleKeys.iosBundleId,
  EXPO_PUBLIC_SERVICE_DOMAIN: serviceDomain = 'kavrin.localhost',
  EXPO_PUBLIC_SERVICE_SCHEME: serviceScheme = /(^|\.)localhost$|:\d+$/.test(serviceDomain) ? 'http' : 'https',
  EXPO_PUBLIC_UPDATE_KEY_ANDROID: androidUpdateKey = sampleKeys.androidUpdateKey,
  EXPO_PUBLIC_UPDATE_KEY_IOS: iosUpdateKey = sampleKeys.iosUpdateKey,
  EXPO_PUBLIC_KAKAO_APP_KEY: kakaoAppKey = sampleKeys.kakaoAppKey,
  // Kakao's SDK for Android comes from a Maven repository of Kakao's own, or from a mirror of it.
  KAKAO_MAVEN_REPOSITORY: kakaoRepository,
  UPDATE_SERVER: updateServer = 'https://updates.kavrin.localhost/',
  // In PEM format. Updates over the air are signed with its private half.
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
  // The stores take no number twice.
  ANDROID_VERSION_CODE: versionCode = '1',
  IOS_BUILD_NUMBER: buildNumber = '1',
  // "free" leaves out what only a paid Apple account may sign.
  APPLE_ACCOUNT: appleAccount = 'paid',
} = process.env;
// The key of Android's release is read when Gradle builds: see native/withReleaseKey.js.

const domain = serviceDomain.replace(/:\d+$/, '');
const attributionHost = process.env.EXPO_PUBLIC_ATTRIBUTION_HOST ?? `ab.${domain}`;
const webDomain = process.env.EXPO_PUBLIC_WEB_DOMAIN ?? domain;
/** Web addresses that open in the app where it is installed, beside the plain http ones of the web domain. */
const linkHosts = [
  process.env.EXPO_PUBLIC_LINK_HOST ?? `link.${domain}`,
  process.env.EXPO_PUBLIC_SHORT_LINK_HOST ?? `s.${domain}`,
  attributionHost,
  new URL(process.env.EXPO_PUBLIC_MOBILE_WEB ?? `https://m.${domain}`).hostname,
];

/** One filter for each scheme: within a filter Android pairs every scheme with every host. */
const openLinksOf = (scheme: string, hosts: string[]) => ({
  action: 'VIEW',
  autoVerify: true,
  category: ['BROWSABLE', 'DEFAULT'],
  data: hosts.map((host) => ({ scheme, host })),
});

/** What people see. The projects themselves have a Latin name, since build tools take no other. */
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
/** A file field of a hosted page offers to take a photo or a video. Without these reasons iOS would end the app. */
const cameraReason = '사진과 동영상을 찍어 올리기 위해 사용됩니다.';
const microphoneReason = '동영상에 소리를 함께 담기 위해 사용됩니다.';

const fonts = ['Bold', 'Medium', 'Regular'].map(
  (weight) => `./node_modules/spoqa-han-sans/Subset/SpoqaHanSansNeo/SpoqaHanSansNeo-${weight}.ttf`,
);

type Plugins = NonNullable<ExpoConfig['plugins']>;

/** The plugin only uploads source maps and symbols, and without a token that would fail a release build. */
const sentryUpload: Plugins = sentryToken
  ? [['@sentry/react-native/expo', { organization: sentryOrganization, project: sentryProject }]]
  : [];

/** iOS allows plain http only to the names that the app lists. */
const transportSecurity = {
  NSAllowsLocalNetworking: true,
  ...(serviceScheme === 'http' && {
    NSExceptionDomains: {
      [domain]: { NSIncludesSubdomains: true, NSExceptionAllowsInsecureHTTPLoads: true },
    },
  }),
};

/** From 18.0.2 on Facebook's SDK no longer fits its React Native package in Xcode 16. */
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
        // The SDKs of Firebase are written in Swift and link as frameworks only.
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
  // airbridge.json has more of its settings: that it leaves all links to the app but those that it has made.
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
      // The app hands over the push token itself.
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
      // The app starts the SDK itself, on iOS after the user was asked.
      isAutoInitEnabled: false,
      iosUserTrackingPermission: trackingReason,
    },
  ],
  [
    '@react-native-kakao/core',
    {
      nativeAppKey: kakaoAppKey,
      android: { authCodeHandlerActivity: true },
      // Its line for the way back finds no place in Expo's template: see native/withSceneDelegate.js.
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
    // The app only adds to the library, and picks through the system's picker: it needs no right to read.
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
    // Xcode makes it "production" when it exports the app for the store.
    entitlements: { 'aps-environment': 'development' },
    bundleIdentifier: iosBundleId,
    buildNumber,
    // Without an answer here the store asks at every upload. The app has only the system's own encryption.
    config: { usesNonExemptEncryption: false },
    usesAppleSignIn: true,
    googleServicesFile: iosServiceFile,
    associatedDomains: [webDomain, ...linkHosts].map((host) => `applinks:${host}`),
  },
  android: {
    package: androidPackage,
    versionCode: Number(versionCode),
    permissions: ['android.permission.POST_NOTIFICATIONS'],
    // The system's own apps take the photos and pick them. Only React Native's developer menu draws over other apps.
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
