import { Platform } from 'react-native';

import { toPathSegment } from '@/core/api/urlParts';
import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';

export type PageRequest = { url: string; headers?: Record<string, string> };

type CommunityPageCookies = Record<
  'token' | 'orvikDeviceId' | 'deviceCode' | 'appVersion' | 'os' | 'orvikVariable' | 'platformVersion',
  string | number | null
>;

const toCookieHeader = (cookies: CommunityPageCookies) =>
  Object.entries(cookies)
    .map(([name, value]) => `${name}=${value};`)
    .join(' ');

/** Returns the address and the headers with which the front page loads. They tell the page who is signed in. */
export async function createFrontPageRequest(tabKey: string): Promise<PageRequest> {
  const orvikDeviceId = await storage.getItem(SHARED_KEYS.deviceId);
  const deviceCode = await storage.getItem(SHARED_KEYS.deviceCode);
  const appVersion = await storage.getItem(SHARED_KEYS.appVersion);
  const { auth, orvik } = getStore().getState();
  const token = auth.accessToken || null;
  const url = `${getHost()}/new-community/${toPathSegment(tabKey)}`;

  // Browsers show the page in a frame, which can't send headers. So the session is part of the address. A guest's token
  // is the text "null" there.
  if (isWeb) {
    const query = new URLSearchParams({
      token: `${token}`,
      orvik: `${orvikDeviceId}`,
      appVer: `${appVersion}`,
      os: 'web',
    });
    return { url: `${url}?${query}` };
  }
  const Cookie = toCookieHeader({
    token,
    orvikDeviceId,
    deviceCode,
    appVersion,
    os: Platform.OS,
    orvikVariable: JSON.stringify(orvik.variable.community ?? null),
    platformVersion: Platform.Version,
  });
  return { url, headers: { Cookie } };
}
