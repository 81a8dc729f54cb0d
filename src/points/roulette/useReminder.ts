import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, Linking } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleKavrinRunPushAction } from '@/integrations/notificationSettings/permissionSlice';
import { areNotificationsAllowed } from '@/integrations/notificationSettings/usePushPermission';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { refetchStatusWithRetries, saveReminder } from './attendanceQueries';
import { showRouletteLoginPopup } from './rouletteNotices';

const FAILED = '에러가 발생했습니다.';

/** Where the user has switched the reminder: in the win popup, or on the screen itself. */
type Origin = 'popup' | 'landing';

/**
 * Switches the daily reminder. If the phone forbids the app to notify, the system settings open instead. When the user
 * comes back from there, the reminder follows their choice.
 */
export function useReminder(isOn: boolean) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isLoggedIn = useIsLoggedIn();
  /** The user has tapped the switch, and may be in the system settings. `handleKavrinRunPushAction` sets this. */
  const isSwitchPending = useAppSelector((state) => state.permission.isKavrinRunClickedOn);
  const origin = useRef<Origin>('landing');

  /** Shows a toast, and logs the tap. */
  function announceChange(isNowOn: boolean): void {
    Toast.show(
      isNowOn ? '10시에 잊지 않고 카브린런 알려드릴게요!' : '카브린런 알림이 필요할 때 다시 ON 해주세요!',
    );
    const click = { action: '알림 받기', on: !isNowOn, from: origin.current };
    sendLogEvent({ airbridge: 'push_agree_click' }, { airbridge: click });
  }

  const { isSending, send: switchTo } = useSending(async (isWanted: boolean) => {
    try {
      await saveReminder(isWanted);
      announceChange(isWanted);
    } finally {
      dispatch(handleKavrinRunPushAction(false));
      refetchStatusWithRetries();
    }
  }, FAILED);

  const followPermission = useEffectEvent(async () => {
    // Another screen may be open above this one, such as the login.
    if (isSending || !navigation.isFocused()) return;
    const isAllowed = await areNotificationsAllowed();
    dispatch(handleKavrinRunPushAction(false));
    if (isAllowed !== isOn) switchTo(isAllowed);
  });
  useEffect(() => {
    if (!isSwitchPending) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void followPermission();
    });
    return () => listener.remove();
  }, [isSwitchPending]);

  useEffect(() => () => void dispatch(handleKavrinRunPushAction(false)), [dispatch]);

  async function switchOrOpenSettings(from: Origin, isWanted: boolean): Promise<void> {
    origin.current = from;
    dispatch(handleKavrinRunPushAction(true));
    if (await areNotificationsAllowed()) return switchTo(isWanted);
    Linking.openSettings().catch(() => {
      dispatch(handleKavrinRunPushAction(false));
      Toast.show(FAILED);
    });
  }

  return {
    isSwitching: isSending,
    switchReminder: (from: Origin, isWanted: boolean): void => {
      if (!isLoggedIn) showRouletteLoginPopup();
      else if (!isSending) void switchOrOpenSettings(from, isWanted);
    },
  };
}
