import {
  APNS_TOKEN,
  FCM_TOKEN,
  type Device,
  type Emit,
  type LaunchCause,
  type NativeModules,
} from './device';
import { deliverLink, tellAirbridgeLinks } from './incomingLink';

type Done = (...results: unknown[]) => void;
type SentryEvent = { message?: string; exception?: { values: { type: string; value: string }[] } };

/** An envelope is lines of JSON, in which each item follows its header. */
function readReports(envelope: string): string[] {
  const lines = Buffer.from(envelope, 'base64').toString().split('\n');
  return lines
    .filter((_line, index) => lines[index - 1]?.includes('"type":"event"'))
    .map((line) => {
      const { message, exception } = JSON.parse(line) as SentryEvent;
      return exception?.values.map(({ type, value }) => `${type}: ${value}`).join(', ') ?? String(message);
    });
}

/** The native halves of the outside SDKs. Their JavaScript halves are the real ones. */
export function sdkModules(device: Device, cause: LaunchCause, emit: Emit): NativeModules {
  const { push, isReload } = cause;
  // Braze forgets it once the app has read it. So does Firebase on iOS, but not on Android.
  const campaignPush = isReload ? undefined : cause.campaignPush;
  const isPushForgotten = isReload && device.system === 'ios';
  const authorization = async () => (device.permissions.notifications ? 1 : 0);
  let activeConfig = {};

  async function fetchAndActivate() {
    if (!device.isOnline) throw new Error('The remote config cannot be fetched.');
    const entries = Object.entries(device.remoteConfig);
    activeConfig = Object.fromEntries(entries.map(([key, value]) => [key, { value, source: 'remote' }]));
    return { result: true, constants: { values: activeConfig } };
  }

  return {
    RNFBAppModule: {
      NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: { messagingSenderId: '1' } }],
      FIREBASE_RAW_JSON: '{}',
      eventsAddListener: (event: string) => {
        // iOS tells of the tap that launched the app here, and once more as the initial notification.
        if (push && !isReload && device.system === 'ios' && event === 'messaging_notification_opened')
          device.clock.after(0, () => emit(`rnfb_${event}`, { data: push }));
      },
    },
    // Firebase copies its modules' methods, so each one that is used has to be listed.
    RNFBMessagingModule: {
      isRegisteredForRemoteNotifications: true,
      getToken: async () => FCM_TOKEN,
      getAPNSToken: async () => APNS_TOKEN,
      requestPermission: authorization,
      hasPermission: authorization,
      getInitialNotification: async () => (push && !isPushForgotten ? { data: push } : null),
      signalBackgroundMessageHandlerSet: () => undefined,
      completeNotificationProcessing: () => undefined,
    },
    RNFBInstallationsModule: { getId: async () => 'installation-id' },
    RNFBAnalyticsModule: { logEvent: async () => null, setUserProperty: async () => null },
    RNFBConfigModule: {
      setConfigSettings: async () => ({ constants: { values: activeConfig } }),
      fetchAndActivate,
    },
    BrazeReactBridge: {
      initialize: () => {
        // On iOS the SDK also opens the link itself, as soon as it runs.
        if (campaignPush && device.system === 'ios')
          device.clock.after(500, () => deliverLink(emit, campaignPush));
      },
      getInitialPushPayload: (done: Done) => done(null, campaignPush ? { url: campaignPush } : null),
      getDeviceId: (done: Done) => done(null, 'braze-device-id'),
    },
    FetchInteractor: { fetchDeviceUUID: (_id: string, done: Done) => done('airbridge-device-id') },
    DeeplinkInteractor: { listen: () => tellAirbridgeLinks(device, cause, emit) },
    FBAppEventsLogger: { AppEvents: {}, AppEventParams: {} },
    FBAppLink: {
      // On iOS the advertisement was one of Airbridge.
      fetchDeferredAppLink: () => {
        const link = device.system === 'android' ? cause.deferredLink : undefined;
        return new Promise((resolve) => void device.clock.after(3000, () => resolve(link ?? null)));
      },
    },
    CodePush: {
      codePushInstallModeImmediate: 0,
      codePushInstallModeOnNextRestart: 1,
      codePushInstallModeOnNextResume: 2,
      codePushUpdateStateRunning: 0,
      codePushUpdateStatePending: 1,
      codePushUpdateStateLatest: 2,
      getConfiguration: async () => ({
        appVersion: '1.0.0',
        serverUrl: 'https://updates.kavrin.localhost/',
        deploymentKey: 'deployment-key',
        clientUniqueId: 'client-id',
      }),
      downloadUpdate: async (release: object) => release,
    },
    RNSentry: {
      initNativeSdk: async () => true,
      fetchNativeRelease: async () => ({ id: 'kr.kavrin.app', version: '1.0.0', build: '1' }),
      captureEnvelope: async (envelope: string) => {
        readReports(envelope).forEach(device.report);
        return true;
      },
    },
  };
}
