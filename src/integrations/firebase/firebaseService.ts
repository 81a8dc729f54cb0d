import { Linking, Platform } from 'react-native';

import { sendCustomAirbridgeEvent } from '@/core/analytics/attributionEvents';
import { packageManifest } from '@/core/config/packageManifest';
import { settings } from '@/core/config/settings';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { readDynamicLink } from '@/integrations/links/dynamicLink';
import { braze } from '@/platform/braze';
import { firebase } from '@/platform/firebase';
import { pushMessaging } from '@/platform/push';

/** Data with which the main server can send pushes to a device. */
export type TokenRegistration = {
  device_token: string;
  /** The ID that Firebase has given to this installation of the app. */
  device_id: string;
  device_type: string;
  app_version: string;
  ad_id: string;
};

let sendPushToken: (registration: TokenRegistration) => Promise<unknown> = async () => undefined;

/**
 * Sets the function with which `postFcmToken` sends the push token to the main server. This module can't import the
 * function itself, because it belongs to the folder `accounts/`.
 */
export function setPushTokenSender(sendToken: typeof sendPushToken): void {
  sendPushToken = sendToken;
}

export const getDeviceId = () => firebase.getInstallationId();
export const getFcmToken = () => pushMessaging.getToken();

/** Returns the version of the running app. In "8.3.3.12", the last number is the number of the over-the-air update. */
export const getAppVersion = async () =>
  (await storage.getItem(SHARED_KEYS.appVersion)) || packageManifest.version;

/** Sends the device's push token to the main server and to Braze. Rejects if Firebase has no token for this device. */
export async function postFcmToken({ token, idfa }: { token?: string; idfa: string }): Promise<void> {
  const device_id = await getDeviceId();
  const app_version = await getAppVersion();
  const device_token = token || (await getFcmToken());
  const registration = { device_token, device_id, device_type: Platform.OS, app_version, ad_id: idfa };
  // Don't wait for the server, and ignore failures: the app sends the token again at the next start or login.
  sendPushToken(registration).catch(() => undefined);
  braze.registerPushToken(device_token);
}

const MINIMUM_FETCH_INTERVAL = 30_000;

export async function fetchConfig(): Promise<void> {
  await firebase.setConfigSettings({ minimumFetchIntervalMillis: MINIMUM_FETCH_INTERVAL });
  await firebase.fetchAndActivate();
}

/** Fetches the values of Firebase Remote Config. Resolves to true if there were new ones. */
export const refreshConfig = () => firebase.fetchAndActivate();

export const getRemoteValue = (key: string) => firebase.getValue(key);
export const getRemoteBooleanValue = (key: string) => getRemoteValue(key).asBoolean();
export const getRemoteNumberValue = (key: string) => getRemoteValue(key).asNumber();
export const getRemoteStringValue = (key: string) => getRemoteValue(key).asString();
export const getSourceValue = (key: string) => getRemoteValue(key).getSource();

type Parameters = Record<string, unknown>;

export const logEvent = (name: string, parameters?: Parameters) => firebase.logEvent(name, parameters);
export const logScreenViewEvent = (screenClass: string, screenName: string) =>
  firebase.logScreenView({ screen_class: screenClass, screen_name: screenName });
export const logViewItemEvent = (parameters: Parameters) => firebase.logEvent('view_item', parameters);
export const logShareEvent = (parameters: Parameters) => firebase.logEvent('share', parameters);

export const setUserProperty = (name: string, value: string | null) => firebase.setUserProperty(name, value);

export async function setUserProperties(properties: Record<string, string | null>): Promise<void> {
  await Promise.all(Object.entries(properties).map(([name, value]) => setUserProperty(name, value)));
}

/**
 * Sends an analytics event, and returns nothing in spite of its name. The event contains what the user has done
 * (`action`), and the advertising campaign whose link has launched the app.
 */
export async function getUtmParameters(action: string): Promise<void> {
  const attributes = readDynamicLink(await Linking.getInitialURL())?.utmParameters;
  sendCustomAirbridgeEvent('utm_test', { action, attributes });
}

/** Returns a link to the community's list of popular posts, for sharing. In spite of the name, the link is long. */
export function buildShortLink(): string {
  const { androidPackage, iosBundleId, appStoreId } = settings.store;
  // Firebase has defined the names of these parameters, for its dynamic links.
  const query = new URLSearchParams({
    utm_campaign: 'lumo_camp',
    utm_medium: 'lumo_medium',
    utm_source: 'lumo_source',
    st: '카브린 커뮤니티 HOT',
    sd: '커뮤니티 desc',
    apn: androidPackage,
    ibi: iosBundleId,
    isi: appStoreId,
    efr: '1',
  });
  return `${settings.scheme}://${settings.linkHost}/community/hot?${query}`;
}
