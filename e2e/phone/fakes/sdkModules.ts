import {
  APNS_TOKEN,
  FCM_TOKEN,
  type Device,
  type Emit,
  type LaunchCause,
  type NativeModules,
} from './device';
import { deliverLink, reportAirbridgeLinks } from './incomingLink';

type Done = (...results: unknown[]) => void;
type SentryEvent = { message?: string; exception?: { values: { type: string; value: string }[] } };

/** Returns the errors in a message of Sentry's SDK. Such an "envelope" has lines of JSON. An error follows its header. */
function readErrorReports(envelope: string): string[] {
  const lines = Buffer.from(envelope, 'base64').toString().split('\n');
  return lines
    .filter((_line, index) => lines[index - 1]?.includes('"type":"event"'))
    .map((line) => {
      const { message, exception } = JSON.parse(line) as SentryEvent;
      return exception?.values.map(({ type, value }) => `${type}: ${value}`).join(', ') ?? String(message);
    });
}

/** The native modules of SDKs such as Firebase and Braze. The tests run the real JavaScript parts of these SDKs. */
export function createSdkModules(device: Device, cause: LaunchCause, emit: Emit): NativeModules {
  const { push, isReload } = cause;
  // After a reload of the script, the SDKs no longer report the push that has launched the app. Only Firebase on Android
  // does so again.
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
        // On iOS Firebase reports the push that has launched the app twice: by this event, and in
        // `getInitialNotification`.
        if (push && !isReload && device.system === 'ios' && event === 'messaging_notification_opened')
          device.clock.after(0, () => emit(`rnfb_${event}`, { data: push }));
      },
    },
    // Firebase copies the methods of its modules. So the fake has to contain each method that the app uses.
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
        // On iOS the SDK also opens the link of the push itself, soon after its start.
        if (campaignPush && device.system === 'ios')
          device.clock.after(500, () => deliverLink(emit, campaignPush));
      },
      getInitialPushPayload: (done: Done) => done(null, campaignPush ? { url: campaignPush } : null),
      getDeviceId: (done: Done) => done(null, 'braze-device-id'),
    },
    FetchInteractor: { fetchDeviceUUID: (_id: string, done: Done) => done('airbridge-device-id') },
    DeeplinkInteractor: { listen: () => reportAirbridgeLinks(device, cause, emit) },
    FBAppEventsLogger: { AppEvents: {}, AppEventParams: {} },
    FBAppLink: {
      // Airbridge's SDK reports the link of an advertisement on both systems. On Android, Facebook's SDK reports it, too.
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
        readErrorReports(envelope).forEach(device.report);
        return true;
      },
    },
  };
}
