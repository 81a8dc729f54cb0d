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

/** Where the user has tapped: on the checkbox in the win popup, or on the switch on the screen itself. */
type Origin = 'popup' | 'landing';

/**
 * Returns a function that switches the daily reminder. If the phone doesn't allow notifications, the function opens the
 * system settings first, and the reminder is switched when the user comes back to the app.
 */
export function useReminderSwitch(isOn: boolean) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isLoggedIn = useIsLoggedIn();
  /** True from the tap on the switch until the reminder is switched. Meanwhile, the user may be in the settings. */
  const isSwitchPending = useAppSelector((state) => state.permission.isKavrinRunClickedOn);
  /** The place of the last tap, for the analytics event. */
  const origin = useRef<Origin>('landing');

  function showAndLogReminderChange(isNowOn: boolean): void {
    Toast.show(
      isNowOn ? '10시에 잊지 않고 카브린런 알려드릴게요!' : '카브린런 알림이 필요할 때 다시 ON 해주세요!',
    );
    const wasOn = !isNowOn;
    const click = { action: '알림 받기', on: wasOn, from: origin.current };
    sendLogEvent({ airbridge: 'push_agree_click' }, { airbridge: click });
  }

  const { isSending, send: switchTo } = useSending(async (isWanted: boolean) => {
    try {
      await saveReminder(isWanted);
      showAndLogReminderChange(isWanted);
    } finally {
      dispatch(handleKavrinRunPushAction(false));
      refetchStatusWithRetries();
    }
  }, FAILED);

  /** Switches the reminder on if the user has allowed notifications in the system settings, and off if not. */
  const switchAfterSettings = useEffectEvent(async () => {
    const isCovered = !navigation.isFocused();
    if (isSending || isCovered) return;
    const isAllowed = await areNotificationsAllowed();
    dispatch(handleKavrinRunPushAction(false));
    if (isAllowed !== isOn) switchTo(isAllowed);
  });
  useEffect(() => {
    if (!isSwitchPending) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void switchAfterSettings();
    });
    return () => listener.remove();
  }, [isSwitchPending]);

  useEffect(() => () => void dispatch(handleKavrinRunPushAction(false)), [dispatch]);

  async function switchReminderOrOpenSettings(from: Origin, isWanted: boolean): Promise<void> {
    origin.current = from;
    dispatch(handleKavrinRunPushAction(true)); // Sets `isSwitchPending`.
    if (await areNotificationsAllowed()) return switchTo(isWanted);
    // When the user comes back from the settings, `switchAfterSettings` runs.
    Linking.openSettings().catch(() => {
      dispatch(handleKavrinRunPushAction(false));
      Toast.show(FAILED);
    });
  }

  return {
    isSwitching: isSending,
    switchReminder: (from: Origin, isWanted: boolean): void => {
      if (!isLoggedIn) showRouletteLoginPopup();
      else if (!isSending) void switchReminderOrOpenSettings(from, isWanted);
    },
  };
}
