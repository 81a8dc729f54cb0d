import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { toSignInPlatform } from './signUpRecord';
import { setSignUpPlatform, setSignUpPlatformEmail, type SubmitRequest } from './signupSlice';

export const useSignUpParams = () => useRouteParams<'SignUpFirst'>();

/**
 * Returns a function that collects what a sign-up sends in addition to the form. If the device has no readable ID, the
 * ID is empty, and the user can sign up all the same.
 */
export function useCreateSubmitRequest(): () => Promise<SubmitRequest> {
  const { from, platform } = useSignUpParams();
  return async () => ({
    deviceId: (await callSdkForResult(getDeviceId)) ?? '',
    from,
    platform: toSignInPlatform(platform),
  });
}

/**
 * Returns the e-mail address of the social account with which the user signs up. It is empty for an e-mail account.
 *
 * Also stores the address whenever the page is focused. All open sign-ups share one form, so another one may have
 * stored its own address meanwhile.
 */
export function useStorePlatformEmail(): string {
  const dispatch = useAppDispatch();
  const { platform, email } = useSignUpParams();
  // A link may contain an address without a platform. Ignore that address. The page would not show it, but the server
  // would get it in place of the typed one.
  const platformEmail = (platform && email) || '';
  useOnFocusOrForeground(() => {
    dispatch(setSignUpPlatform({ platform }));
    dispatch(setSignUpPlatformEmail({ platformEmail }));
  });
  return platformEmail;
}
