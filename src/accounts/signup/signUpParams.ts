import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { toSignInPlatform } from './signUpRecord';
import { setSignUpPlatform, setSignUpPlatformEmail, type SubmitRequest } from './signupSlice';

export const useSignUpParams = () => useRouteParams<'SignUpFirst'>();

/** Returns a function that collects the data that a sign-up sends in addition to the form. */
export function useCollectSubmitData(): () => Promise<SubmitRequest> {
  const { from, platform } = useSignUpParams();
  return async () => ({
    deviceId: (await callSdkForResult(getDeviceId)) ?? '',
    from,
    platform: toSignInPlatform(platform),
  });
}

/**
 * For a sign-up with a social account: writes the platform and the e-mail address of that account into the store, and
 * returns the address. For any other sign-up, the address is empty.
 */
export function useStorePlatformEmailOnFocus(): string {
  const dispatch = useAppDispatch();
  const { platform, email } = useSignUpParams();
  // Without a platform, the parameter `email` has no meaning. A link may contain it all the same.
  const platformEmail = (platform && email) || '';
  // Do this whenever the page is focused. Another open sign-up may have written its own account into the store.
  useOnFocusOrForeground(() => {
    dispatch(setSignUpPlatform({ platform }));
    dispatch(setSignUpPlatformEmail({ platformEmail }));
  });
  return platformEmail;
}
