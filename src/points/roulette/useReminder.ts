import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, Linking } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getRefusal } from '@/core/api/requestFailure';
import { isWeb } from '@/core/config/platformFlags';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { AUTHORIZED, handleKavrinRunPushAction } from '@/integrations/notificationSettings/permissionSlice';
import { askSdk } from '@/platform/askSdk';
import { push } from '@/platform/push';
import { Toast } from '@/ui/overlays/Toast';

import { refetchStatus, useMutatePush } from './attendanceQueries';
import { CHECK_LOGIN, showLoginPopup } from './rouletteNotices';

const FAILED = '에러가 발생했습니다.';

/** The reminder goes to the member's phone, so a browser has no permission to ask for. */
const mayNotify = async () => isWeb || (await askSdk(push.getPermissionStatus)) === AUTHORIZED;

type Origin = 'popup' | 'landing';

/** Gives the action that switches the daily reminder, by way of the system settings where it has to. */
export function useReminder(isOn: boolean): (from: Origin) => void {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isLoggedIn = useIsLoggedIn();
  const isAwaited = useAppSelector((state) => state.permission.isKavrinRunClickedOn);
  const { mutate, isPending } = useMutatePush();
  const origin = useRef<Origin>('landing');

  function toggle(): void {
    mutate(
      { push_agree: !isOn },
      {
        onSuccess: ({ data }) => {
          if (data?.message === 'OK') confirm();
        },
        onError: (failure) => {
          const refusal = getRefusal(failure);
          if (refusal) Toast.show(refusal.status === 401 ? CHECK_LOGIN : FAILED);
        },
        onSettled: () => dispatch(handleKavrinRunPushAction(false)),
      },
    );
  }

  function confirm(): void {
    Toast.show(
      isOn ? '카브린런 알림이 필요할 때 다시 ON 해주세요!' : '10시에 잊지 않고 카브린런 알려드릴게요!',
    );
    refetchStatus();
    const click = { action: '알림 받기', on: isOn, from: origin.current };
    sendLogEvent({ airbridge: 'push_agree_click' }, { airbridge: click });
  }

  const comeBack = useEffectEvent(async () => {
    // After a login the screen stands twice in the stack: only the one in front answers.
    if (isPending || !navigation.isFocused()) return;
    const isAllowed = await mayNotify();
    dispatch(handleKavrinRunPushAction(false));
    if (isAllowed !== isOn) toggle();
  });
  useEffect(() => {
    if (!isAwaited) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void comeBack();
    });
    return () => listener.remove();
  }, [isAwaited]);

  useEffect(() => () => void dispatch(handleKavrinRunPushAction(false)), [dispatch]);

  async function start(from: Origin): Promise<void> {
    origin.current = from;
    dispatch(handleKavrinRunPushAction(true));
    if (await mayNotify()) toggle();
    else {
      Linking.openSettings().catch(() => {
        dispatch(handleKavrinRunPushAction(false));
        Toast.show(FAILED);
      });
    }
  }

  return (from) => {
    if (!isLoggedIn) showLoginPopup();
    else if (!isPending) void start(from);
  };
}
