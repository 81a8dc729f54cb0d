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

/**
 * Signs the user in with the one-time token from a link, if the user agrees. After a login in a browser, such a link
 * opens this screen.
 */
function useLoginWithLinkToken(token: string | undefined, from: string | undefined): void {
  const navigation = useScreenNavigation<'Login'>();
  const signIn = useSignIn();

  function completeLoginFromLink(record: LoginRecord): void {
    logAction(addOriginToEventName(from, 'login_user_click'), '로그인 클릭', { from });
    const complete = () => completeLogin(record, 'home');
    // `record` already contains the session, so no request is needed. But `signIn` also checks that the user is still
    // on this screen.
    signIn(async () => complete);
  }

  /**
   * Shows the nickname of the account and asks if the user wants to sign in to it. The link may come from a stranger,
   * who wants the user to use the stranger's account without noticing.
   */
  function askToLogIn(record: LoginRecord): void {
    const account = record.nickname ? `닉네임이 '${record.nickname}'인 계정` : '이 계정';
    Popup.show({
      title: '로그인',
      description: `${account}으로 로그인하시겠습니까?\n\n직접 요청한 로그인이 아니라면 다른 사람의 계정일 수 있으니 취소해 주세요.`,
      leftButtonTitle: '취소',
      rightButtonTitle: '로그인',
      rightButtonPressed: () => completeLoginFromLink(record),
    });
  }

  const handleToken = useEffectEvent((oneTimeToken: string) => {
    // Remove the token from the browser's address bar and history.
    navigation.setParams({ token: undefined });
    const { accessToken, isExpired } = getStore().getState().auth;
    const isSignedIn = accessToken && !isExpired;
    if (isSignedIn) {
      // React Navigation would lose an action that is dispatched while the screen is still being mounted.
      setTimeout(() => navigateAfterLogin('home', accessToken));
      return;
    }
    signIn(async () => {
      const reply = await fetchSocialUserInfo(oneTimeToken);
      const record = requireSession(reply.data.result);
      return () => askToLogIn(record);
    });
  });

  useEffect(() => {
    if (token) handleToken(token);
  }, [token]);
}

/** The first screen of the login, on which the user chooses how to sign in. */
export default function LoginScreen() {
  const { token, from, ...loginParams } = useRouteParams<'Login'>();
  const dispatch = useAppDispatch();

  useLogScreenView('view_join', { action: '로그인 화면', from });
  useEffect(() => {
    dispatch(clearSignUpPlatform());
  }, [dispatch]);
  useLoginWithLinkToken(token, from);

  return (
    <AuthPageTemplate isScrollEnabled>
      <Login loginParams={loginParams} />
    </AuthPageTemplate>
  );
}
