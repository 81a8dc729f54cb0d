import type { AxiosResponse } from 'axios';
import { Platform } from 'react-native';

import type { OrvikUserEvent } from '@/core/analytics/eventsSlice';
import { NOTIFICATION_FCM_OPEN, USER_ACTIVE, V7 } from '@/core/api/apiPaths';
import { bearer } from '@/core/api/bearer';
import { apiClient, getDefaultDeviceId, orvikClient, setDefaultDeviceId } from '@/core/api/http';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { getAppVersion, getDeviceId, getFcmToken } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { callSdkForResult } from '@/platform/callSdkForResult';
import type { PushData } from '@/platform/push';

import { noteCheckIn } from './firstCheckIn';
import { handleOrvikVariableSetAction } from './orvikSlice';
import type { RemoteVariables } from './remoteVariables';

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

const MOST_RETRIES = 5;
const RETRY_DELAY = 3000;

async function describeDevice(): Promise<OrvikCheckInRequest> {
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
 * Introduces this device to the device service, which answers with its id and the remote variables.
 * An attempt that fails or brings no device id is followed by one more, as long as retries are left.
 */
export async function postOrvikCheckIn(retriesLeft: number): Promise<void> {
  noteCheckIn('under way');
  const isKnown = await checkIn(retriesLeft).catch(() => false);
  noteCheckIn('over');
  if (!isKnown && retriesLeft > 0) setTimeout(() => void postOrvikCheckIn(retriesLeft - 1), RETRY_DELAY);
}

/** One attempt; false when another one is needed, because the reply had no device id. */
async function checkIn(retriesLeft: number): Promise<boolean> {
  const attempt = MOST_RETRIES - retriesLeft;
  const query = attempt > 0 ? `?retry=${attempt}` : '';
  const path = `api/orvik/device/check-in${query}`;
  const reply = await orvikClient.post<OrvikReply<OrvikCheckInResult>>(path, await describeDevice());
  if (reply.status !== 200) return true;

  const { deviceId, isSigned, variable, uid } = reply.data.result ?? {};
  if (deviceId) {
    await storage.setItem(SHARED_KEYS.deviceId, deviceId);
    nameDevice(deviceId);
  } else if (retriesLeft === 0) return false;

  if (uid) braze.setUserId(uid);
  if (getStore().getState().auth.accessToken && !isSigned) await postOrvikLoginUpdate();
  if (isFilled(variable)) await applyVariables(variable);
  return Boolean(deviceId);
}

/** From now on the requests to both servers name this device. */
function nameDevice(deviceId: string): void {
  setDefaultDeviceId(apiClient, deviceId);
  setDefaultDeviceId(orvikClient, deviceId);
}

const isFilled = (variable: RemoteVariables | undefined): variable is RemoteVariables =>
  typeof variable === 'object' && !isEmpty(variable);

async function applyVariables(variable: RemoteVariables): Promise<void> {
  await storage.setItem('variableFromOrvik', JSON.stringify(variable));
  getStore().dispatch(handleOrvikVariableSetAction(variable));
}

/** Tells the main server that the signed-in member owns this device. */
function postOrvikLoginUpdate(): Promise<AxiosResponse> {
  const { accessToken } = getStore().getState().auth;
  const headers = bearer(accessToken);
  return apiClient.post('v7/app/auth/orvik-check', undefined, { headers });
}

/**
 * Sends a report that names this device. A device that has never checked in sends none, and a report
 * that fails is not worth a second attempt.
 */
async function withOrvikDeviceHeader<Reply>(post: () => Promise<Reply>): Promise<Reply | undefined> {
  try {
    if (!getDefaultDeviceId(apiClient) || !getDefaultDeviceId(orvikClient)) {
      // An app that was started in the background, for a push, has not checked in during this run.
      const deviceId = await storage.getItem(SHARED_KEYS.deviceId);
      if (!deviceId) return undefined;
      nameDevice(deviceId);
    }
    return await post();
  } catch {
    return undefined;
  }
}

const createNonce = () => `${Date.now()}.${1_000_000 + Math.floor(Math.random() * 9_000_000)}`;

type MessageKey = Pick<PushData, 'deviceId' | 'messageId'>;

/** The ids are those of the message: the push may have been meant for an earlier id of this device. */
async function postReceipt({ deviceId, messageId }: MessageKey, receipt: string): Promise<void> {
  if (!deviceId || !messageId) return;
  const message = `${encodeURIComponent(deviceId)}/message/${encodeURIComponent(messageId)}`;
  const headers = { 'x-orvik-request-nonce': createNonce() };
  await withOrvikDeviceHeader(() =>
    orvikClient.post(`api/orvik/device/${message}/${receipt}`, undefined, { headers }),
  );
}

/** The message has arrived. */
export const postOrvikFcmMessageRead = (message: MessageKey) => postReceipt(message, 'pong');
/** The user has opened the message. */
export const postOrvikFcmMessagePressed = (message: MessageKey) => postReceipt(message, 'read?from=PUSH');

export async function postOrvikLogout(): Promise<void> {
  const reply = await withOrvikDeviceHeader(() =>
    orvikClient.post<OrvikReply<OrvikSignOutResult>>('api/orvik/device/sign-out'),
  );
  if (reply?.status !== 200) return;
  const { uid, variable } = reply.data.result ?? {};
  if (uid && isFilled(variable)) await applyVariables(variable).catch(() => undefined);
}

export async function postOrvikActive(): Promise<void> {
  await withOrvikDeviceHeader(() => orvikClient.post('api/orvik/device/active'));
}

/** Posts events past the buffer of the event log. */
export async function sendEventToOrvik(events: OrvikUserEvent[]): Promise<void> {
  await withOrvikDeviceHeader(() => orvikClient.post('api/orvik/user-event/logs', { events }));
}

/** Tells the main server that the app is in use. */
export async function requestUserActive(): Promise<void> {
  const { userId } = getStore().getState().auth;
  const body = {
    ...(userId !== null && { id_user: userId }),
    device_id: (await callSdkForResult(getDeviceId)) ?? '',
    device_type: Platform.OS,
  };
  await apiClient.post(`${V7}/${USER_ACTIVE}`, body).catch(() => undefined);
}

/** Counts the opening of a batch push. */
export async function requestPushOpenCount(batch: Pick<PushData, 'id_batch_push_info'>): Promise<void> {
  await apiClient.post(`${V7}/${NOTIFICATION_FCM_OPEN}`, batch).catch(() => undefined);
}
