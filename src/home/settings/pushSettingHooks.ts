import { useEffect } from 'react';
import { AppState } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import {
  handlePushDataLoadAction,
  updateDevicePermissionAction,
} from '@/integrations/notificationSettings/permissionSlice';
import { askSdk } from '@/platform/askSdk';
import { push } from '@/platform/push';

export type PushSwitchValues = {
  recentCarPush: boolean;
  commentPush: boolean;
  favoriteCarPush: boolean;
  smsRecvAgress: boolean;
};

/** Nothing in a browser, and when the SDK fails. */
export const findDeviceId = async () => (isWeb ? undefined : ((await askSdk(getDeviceId)) ?? undefined));

/** Loads the settings. A switch is on only if the notice can really come; null until a record is held. */
export function usePushSwitchValues(): PushSwitchValues | null {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { pushData, devicePermission } = useAppSelector((state) => state.permission);

  // Each member has a record of their own.
  useEffect(() => {
    void findDeviceId().then((deviceId) => dispatch(handlePushDataLoadAction(deviceId)));
  }, [dispatch, accessToken]);

  return (
    pushData && {
      recentCarPush: pushData.recent_car_push === 'Y' && devicePermission,
      commentPush: pushData.comment_push === 'Y' && devicePermission && isLoggedIn,
      favoriteCarPush: pushData.favorite_car_push === 'Y' && devicePermission && isLoggedIn,
      smsRecvAgress: pushData.sms_recv_agree === 'Y' && isLoggedIn,
    }
  );
}

/** Whether the system allows notifications. It is read again on the way back from the system's settings. */
export function useDevicePermission(): boolean {
  const dispatch = useAppDispatch();
  useEffect(() => {
    async function read(): Promise<void> {
      const status = await askSdk(() => push.getPermissionStatus());
      if (status !== null) dispatch(updateDevicePermissionAction(status));
    }
    void read();
    const listener = AppState.addEventListener('change', (state) => state === 'active' && void read());
    return () => listener.remove();
  }, [dispatch]);
  return useAppSelector((state) => state.permission.devicePermission);
}
