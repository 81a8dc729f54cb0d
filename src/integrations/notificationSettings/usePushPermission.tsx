import { useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { askSdk } from '@/platform/askSdk';
import { pushMessaging } from '@/platform/push';
import { tellSdk } from '@/platform/tellSdk';

import { AUTHORIZED } from './permissionSlice';
import { PushPermissionPopup } from './pushPopups';

/** Pushes go to phones, so a browser has no permission to ask for. */
export const mayNotify = async () =>
  isWeb || (await askSdk(pushMessaging.getPermissionStatus)) === AUTHORIZED;

/**
 * For whoever switches a push on, which comes only while the system allows notifications. `checkPermission` tells
 * whether it does, and if not, opens the `question` that leads to the system's settings. `askPermission` only opens it.
 */
export function usePushPermission() {
  const [isAsked, setIsAsked] = useState(false);
  const close = () => setIsAsked(false);
  const askPermission = () => setIsAsked(true);

  function openSystemSettings(): void {
    tellSdk(() => Linking.openSettings());
    close();
  }

  async function checkPermission(): Promise<boolean> {
    const isGranted = await mayNotify();
    if (!isGranted) askPermission();
    return isGranted;
  }

  const question = !isWeb && (
    <PushPermissionPopup isShow={isAsked} handleClose={close} handleAccess={openSystemSettings} />
  );
  return { askPermission, checkPermission, question };
}
