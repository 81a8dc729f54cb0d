import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getRefusal } from '@/core/api/requestFailure';
import { dataOf } from '@/core/api/requests';
import { navigate, navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { ESTIMATE_LIST, GUEST, GUEST_FIND_PASSWORD, USER } from '@/core/navigation/routeNames';
import { successGuestLoginAction } from '@/core/session/authSlice';
import { useAppDispatch } from '@/core/state/store';

import { requestGuestLogin } from '../authApi';
import { GuestLogin } from './GuestLogin';
import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { useCredentials } from '../form/useCredentials';

const WRONG_CREDENTIALS = [301, 401];
const GUEST_ESTIMATES = { screen: ESTIMATE_LIST, params: { isGuest: true, from: 'login_guest' } } as const;

/** Lets somebody who asked for a consultation without an account into the guests' estimate box. */
export default function GuestLoginScreen() {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const { id: phone, password, error, changeId, changePassword, setError } = useCredentials();

  useEffect(() => sendLogEvent({ braze: 'view_login_guest' }), []);

  async function logIn(): Promise<void> {
    try {
      const { access_token } = dataOf(await requestGuestLogin({ phone, password }));
      // After the guest has left, or for a second press, the box would replace some other screen.
      if (!navigation.isFocused()) return;
      setError(false);
      dispatch(successGuestLoginAction({ guestAccessToken: access_token }));
      navigationDispatch(routeActions.replace(USER, GUEST_ESTIMATES));
    } catch (failure) {
      const refusal = getRefusal(failure);
      if (refusal && WRONG_CREDENTIALS.includes(refusal.status)) setError(refusal.data?.message ?? false);
    }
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
