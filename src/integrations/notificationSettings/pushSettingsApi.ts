import axios from 'axios';
import { Platform } from 'react-native';

import { PUSH_SETTINGS, V7 } from '@/core/api/apiPaths';
import { createBearerHeader } from '@/core/api/bearerHeader';
import type { MainApiEnvelope } from '@/core/api/http';
import { getReplyData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { getServerURL } from '@/core/config/environment';
import { packageManifest } from '@/core/config/packageManifest';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';

import type { PushSettings } from './permissionSlice';

type Reply = MainApiEnvelope<PushSettings | null>;

// These requests use `axios` instead of `apiClient`, which would sign the member out after a response with status 401.

const getAddress = (deviceId?: string) =>
  addQueryParams(`${getServerURL()}${V7}/${PUSH_SETTINGS}`, { version: 'new', device_id: deviceId });

const getAccessToken = () => getStore().getState().auth.accessToken;

async function createHeaders(deviceId: string | undefined) {
  const accessToken = getAccessToken();
  const storedVersion = await storage.getItem(SHARED_KEYS.appVersion);
  return {
    'x-kvr-os': Platform.OS,
    'x-kvr-app-version': storedVersion || packageManifest.version,
    // The ID is only sent once the app has stored its version.
    ...(storedVersion && deviceId && { 'x-orvik-device-id': deviceId }),
    ...(accessToken && createBearerHeader(accessToken)),
  };
}

function readSettings(reply: { data: Reply }): PushSettings {
  const settings = getReplyData(reply);
  if (!settings || typeof settings !== 'object') throw new Error('The reply has no settings.');
  return settings;
}

/** Returns the settings of the signed-in member. For a guest, returns the settings of the device. */
export async function fetchPushData(deviceId?: string) {
  const address = getAddress(getAccessToken() ? undefined : deviceId);
  return readSettings(await axios.get<Reply>(address, { headers: await createHeaders(deviceId) }));
}

/** Replaces all settings on the server. Returns them as the server has stored them. */
export async function requestPushSetting(settings: PushSettings) {
  const headers = await createHeaders(settings.device_id);
  return readSettings(await axios.post<Reply>(getAddress(), { ...settings }, { headers }));
}
