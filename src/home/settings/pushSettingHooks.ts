import { useEffect } from 'react';
import { AppState } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import {
  handlePushDataLoadAction,
  updateDevicePermissionAction,
  type PushSettingKey,
} from '@/integrations/notificationSettings/permissionSlice';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import { isControlledBySystem, PUSH_SETTING_ROWS } from './pushSettings';

/** Returns the ID to which pushes are sent. Undefined in browsers, and if the SDK fails. */
export const findDeviceId = async () =>
  isWeb ? undefined : ((await callSdkForResult(getDeviceId)) ?? undefined);

export const loadPushSettings = async () =>
  getStore().dispatch(handlePushDataLoadAction(await findDeviceId()));

/** Loads the push settings. Returns null during the load, and then a function that says if a setting's switch is on. */
export function usePushSwitchValues(): ((key: PushSettingKey) => boolean) | null {
  const isLoggedIn = useIsLoggedIn();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { pushData, devicePermission } = useAppSelector((state) => state.permission);

  // The settings belong to the member. Load them again after a login or logout.
  useEffect(() => {
    void loadPushSettings();
  }, [accessToken]);

  if (!pushData) return null;
  return (key) => {
    const { needsPermission, isMembersOnly } = PUSH_SETTING_ROWS[key];
    // A switch is also off if its notifications need a permission or a login that is missing.
    const isSwitchedOn = isControlledBySystem(key) || pushData[key] === 'Y';
    const isPermitted = devicePermission || !needsPermission;
    const isForThisUser = isLoggedIn || !isMembersOnly;
    return isSwitchedOn && isPermitted && isForThisUser;
  };
}

/** Returns true if the settings of the phone allow notifications of this app. */
export function useHasNotificationPermission(): boolean {
  const dispatch = useAppDispatch();
  useEffect(() => {
    async function updatePermission(): Promise<void> {
      const status = await callSdkForResult(() => pushMessaging.getPermissionStatus());
      if (status !== null) dispatch(updateDevicePermissionAction(status));
    }
    void updatePermission();
    // The user may change the settings of the phone while the app is in the background.
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void updatePermission();
    });
    return () => listener.remove();
  }, [dispatch]);
  return useAppSelector((state) => state.permission.devicePermission);
}
