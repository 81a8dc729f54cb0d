import type { Device, Emit, LaunchCause, NativeModule, NativeModules } from './device';
import { deliverLink, launchLinkOf } from './incomingLink';
import { onSystemScreen } from './systemScreens';

/** A link of this scheme comes back to the app. */
export const OWN_SCHEME = 'kavrin:';

type Done = (...results: unknown[]) => void;

export const connectionOf = ({ isOnline }: Device) => ({
  type: isOnline ? 'wifi' : 'none',
  isConnected: isOnline,
  isInternetReachable: isOnline,
});

function storageModule({ storage, clock, fail }: Device): NativeModule {
  const answer = (done: Done, result?: unknown) => clock.after(0, () => done(null, result));
  return {
    getAllKeys: (done: Done) => answer(done, [...storage.keys()]),
    multiGet: (keys: string[], done: Done) =>
      answer(
        done,
        keys.map((key) => [key, storage.get(key) ?? null]),
      ),
    multiSet: (pairs: [string, unknown][], done: Done) => {
      for (const [key, value] of pairs) {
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

/** The native modules of React Native itself, and of the libraries that stand for the system. */
export function systemModules(device: Device, cause: LaunchCause, emit: Emit): NativeModules {
  const { system, screen, insets, permissions } = device;
  const linking = {
    getInitialURL: async () => launchLinkOf(device, cause) ?? null,
    // Both systems know only of apps that the app has listed.
    canOpenURL: async (url: string) => /^https?:/.test(url) || url.startsWith(OWN_SCHEME),
    openURL: async (url: string) => {
      if (url.startsWith(OWN_SCHEME)) device.clock.after(0, () => deliverLink(emit, url));
    },
  };
  const isAllowed = (permission: string) =>
    permission.endsWith('POST_NOTIFICATIONS') ? permissions.notifications : permissions.photos;
  const no = (done: Done) => done(false);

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
    AccessibilityInfo: { isReduceMotionEnabled: no, isTouchExplorationEnabled: no },
    AccessibilityManager: { getCurrentReduceMotionState: no, getCurrentVoiceOverState: no },
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: () => void) => device.clock.after(50, run),
    },
    ExceptionsManager: {
      reportException: ({ message }: { message: string }) => device.fail(`Uncaught: ${message}`),
    },
    IntentAndroid: linking,
    LinkingManager: linking,
    ShareModule: { share: onSystemScreen(device, 'The share sheet', () => ({ action: 'sharedAction' })) },
    ActionSheetManager: {
      showShareActionSheetWithOptions: onSystemScreen(
        device,
        'The share sheet',
        (_options: unknown, _fail: Done, done: Done) => done(true, 'messages'),
      ),
    },
    ImageLoader: { getSize: async () => (system === 'ios' ? [400, 300] : { width: 400, height: 300 }) },
    PermissionsAndroid: {
      checkPermission: async (permission: string) => isAllowed(permission),
      requestPermission: async (permission: string) => (isAllowed(permission) ? 'granted' : 'denied'),
    },
    RNCAsyncStorage: storageModule(device),
    RNCNetInfo: { getCurrentState: async () => connectionOf(device) },
    RNCSafeAreaContext: {
      initialWindowMetrics: {
        insets,
        frame: { x: 0, y: 0, width: screen.width, height: screen.height },
      },
    },
  };
}
