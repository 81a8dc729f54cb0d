import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getDeviceId } from '@/integrations/firebase/firebaseService';
import { askSdk } from '@/platform/askSdk';

import { toSignInPlatform } from './signUpRecord';
import type { SubmitRequest } from './signupSlice';

type SignUpParams = {
  from: string;
  /** Only when the account is made for a social sign-in, and then with that account's address. */
  platform: string;
  email: string;
  /** Fills in what is known of the signed-in guest. */
  isGuest: boolean;
};

export const useSignUpParams = () => useRouteParams<SignUpParams>();

/** Gives what a submit needs beside the form. A device that cannot tell its id may still sign up. */
export function useSubmitRequest(): () => Promise<SubmitRequest> {
  const { from, platform } = useSignUpParams();
  return async () => ({
    deviceId: (await askSdk(getDeviceId)) ?? '',
    from,
    platform: toSignInPlatform(platform),
  });
}
