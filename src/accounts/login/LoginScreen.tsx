import { useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';
import { Popup } from '@/ui/overlays/Popup';

import { Login } from './Login';
import { useLogScreenView, addOriginToEventName } from '../accountEvents';
import { fetchSocialUserInfo } from '../authApi';
import { requireSession, completeLogin } from '../completeLogin';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { navigateAfterLogin } from '../navigateAfterLogin';
import { clearSignUpPlatform } from '../signup/signupSlice';
import type { LoginRecord } from '../types';
import { useSignIn } from '../useSignIn';

function useTokenReturn(token: string | undefined, from: string | undefined): void {
  const navigation = useScreenNavigation<'Login'>();
  const signIn = useSignIn();

  function logIn(record: LoginRecord): void {
    logAction(addOriginToEventName(from, 'login_user_click'), '로그인 클릭', { from });
    signIn(async () => () => completeLogin(record, 'home'));
  }

  /** Anybody can send such a link, and whoever opens it would go on in the sender's account. So the account is named. */
  const askWhose = useEffectEvent((oneTimeToken: string) => {
    // Neither the address bar nor the history keeps it.
    navigation.setParams({ token: undefined });
    const { accessToken, isExpired } = getStore().getState().auth;
    if (accessToken && !isExpired) {
      // The navigators lose a move that is made while they are still mounting the screen.
      setTimeout(() => navigateAfterLogin('home', accessToken));
      return;
    }
    signIn(async () => {
      // Only this exchange tells the name. What else it brings is forgotten unless the answer is yes.
      const record = requireSession((await fetchSocialUserInfo(oneTimeToken)).data.result);
      return () =>
        Popup.show({
          title: '로그인',
          description: `닉네임이 '${record.nickname}'인 계정으로 로그인할까요?\n\n직접 요청한 로그인이 아니라면 다른 사람의 계정일 수 있으니 취소해 주세요.`,
          leftButtonTitle: '취소',
          rightButtonTitle: '로그인',
          rightButtonPressed: () => logIn(record),
        });
    });
  });

  useEffect(() => {
    if (token) askWhose(token);
  }, [token]);
}

/** The landing. A sign-in that was made in a browser ends here too. */
export default function LoginScreen() {
  const { token, from, ...gateParams } = useRouteParams<'Login'>();
  const dispatch = useAppDispatch();

  useLogScreenView('view_join', { action: '로그인 화면', from });
  useEffect(() => {
    dispatch(clearSignUpPlatform());
  }, [dispatch]);
  useTokenReturn(token, from);

  return (
    <AuthPageTemplate isScrollEnabled>
      <Login gateParams={gateParams} />
    </AuthPageTemplate>
  );
}
