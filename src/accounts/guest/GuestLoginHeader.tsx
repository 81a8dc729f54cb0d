import { navigate } from '@/core/navigation/navigation';
import { GUEST, GUEST_SIGN_UP_FIRST, LOGIN } from '@/core/navigation/routeNames';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

/** The header of the guest login, with a button for the sign-up. */
export function GuestLoginHeader() {
  const { enabled: isSocialLogin } = useRemoteVariables().variables.myPage.socialLogin;
  // The screen `LOGIN` offers the sign-up with a social account, too.
  const signUpScreen = isSocialLogin
    ? ({ screen: LOGIN } as const)
    : ({ screen: GUEST_SIGN_UP_FIRST, params: { from: 'login_guest' } } as const);
  return <ScreenHeader rightButtonText="회원가입" handleRightClick={() => navigate(GUEST, signUpScreen)} />;
}
