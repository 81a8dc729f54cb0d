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

import { showTrueStatus, switchPush } from './attendanceQueries';
import { showRouletteLoginPopup } from './rouletteNotices';

const FAILED = '에러가 발생했습니다.';

type Origin = 'popup' | 'landing';

/** Gives the action that switches the daily reminder, by way of the system settings where it has to. */
export function useReminder(isOn: boolean) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isLoggedIn = useIsLoggedIn();
  const isAwaited = useAppSelector((state) => state.permission.isKavrinRunClickedOn);
  const origin = useRef<Origin>('landing');

  function confirm(isNowOn: boolean): void {
    Toast.show(
      isNowOn ? '10시에 잊지 않고 카브린런 알려드릴게요!' : '카브린런 알림이 필요할 때 다시 ON 해주세요!',
    );
    const click = { action: '알림 받기', on: !isNowOn, from: origin.current };
    sendLogEvent({ airbridge: 'push_agree_click' }, { airbridge: click });
  }

  const { isSending, send: switchTo } = useSending(async (isWanted: boolean) => {
    try {
      await switchPush(isWanted);
      confirm(isWanted);
    } finally {
      dispatch(handleKavrinRunPushAction(false));
      showTrueStatus();
    }
  }, FAILED);

  const comeBack = useEffectEvent(async () => {
    // Something may lie above the screen, such as a login.
    if (isSending || !navigation.isFocused()) return;
    const isAllowed = await areNotificationsAllowed();
    dispatch(handleKavrinRunPushAction(false));
    if (isAllowed !== isOn) switchTo(isAllowed);
  });
  useEffect(() => {
    if (!isAwaited) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void comeBack();
    });
    return () => listener.remove();
  }, [isAwaited]);

  useEffect(() => () => void dispatch(handleKavrinRunPushAction(false)), [dispatch]);

  async function start(from: Origin, isWanted: boolean): Promise<void> {
    origin.current = from;
    dispatch(handleKavrinRunPushAction(true));
    if (await areNotificationsAllowed()) switchTo(isWanted);
    else {
      Linking.openSettings().catch(() => {
        dispatch(handleKavrinRunPushAction(false));
        Toast.show(FAILED);
      });
    }
  }

  return {
    isSwitching: isSending,
    switchReminder: (from: Origin, isWanted: boolean): void => {
      if (!isLoggedIn) showRouletteLoginPopup();
      else if (!isSending) void start(from, isWanted);
    },
  };
}
