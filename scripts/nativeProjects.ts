import { readFileSync } from 'node:fs';

type Rule = [file: string, fault: string, isSound: (text: string) => boolean];

const INFO = 'ios/kavrin/Info.plist';
const MANIFEST = 'android/app/src/main/AndroidManifest.xml';

const has = (pattern: RegExp) => (text: string) => pattern.test(text);
const lacks = (pattern: RegExp) => (text: string) => !pattern.test(text);
const uploadsOnlyWithToken = (text: string) =>
  /sentry(\.gradle|-xcode)/.test(text) === Boolean(process.env.SENTRY_AUTH_TOKEN);

/** Firebase ends the app at launch unless its key has 39 characters and begins with "A". */
const KEY = 'A[\\w-]{38}';

const RULES: Rule[] = [
  [
    'ios/kavrin/GoogleService-Info.plist',
    'The Firebase key is malformed',
    has(RegExp(`API_KEY</key>\\s*<string>${KEY}<`)),
  ],
  [
    'android/app/google-services.json',
    'The Firebase key is malformed',
    has(RegExp(`"current_key":\\s*"${KEY}"`)),
  ],
  ['ios/kavrin/AppDelegate.swift', 'Firebase is not started', has(/FirebaseApp\.configure\(\)/)],
  [INFO, 'The scene manifest is missing', has(/UISceneDelegateClassName/)],
  [INFO, 'Pushes do not wake the app', has(/<string>remote-notification</)],
  ['ios/kavrin/kavrin.entitlements', 'The app may get no pushes', has(/aps-environment/)],
  [INFO, 'The reason for tracking is missing', has(/NSUserTrackingUsageDescription/)],
  [INFO, 'The reason for saving photos is missing', has(/NSPhotoLibraryAddUsageDescription/)],
  [MANIFEST, 'The app may show no pushes', has(/POST_NOTIFICATIONS/)],
  [
    MANIFEST,
    'The app asks for media that the store restricts',
    lacks(/READ_MEDIA_(IMAGES|VIDEO|AUDIO)"(?![^>]*"remove")/),
  ],
  ['android/app/build.gradle', 'The upload to Sentry does not follow the token', uploadsOnlyWithToken],
  [
    'ios/kavrin.xcodeproj/project.pbxproj',
    'The upload to Sentry does not follow the token',
    uploadsOnlyWithToken,
  ],
];

/** What in the generated projects would keep the app from being built, launched or accepted by a store. */
export const findProjectFaults = (): string[] =>
  RULES.filter(([file, , isSound]) => !isSound(readFileSync(file, 'utf8'))).map(
    ([file, fault]) => `${fault}: ${file}`,
  );
