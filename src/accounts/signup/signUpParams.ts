import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { toSignInPlatform } from './signUpRecord';
import { setSignUpPlatform, setSignUpPlatformEmail, type SubmitRequest } from './signupSlice';

export const useSignUpParams = () => useRouteParams<'SignUpFirst'>();

/**
 * Returns a function that collects the data that a sign-up sends in addition to the form. If the ID of the device
 * cannot be read, it is empty. The user can sign up all the same.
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
 * Also writes the address into the store whenever the page is focused. All open sign-ups share one form in the store,
 * so another sign-up may have written its own address there.
 */
export function useSyncPlatformEmailOnFocus(): string {
  const dispatch = useAppDispatch();
  const { platform, email } = useSignUpParams();
  // A link may contain an e-mail address without a platform. Ignore that address. Otherwise the server would get it in
  // place of the address that the user has typed.
  const platformEmail = (platform && email) || '';
  useOnFocusOrForeground(() => {
    dispatch(setSignUpPlatform({ platform }));
    dispatch(setSignUpPlatformEmail({ platformEmail }));
  });
  return platformEmail;
}
