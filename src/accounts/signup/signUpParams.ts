import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { toSignInPlatform } from './signUpRecord';
import { setSignUpPlatform, setSignUpPlatformEmail, type SubmitRequest } from './signupSlice';

export const useSignUpParams = () => useRouteParams<'SignUpFirst'>();

/** Gives what a submit needs beside the form. A device that cannot tell its id may still sign up. */
export function useCreateSubmitRequest(): () => Promise<SubmitRequest> {
  const { from, platform } = useSignUpParams();
  return async () => ({
    deviceId: (await callSdkForResult(getDeviceId)) ?? '',
    from,
    platform: toSignInPlatform(platform),
  });
}

/** The address that the page's platform has given. Another sign-up may have been open above, and all share one form. */
export function useStorePlatformEmail(): string {
  const dispatch = useAppDispatch();
  const { platform, email } = useSignUpParams();
  // A link may name an address without a platform. Unseen, it would replace the one that is typed.
  const platformEmail = (platform && email) || '';
  useOnFocusOrForeground(() => {
    dispatch(setSignUpPlatform({ platform }));
    dispatch(setSignUpPlatformEmail({ platformEmail }));
  });
  return platformEmail;
}
