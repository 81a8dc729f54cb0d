import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getReplyData } from '@/core/api/requests';
import { navigate, navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { ESTIMATE_LIST, GUEST, GUEST_FIND_PASSWORD, USER } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { successGuestLoginAction } from '@/core/session/authSlice';
import { useAppDispatch } from '@/core/state/store';

import { requestGuestLogin } from '../authApi';
import { GuestLogin } from './GuestLogin';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { useLoginFields } from '../form/useLoginFields';
import { useSignIn } from '../useSignIn';

/** The login for people who have requested a consultation without an account. It opens the list of their estimates. */
export default function GuestLoginScreen() {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'GuestLogin'>();
  const { id: phone, password, error, changeId, changePassword, showLoginRefusal } = useLoginFields(params);
  const signIn = useSignIn();

  useEffect(() => sendLogEvent({ braze: 'view_login_guest' }), []);

  function storeSessionAndOpenEstimates(guestAccessToken: string): void {
    dispatch(successGuestLoginAction({ guestAccessToken }));
    // Don't move this object out of the function. React Navigation ignores a `params` object that it already knows.
    const estimates = { screen: ESTIMATE_LIST, params: { isGuest: true, from: 'login_guest' } } as const;
    navigationDispatch(routeActions.replace(USER, estimates));
  }

  function logIn(): void {
    signIn(async () => {
      const reply = await requestGuestLogin({ phone, password });
      const { access_token: guestAccessToken } = getReplyData(reply);
      // `signIn` calls the returned function only if the user is still on this screen.
      return () => storeSessionAndOpenEstimates(guestAccessToken);
    }, showLoginRefusal);
  }

  return (
    <AuthPageTemplate>
      <GuestLogin
        phone={phone}
        password={password}
        error={error}
        onChangePhone={changeId}
        onChangePassword={changePassword}
        onPressGuestLogin={logIn}
        onPressFindPassword={() => navigate(GUEST, { screen: GUEST_FIND_PASSWORD })}
      />
    </AuthPageTemplate>
  );
}
