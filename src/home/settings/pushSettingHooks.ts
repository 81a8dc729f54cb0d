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

/** Nothing in a browser, and when the SDK fails. */
export const findDeviceId = async () =>
  isWeb ? undefined : ((await callSdkForResult(getDeviceId)) ?? undefined);

export const loadPushSettings = async () =>
  getStore().dispatch(handlePushDataLoadAction(await findDeviceId()));

/**
 * Loads the settings, and tells whether a switch is on: only if the notice can really come. Null until a record
 * is held.
 */
export function usePushSwitchValues(): ((key: PushSettingKey) => boolean) | null {
  const isLoggedIn = useIsLoggedIn();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { pushData, devicePermission } = useAppSelector((state) => state.permission);

  // Each member has a record of their own.
  useEffect(() => {
    void loadPushSettings();
  }, [accessToken]);

  if (!pushData) return null;
  return (key) => {
    const { needsPermission, isMembersOnly } = PUSH_SETTING_ROWS[key];
    const isWanted = isControlledBySystem(key) || pushData[key] === 'Y';
    return isWanted && (devicePermission || !needsPermission) && (isLoggedIn || !isMembersOnly);
  };
}

/** Whether the system allows notifications. It is read again on the way back from the system's settings. */
export function useDevicePermission(): boolean {
  const dispatch = useAppDispatch();
  useEffect(() => {
    async function updatePermission(): Promise<void> {
      const status = await callSdkForResult(() => pushMessaging.getPermissionStatus());
      if (status !== null) dispatch(updateDevicePermissionAction(status));
    }
    void updatePermission();
    const listener = AppState.addEventListener(
      'change',
      (state) => state === 'active' && void updatePermission(),
    );
    return () => listener.remove();
  }, [dispatch]);
  return useAppSelector((state) => state.permission.devicePermission);
}
