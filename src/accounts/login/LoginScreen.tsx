import { useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';

import { Login } from './Login';
import { useViewEvent, withOrigin } from '../accountEvents';
import { fetchSocialUserInfo } from '../authApi';
import { checkSession, completeLogin } from '../completeLogin';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { landAfterLogin } from '../landAfterLogin';
import { clearSignUpPlatform } from '../signup/signupSlice';
import { useSignIn } from '../useSignIn';

function useTokenReturn(token: string | undefined, from: string | undefined): void {
  const navigation = useScreenNavigation<'Login'>();
  const signIn = useSignIn();

  const redeem = useEffectEvent((oneTimeToken: string) => {
    // A browser would go on showing it in the address bar.
    navigation.setParams({ token: undefined });
    // Anybody can send such a link, and the member would go on in the sender's account.
    const { accessToken, isExpired } = getStore().getState().auth;
    if (accessToken && !isExpired) {
      // The navigators lose a move that is made while they are still mounting the screen.
      setTimeout(() => landAfterLogin('home', accessToken));
      return;
    }
    logAction(withOrigin(from, 'login_user_click'), '로그인 클릭', { from });
    signIn(async () => {
      const record = checkSession((await fetchSocialUserInfo(oneTimeToken)).data.result);
      return () => completeLogin(record, 'home');
    });
  });

  useEffect(() => {
    if (token) redeem(token);
  }, [token]);
}

/** The landing. A sign-in that was made in a browser ends here too. */
export default function LoginScreen() {
  const { token, from, ...gateParams } = useRouteParams<'Login'>();
  const dispatch = useAppDispatch();

  useViewEvent('view_join', { action: '로그인 화면', from });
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
