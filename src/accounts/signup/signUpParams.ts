import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { askSdk } from '@/platform/askSdk';

import { toSignInPlatform } from './signUpRecord';
import type { SubmitRequest } from './signupSlice';

export const useSignUpParams = () => useRouteParams<'SignUpFirst'>();

/** Gives what a submit needs beside the form. A device that cannot tell its id may still sign up. */
export function useSubmitRequest(): () => Promise<SubmitRequest> {
  const { from, platform } = useSignUpParams();
  return async () => ({
    deviceId: (await askSdk(getDeviceId)) ?? '',
    from,
    platform: toSignInPlatform(platform),
  });
}
