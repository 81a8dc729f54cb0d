/*
 * Builds a table of fake native modules whose answers come from one `device` object, so a change
 * to its storage, permissions or connection shows in the next call. Storage callbacks and links to
 * the app itself go through the device's clock, while other methods answer by promise or call back
 * at once. Storage contents live in the device and not in the modules, so modules created again
 * for the same device find the earlier entries.
 */
import type { Device, Emit, LaunchCause, NativeModule, NativeModules } from './device';
import { deliverLink, getLaunchLink } from './incomingLink';
import { createSystemScreenMethod } from './systemScreens';

/** The app itself opens links that begin with this. */
export const OWN_SCHEME = 'kavrin:';

type Done = (...results: unknown[]) => void;

/** Returns the state of the connection as the library NetInfo reports it. */
export const getConnectionState = ({ isOnline }: Device) => ({
  type: isOnline ? 'wifi' : 'none',
  isConnected: isOnline,
  isInternetReachable: isOnline,
});

/**
 * Reads and writes touch the map during the call itself, and only the callback waits for the
 * clock. So a result holds what was stored at the time of the call, even if a write follows before
 * `done` runs.
 */
function createStorageModule({ storage, clock, fail }: Device): NativeModule {
  /** Calls `done` without an error. */
  const answer = (done: Done, result?: unknown) => clock.after(0, () => done(null, result));
  return {
    getAllKeys: (done: Done) => answer(done, [...storage.keys()]),
    // A missing key still gets a pair, in the order of the request: with only "a" stored as "1",
    // asking for "a" and "b" gives [["a", "1"], ["b", null]]. An empty text stays an empty text.
    multiGet: (keys: string[], done: Done) =>
      answer(
        done,
        keys.map((key) => [key, storage.get(key) ?? null]),
      ),
    multiSet: (pairs: [string, unknown][], done: Done) => {
      for (const [key, value] of pairs) {
        // A value of another type is not written, so an earlier text under that key stays.
        if (typeof value === 'string') storage.set(key, value);
        else fail(`Phones store only texts, but "${key}" is ${typeof value}.`);
      }
      answer(done);
    },
    multiRemove: (keys: string[], done: Done) => {
      for (const key of keys) storage.delete(key);
      answer(done);
    },
    clear: (done: Done) => {
      storage.clear();
      answer(done);
    },
  };
}

/** The native modules of React Native itself, and of libraries for functions of the system, such as its storage. */
export function createSystemModules(device: Device, cause: LaunchCause, emit: Emit): NativeModules {
  const { system, screen, insets, permissions } = device;
  // One object serves both systems, because React Native calls `IntentAndroid` on Android and
  // `LinkingManager` on iOS.
  const linking = {
    getInitialURL: async () => getLaunchLink(device, cause) ?? null,
    // The systems only say if another app is installed when this app has declared its name in advance. It declares no
    // names.
    canOpenURL: async (url: string) => /^https?:/.test(url) || url.startsWith(OWN_SCHEME),
    // A link with the app's own scheme comes back to the app as an incoming link, after this call
    // has returned. For other addresses the promise just resolves.
    openURL: async (url: string) => {
      if (url.startsWith(OWN_SCHEME)) device.clock.after(0, () => deliverLink(emit, url));
    },
  };
  // Reads the flags at each call, so a test can change them while the app runs. Names with another
  // ending, such as "android.permission.CAMERA", get the answer for photos.
  const isAllowed = (permission: string) =>
    permission.endsWith('POST_NOTIFICATIONS') ? permissions.notifications : permissions.photos;
  const answerNo = (done: Done) => done(false);

  return {
    PlatformConstants: {
      ...(system === 'android' ? { Version: 35 } : { osVersion: '18.0', interfaceIdiom: 'phone' }),
      reactNativeVersion: { major: 0, minor: 88, patch: 2 },
      isTesting: false,
      isDisableAnimations: false,
    },
    DeviceInfo: { Dimensions: { window: screen, screen } },
    SourceCode: { scriptURL: 'file:///main.jsbundle' },
    AppState: {
      initialAppState: 'active',
      getCurrentAppState: (done: Done) => done({ app_state: 'active' }),
    },
    StatusBarManager: { HEIGHT: insets.top },
    I18nManager: { isRTL: false },
    Appearance: { getColorScheme: () => 'light' },
    AccessibilityInfo: { isReduceMotionEnabled: answerNo, isTouchExplorationEnabled: answerNo },
    AccessibilityManager: { getCurrentReduceMotionState: answerNo, getCurrentVoiceOverState: answerNo },
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: () => void) => device.clock.after(50, run),
    },
    ExceptionsManager: {
      reportException: ({ message }: { message: string }) => device.fail(`Uncaught: ${message}`),
    },
    IntentAndroid: linking,
    LinkingManager: linking,
    ShareModule: {
      share: createSystemScreenMethod(device, 'The share sheet', () => ({ action: 'sharedAction' })),
    },
    ActionSheetManager: {
      showShareActionSheetWithOptions: createSystemScreenMethod(
        device,
        'The share sheet',
        (_options: unknown, _fail: Done, done: Done) => done(true, 'messages'),
      ),
    },
    ImageLoader: { getSize: async () => (system === 'ios' ? [400, 300] : { width: 400, height: 300 }) },
    PermissionsAndroid: {
      checkPermission: async (permission: string) => isAllowed(permission),
      // No dialog opens and no flag changes: a request gives the same answer as the check, but as
      // a word instead of a boolean.
      requestPermission: async (permission: string) => (isAllowed(permission) ? 'granted' : 'denied'),
    },
    RNCAsyncStorage: createStorageModule(device),
    RNCNetInfo: { getCurrentState: async () => getConnectionState(device) },
    RNCSafeAreaContext: {
      initialWindowMetrics: {
        insets,
        frame: { x: 0, y: 0, width: screen.width, height: screen.height },
      },
    },
  };
}
