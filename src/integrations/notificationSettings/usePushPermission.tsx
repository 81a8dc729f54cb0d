import { useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { callSdk } from '@/platform/callSdk';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import { AUTHORIZED } from './permissionSlice';
import { PushPermissionPopup } from './pushPopups';

/** True if the phone allows notifications of this app. Always true in browsers, which get no pushes. */
export const areNotificationsAllowed = async () =>
  isWeb || (await callSdkForResult(pushMessaging.getPermissionStatus)) === AUTHORIZED;

/**
 * For components with a switch for notifications. `ensurePermission` returns true if the phone allows notifications.
 * Otherwise it opens a popup that leads to the phone's settings. The component has to render `permissionPopup`.
 */
export function usePushPermission() {
  const [isPopupOpen, setIsPopupOpen] = useState(false);
  const closePopup = () => setIsPopupOpen(false);
  const openPermissionPopup = () => setIsPopupOpen(true);

  function openSystemSettings(): void {
    callSdk(() => Linking.openSettings());
    closePopup();
  }

  async function ensurePermission(): Promise<boolean> {
    const isGranted = await areNotificationsAllowed();
    if (!isGranted) openPermissionPopup();
    return isGranted;
  }

  const permissionPopup = !isWeb && (
    <PushPermissionPopup isShow={isPopupOpen} handleClose={closePopup} handleAccess={openSystemSettings} />
  );
  return { openPermissionPopup, ensurePermission, permissionPopup };
}
