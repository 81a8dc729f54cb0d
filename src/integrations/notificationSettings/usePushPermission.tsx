import { useState } from 'react';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { callSdk } from '@/platform/callSdk';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import { AUTHORIZED } from './permissionSlice';
import { PushPermissionPopup } from './pushPopups';

/**
 * Returns true if the user allows notifications on this phone. Browsers get no pushes and need no permission, so the
 * result is always true there.
 */
export const areNotificationsAllowed = async () =>
  isWeb || (await callSdkForResult(pushMessaging.getPermissionStatus)) === AUTHORIZED;

/**
 * For components with a switch for notifications, which also need the phone's permission. `ensurePermission` returns
 * true if the app has the permission. If not, it opens a popup, and the popup's button leads to the phone's
 * settings. `openPermissionPopup` only opens the popup. `permissionPopup` is the popup itself, and the component has
 * to render it.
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
