import { navigate } from '@/core/navigation/navigation';
import { GUEST, GUEST_SIGN_UP_FIRST, LOGIN } from '@/core/navigation/routeNames';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/**
 * The header of the guest login. Its button opens the sign-up by e-mail. If the social login is enabled, it opens the
 * login screen instead, which offers every kind of sign-up.
 */
export function GuestLoginHeader() {
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  const signUp = isSocialLogin
    ? ({ screen: LOGIN } as const)
    : ({ screen: GUEST_SIGN_UP_FIRST, params: { from: 'login_guest' } } as const);
  return <ScreenHeader rightButtonText="회원가입" handleRightClick={() => navigate(GUEST, signUp)} />;
}
