import axios from 'axios';
import { Platform } from 'react-native';

import { PUSH_SETTINGS, V7 } from '@/core/api/apiPaths';
import { bearer } from '@/core/api/bearer';
import type { MainApiEnvelope } from '@/core/api/http';
import { getReplyData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { getServerURL } from '@/core/config/environment';
import { packageManifest } from '@/core/config/packageManifest';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';

import type { PushSettings } from './permissionSlice';

type Reply = MainApiEnvelope<PushSettings | null>;

// Both requests pass the API clients by: a 401 must not end the session here.
const addressOf = (deviceId?: string) =>
  addQueryParams(`${getServerURL()}${V7}/${PUSH_SETTINGS}`, { version: 'new', device_id: deviceId });

const getAccessToken = () => getStore().getState().auth.accessToken;

async function getHeaders(deviceId: string | undefined) {
  const accessToken = getAccessToken();
  const storedVersion = await storage.getItem(SHARED_KEYS.appVersion);
  return {
    'x-kvr-os': Platform.OS,
    'x-kvr-app-version': storedVersion || packageManifest.version,
    ...(storedVersion && deviceId && { 'x-orvik-device-id': deviceId }),
    ...(accessToken && bearer(accessToken)),
  };
}

function recordOf(reply: { data: Reply }): PushSettings {
  const record = getReplyData(reply);
  if (!record || typeof record !== 'object') throw new Error('The reply has no settings.');
  return record;
}

/** The settings of the member, or those of the installation while nobody is signed in. */
export async function fetchPushData(deviceId?: string) {
  const address = addressOf(getAccessToken() ? undefined : deviceId);
  return recordOf(await axios.get<Reply>(address, { headers: await getHeaders(deviceId) }));
}

/** Replaces the whole record. Resolves to what the server has stored. */
export async function requestPushSetting(record: PushSettings) {
  const headers = await getHeaders(record.device_id);
  return recordOf(await axios.post<Reply>(addressOf(), { ...record }, { headers }));
}
