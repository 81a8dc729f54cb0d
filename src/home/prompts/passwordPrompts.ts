import { useEffect, useEffectEvent } from 'react';

import { isYes } from '@/core/api/isYes';
import { navigate } from '@/core/navigation/navigation';
import { RESET_PASSWORD, USER } from '@/core/navigation/routeNames';
import { PERSONAL_KEYS, SHARED_KEYS } from '@/core/state/storage';
import { useAppSelector } from '@/core/state/store';
import { Popup } from '@/ui/overlays/Popup';

import { DAY, readStoredValue, writeStoredValue } from './promptStorage';

const HAS_TEMPORARY_PASSWORD_KEY = SHARED_KEYS.hasTemporaryPassword;
const POSTPONED_AT_KEY = PERSONAL_KEYS.passwordChangePostponedAt;

const openPasswordChange = () => navigate(USER, { screen: RESET_PASSWORD });

/**
 * Asks the member to change the password after a login with a temporary one. Members get such a password by SMS when
 * they have forgotten their own.
 */
export function useTemporaryPasswordNotice(): void {
  const accessToken = useAppSelector((state) => state.auth.accessToken);

  useEffect(() => {
    const isGuest = !accessToken;
    if (isGuest) return;
    // Until the member has pressed one of the buttons, the popup opens at every start of the app.
    const stopReminding = () => writeStoredValue(HAS_TEMPORARY_PASSWORD_KEY, 'false');
    readStoredValue(HAS_TEMPORARY_PASSWORD_KEY, (isTemporary) => {
      if (isTemporary !== 'true') return;
      Popup.show({
        title: '비밀번호 변경',
        description: '임시비밀번호로 로그인되었습니다.\n 비밀번호를 변경하고, 계정을 안전하게 보호하세요.',
        leftButtonTitle: '닫기',
        leftButtonPressed: stopReminding,
        rightButtonTitle: '변경하기',
        rightButtonPressed: () => {
          stopReminding();
          openPasswordChange();
        },
      });
    });
  }, [accessToken]);
}

/** Opens a popup that asks members to change their password, if the server says that the password is old. */
export function usePasswordChangeReminder(): void {
  const isDue = useAppSelector((state) => isYes(state.auth.needPasswordChange));
  const nickname = useAppSelector((state) => state.auth.nickname);

  const showReminder = useEffectEvent(() => {
    const owner = nickname ? `${nickname} 님의 ` : '';
    Popup.show({
      title: '비밀번호 변경 안내',
      description: `${owner}소중한 개인정보보호를 위해 6개월마다 비밀번호 변경하시길 바랍니다.\n 여러 사이트에서 사용 중이거나 쉬운 비밀번호는 개인정보가 위험할 수 있습니다.`,
      leftButtonTitle: '다음에 변경',
      leftButtonPressed: () => writeStoredValue(POSTPONED_AT_KEY, String(Date.now())),
      rightButtonTitle: '변경하기',
      rightButtonPressed: openPasswordChange,
    });
  });

  useEffect(() => {
    if (!isDue) return;
    readStoredValue(POSTPONED_AT_KEY, (postponedAt) => {
      // If the member has postponed the change, the popup doesn't open for a week.
      const hasWeekPassed = Date.now() - Number(postponedAt) > 7 * DAY;
      if (!postponedAt || hasWeekPassed) showReminder();
    });
  }, [isDue]);
}
