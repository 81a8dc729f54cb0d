import { useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { callSdk } from '@/platform/callSdk';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import { AUTHORIZED } from './permissionSlice';
import { PushPermissionPopup } from './pushPopups';

/** Pushes go to phones, so a browser has no permission to ask for. */
export const areNotificationsAllowed = async () =>
  isWeb || (await callSdkForResult(pushMessaging.getPermissionStatus)) === AUTHORIZED;

/**
 * For whoever switches a push on, which comes only while the system allows notifications. `checkPermission` tells
 * whether it does, and if not, opens the `question` that leads to the system's settings. `askPermission` only opens it.
 */
export function usePushPermission() {
  const [isAsked, setIsAsked] = useState(false);
  const close = () => setIsAsked(false);
  const askPermission = () => setIsAsked(true);

  function openSystemSettings(): void {
    callSdk(() => Linking.openSettings());
    close();
  }

  async function checkPermission(): Promise<boolean> {
    const isGranted = await areNotificationsAllowed();
    if (!isGranted) askPermission();
    return isGranted;
  }

  const question = !isWeb && (
    <PushPermissionPopup isShow={isAsked} handleClose={close} handleAccess={openSystemSettings} />
  );
  return { askPermission, checkPermission, question };
}
