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

/** `versions` contains two versions of the app: first the minimum version, then the recommended one. */
export type AppVersionInfo = MainApiEnvelope<{ versions?: { value: string }[]; context?: AlertTexts }>;

export async function getAppVersionInfo() {
  const server = serverEnvData[await getCurrentEnv()];
  return axios.get<AppVersionInfo>(`${server}${V7}/${APP_VERSION_INFO}?device_type=${Platform.OS}`);
}

/**
 * Returns a negative number if `first` is lower than `second`, a positive one if it is higher, and 0 if they are equal.
 */
function compareVersions(first: string, second: string): number {
  const firstParts = first.split('.').map(Number);
  const secondParts = second.split('.').map(Number);
  for (const [index, firstPart] of firstParts.entries()) {
    const secondPart = secondParts[index] ?? firstPart; // A missing part makes no difference: 8.3 equals 8.3.1.
    const difference = firstPart - secondPart;
    if (difference) return difference;
  }
  return 0;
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

/** True while the alert is open. iOS would show a second alert on top of the first. */
let isAlertOpen = false;

/** Asks the user to update the app in the app store. The user can only decline if the update is not required. */
function showUpdateAlert({ title, content }: AlertTexts, isRequired: boolean): void {
  // Phones show no alerts of an app in the background. When the app returns to the foreground, it checks again.
  if (isAlertOpen || AppState.currentState === 'background') return;
  isAlertOpen = true;
  const noteClosed = () => {
    isAlertOpen = false;
  };
  const laterButton: AlertButton = { text: '나중에', style: 'cancel', onPress: noteClosed };
  const updateButton: AlertButton = {
    text: '지금 업데이트',
    onPress() {
      noteClosed();
      void openStore();
    },
  };
  Alert.alert(
    title || '필수 업데이트 안내',
    content || '새로운 기능을 포함해\n 사용성을 개선하였습니다.',
    isRequired ? [updateButton] : [laterButton, updateButton],
    { cancelable: false, onDismiss: noteClosed },
  );
}

/**
 * Asks the user to update the app if it is older than the recommended version. The user can only decline if the app
 * is not older than the minimum version. With `isForcedOnly`, asks only if the user can't decline.
 */
export async function checkForceAppUpdate(isForcedOnly = false): Promise<void> {
  if (isWeb) return;
  try {
    const { data } = (await getAppVersionInfo()).data;
    const [minimum, recommended] = data?.versions ?? [];
    if (!minimum || !recommended) throw new Error('Invalid response data from getAppVersionInfo');

    const isBelowMinimum = needUpdate(minimum.value);
    if (isForcedOnly && !isBelowMinimum) return;
    if (needUpdate(recommended.value)) showUpdateAlert(data?.context ?? {}, isBelowMinimum);
  } catch (failure) {
    reportFailure(failure);
  }
}
