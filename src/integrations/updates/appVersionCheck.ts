import axios from 'axios';
import { Alert, AppState, Linking, Platform, type AlertButton } from 'react-native';

import { APP_VERSION_INFO, V7 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { getCurrentEnv, serverEnvData } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { getFailureCause } from '@/core/errors/failureCause';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';

type AlertTexts = { title?: string; content?: string };

/** The first version is the minimum, the second one is recommended. */
export type AppVersionInfo = MainApiEnvelope<{ versions?: { value: string }[]; context?: AlertTexts }>;

export async function getAppVersionInfo() {
  const server = serverEnvData[await getCurrentEnv()];
  return axios.get<AppVersionInfo>(`${server}${V7}/${APP_VERSION_INFO}?device_type=${Platform.OS}`);
}

/** Below zero when the first version is lower. 8.3 equals 8.3.1: only places that both have count. */
function compareVersions(first: string, second: string): number {
  const others = second.split('.').map(Number);
  const differences = first.split('.').map((part, place) => Number(part) - (others[place] ?? NaN));
  return differences.find((difference) => difference) ?? 0;
}

export const needUpdate = (version: string) => compareVersions(device.appVersion, version) < 0;
export const compareUpperVersion = (version: string) => compareVersions(version, device.appVersion) > 0;

const getStorePage = () =>
  Platform.OS === 'ios'
    ? `https://apps.apple.com/kr/app/id${settings.store.appStoreId}`
    : `https://play.google.com/store/apps/details?id=${settings.store.androidPackage}`;

function reportFailure(failure: unknown): void {
  errorReporter.captureException(getFailureCause(failure), { fingerprint: ['GET', 'app/version'] });
}

async function openStore(): Promise<void> {
  if (Platform.OS === 'android') device.exitApp();
  await Linking.openURL(getStorePage()).catch(reportFailure);
}

/** iOS would lay every further alert over the one that still waits for its answer. */
let isAsking = false;

function askToUpdate({ title, content }: AlertTexts, isForced: boolean): void {
  // In the background neither system shows an alert. The next return asks again.
  if (isAsking || AppState.currentState === 'background') return;
  isAsking = true;
  const end = () => {
    isAsking = false;
  };
  const later: AlertButton = { text: '나중에', style: 'cancel', onPress: end };
  const now: AlertButton = {
    text: '지금 업데이트',
    onPress() {
      end();
      void openStore();
    },
  };
  Alert.alert(
    title || '필수 업데이트 안내',
    content || '새로운 기능을 포함해\n 사용성을 개선하였습니다.',
    isForced ? [now] : [later, now],
    { cancelable: false, onDismiss: end },
  );
}

/**
 * Offers the store's newer version. Below the minimum version the user cannot decline. The forced-only
 * check, which runs on every return to the app, leaves everybody else alone.
 */
export async function checkForceAppUpdate(isForcedOnly = false): Promise<void> {
  if (isWeb) return;
  try {
    const { data } = (await getAppVersionInfo()).data;
    const [minimum, recommended] = data?.versions ?? [];
    if (!minimum || !recommended) throw new Error('Invalid response data from getAppVersionInfo');

    const isBelowMinimum = needUpdate(minimum.value);
    if (isForcedOnly && !isBelowMinimum) return;
    if (needUpdate(recommended.value)) askToUpdate(data?.context ?? {}, isBelowMinimum);
  } catch (failure) {
    reportFailure(failure);
  }
}
