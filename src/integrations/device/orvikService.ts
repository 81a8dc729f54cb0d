import type { AxiosResponse } from 'axios';
import { Platform } from 'react-native';

import type { OrvikUserEvent } from '@/core/analytics/eventsSlice';
import { NOTIFICATION_FCM_OPEN, USER_ACTIVE, V7 } from '@/core/api/apiPaths';
import { createBearerHeader } from '@/core/api/bearerHeader';
import { apiClient, getDefaultDeviceId, orvikClient, setDefaultDeviceId } from '@/core/api/http';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { getAppVersion, getDeviceId, getFcmToken } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { callSdkForResult } from '@/platform/callSdkForResult';
import type { PushData } from '@/platform/push';

import { updateFirstCheckIn } from './firstCheckIn';
import { handleOrvikVariableSetAction } from './orvikSlice';
import type { RemoteVariables } from './remoteVariables';

// Orvik is the server that knows all devices with the app. It gives each device an ID, sends pushes and the remote
// variables, and collects analytics events.

type OrvikCheckInRequest = {
  os: string;
  app: 'kavrin-app';
  appVersion: string;
  fcmDeviceId: string;
  fcmToken: string;
  claims?: string[];
};
export type OrvikSignOutResult = { uid?: string; variable?: RemoteVariables };
export type OrvikCheckInResult = OrvikSignOutResult & { deviceId?: string; isSigned?: boolean };
type OrvikReply<Result> = { result?: Result };

const MAX_RETRIES = 5;
const RETRY_DELAY = 3000;

/** Collects the data for a check-in: the app's version, and the IDs that other services have given to the device. */
async function collectCheckInData(): Promise<OrvikCheckInRequest> {
  const [brazeId, airbridgeId, fcmDeviceId, fcmToken] = await Promise.all([
    braze.getInstallTrackingId(),
    airbridge.getDeviceId(),
    callSdkForResult(getDeviceId),
    callSdkForResult(getFcmToken),
  ]);
  const claims = [
    ...(airbridgeId ? [`airbridge:${airbridgeId}`] : []),
    ...(brazeId ? [`braze_device_id:${brazeId}`] : []),
  ];
  return {
    os: Platform.OS,
    app: 'kavrin-app',
    appVersion: await getAppVersion(),
    fcmDeviceId: fcmDeviceId ?? '',
    fcmToken: fcmToken ?? '',
    ...(claims.length > 0 && { claims }),
  };
}

/**
 * Registers this device with Orvik, and stores the answer: the device's ID and the remote variables. Tries again
 * later if Orvik returns no ID.
 */
export async function postOrvikCheckIn(retriesLeft: number): Promise<void> {
  updateFirstCheckIn('under way');
  const isComplete = await checkInAndStoreAnswer(retriesLeft).catch(() => false);
  // Some screens wait until the check-in is over. After a failure, they must not wait for the retries, too.
  updateFirstCheckIn('over');
  if (!isComplete && retriesLeft > 0) setTimeout(() => void postOrvikCheckIn(retriesLeft - 1), RETRY_DELAY);
}

/** Sends one check-in, and stores the answer. Returns false if another attempt is needed to get a device ID. */
async function checkInAndStoreAnswer(retriesLeft: number): Promise<boolean> {
  const retryNumber = MAX_RETRIES - retriesLeft;
  const query = retryNumber > 0 ? `?retry=${retryNumber}` : '';
  const path = `api/orvik/device/check-in${query}`;
  const reply = await orvikClient.post<OrvikReply<OrvikCheckInResult>>(path, await collectCheckInData());
  if (reply.status !== 200) return true; // There is nothing to store, and no other attempt follows.

  const { deviceId, isSigned, variable, uid } = reply.data.result ?? {};
  // Without a device ID, the last attempt stores nothing. Earlier attempts still store the variables.
  const isLastAttempt = retriesLeft === 0;
  if (!deviceId && isLastAttempt) return false;
  if (deviceId) {
    await storage.setItem(SHARED_KEYS.deviceId, deviceId);
    setDeviceIdHeader(deviceId);
  }

  if (uid) braze.setUserId(uid);
  const isMember = Boolean(getStore().getState().auth.accessToken);
  // `isSigned` is true if the servers already know that this device belongs to the member.
  if (isMember && !isSigned) await postOrvikLoginUpdate();
  if (hasVariables(variable)) await saveRemoteVariables(variable);
  return Boolean(deviceId);
}

/** Adds the device ID as a header to all later requests, both to Orvik and to the main server. */
function setDeviceIdHeader(deviceId: string): void {
  setDefaultDeviceId(apiClient, deviceId);
  setDefaultDeviceId(orvikClient, deviceId);
}

const hasVariables = (variable: RemoteVariables | undefined): variable is RemoteVariables =>
  typeof variable === 'object' && !isEmpty(variable);

/** Stores the variables for the next start of the app, and shows them in the open screens. */
async function saveRemoteVariables(variable: RemoteVariables): Promise<void> {
  await storage.setItem('variableFromOrvik', JSON.stringify(variable));
  getStore().dispatch(handleOrvikVariableSetAction(variable));
}

/** Reports to the main server that this device belongs to the signed-in member. */
function postOrvikLoginUpdate(): Promise<AxiosResponse> {
  const { accessToken } = getStore().getState().auth;
  const headers = createBearerHeader(accessToken);
  return apiClient.post('v7/app/auth/orvik-check', undefined, { headers });
}

/**
 * Calls `post`, which sends a request. Before that, makes sure that requests have a header with the device's ID.
 * Returns undefined if the device has no ID yet, or if the request fails.
 */
async function withOrvikDeviceHeader<Reply>(post: () => Promise<Reply>): Promise<Reply | undefined> {
  try {
    const isHeaderSet = getDefaultDeviceId(apiClient) && getDefaultDeviceId(orvikClient);
    if (!isHeaderSet) {
      // There was no check-in since the app's start. For example, the system has started the app in the background to
      // receive a push. So use the stored ID of an earlier check-in.
      const deviceId = await storage.getItem(SHARED_KEYS.deviceId);
      if (!deviceId) return undefined;
      setDeviceIdHeader(deviceId);
    }
    return await post();
  } catch {
    return undefined;
  }
}

const createNonce = () => `${Date.now()}.${1_000_000 + Math.floor(Math.random() * 9_000_000)}`;

type MessageKey = Pick<PushData, 'deviceId' | 'messageId'>;

/** Reports to Orvik that the device has received a push, or that the user has tapped it. */
async function reportPushEvent({ deviceId, messageId }: MessageKey, event: string): Promise<void> {
  if (!deviceId || !messageId) return;
  // Use the device ID from the push, by which Orvik finds the push. The device may have got a new ID since.
  const pushPath = `${encodeURIComponent(deviceId)}/message/${encodeURIComponent(messageId)}`;
  const headers = { 'x-orvik-request-nonce': createNonce() };
  await withOrvikDeviceHeader(() =>
    orvikClient.post(`api/orvik/device/${pushPath}/${event}`, undefined, { headers }),
  );
}

/** Reports that the device has received a push. The user has not necessarily read it, in spite of the name. */
export const postOrvikFcmMessageRead = (message: MessageKey) => reportPushEvent(message, 'pong');
/** Reports that the user has tapped the notification of a push. */
export const postOrvikFcmMessagePressed = (message: MessageKey) => reportPushEvent(message, 'read?from=PUSH');

/** Reports to Orvik that the member has signed out. The answer can contain new remote variables, which are stored. */
export async function postOrvikLogout(): Promise<void> {
  const reply = await withOrvikDeviceHeader(() =>
    orvikClient.post<OrvikReply<OrvikSignOutResult>>('api/orvik/device/sign-out'),
  );
  if (reply?.status !== 200) return;
  const { uid, variable } = reply.data.result ?? {};
  if (uid && hasVariables(variable)) await saveRemoteVariables(variable).catch(() => undefined);
}

export async function postOrvikActive(): Promise<void> {
  await withOrvikDeviceHeader(() => orvikClient.post('api/orvik/device/active'));
}

/** Sends analytics events at once. `eventLog.ts` collects most events instead, and sends them in groups. */
export async function sendEventToOrvik(events: OrvikUserEvent[]): Promise<void> {
  await withOrvikDeviceHeader(() => orvikClient.post('api/orvik/user-event/logs', { events }));
}

/** Reports to the main server that the app is in the foreground. */
export async function requestUserActive(): Promise<void> {
  const { userId } = getStore().getState().auth;
  const body = {
    ...(userId !== null && { id_user: userId }),
    device_id: (await callSdkForResult(getDeviceId)) ?? '',
    device_type: Platform.OS,
  };
  await apiClient.post(`${V7}/${USER_ACTIVE}`, body).catch(() => undefined);
}

/** Reports that the user has opened a push that was sent to many users. The server counts these users. */
export async function requestPushOpenCount(batch: Pick<PushData, 'id_batch_push_info'>): Promise<void> {
  await apiClient.post(`${V7}/${NOTIFICATION_FCM_OPEN}`, batch).catch(() => undefined);
}
