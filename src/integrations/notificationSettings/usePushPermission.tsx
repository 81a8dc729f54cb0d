import { useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { callSdk } from '@/platform/callSdk';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import { AUTHORIZED } from './permissionSlice';
import { PushPermissionPopup } from './pushPopups';

/**
 * True if the user allows notifications on this phone. Also true in browsers: they get no pushes and need no
 * permission.
 */
export const areNotificationsAllowed = async () =>
  isWeb || (await callSdkForResult(pushMessaging.getPermissionStatus)) === AUTHORIZED;

/**
 * Use this where the user can switch on a notification, which also needs the permission of the phone. `checkPermission`
 * returns true if the app has that, and opens a popup if not. `askPermission` only opens the popup. Its button leads to
 * the phone's settings. Render `question`, which is the popup.
 */
export function usePushPermission() {
  const [isPopupOpen, setIsPopupOpen] = useState(false);
  const closePopup = () => setIsPopupOpen(false);
  const openPermissionPopup = () => setIsPopupOpen(true);

  function openSystemSettings(): void {
    callSdk(() => Linking.openSettings());
    closePopup();
  }

  async function checkPermission(): Promise<boolean> {
    const isGranted = await areNotificationsAllowed();
    if (!isGranted) openPermissionPopup();
    return isGranted;
  }

  const permissionPopup = !isWeb && (
    <PushPermissionPopup isShow={isPopupOpen} handleClose={closePopup} handleAccess={openSystemSettings} />
  );
  return { askPermission: openPermissionPopup, checkPermission, question: permissionPopup };
}
