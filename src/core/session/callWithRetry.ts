import { getRefusal } from '@/core/api/requestFailure';
import { getStore } from '@/core/state/store';

import { getSignedInMember } from './watchMember';

const isSessionExpired = () => getStore().getState().auth.isExpired;

/** If the session has expired, this waits until the user has signed in again or has closed the login. */
async function waitForLoginEnd(): Promise<void> {
  if (!isSessionExpired()) return;
  await new Promise<void>((resolve) => {
    const unsubscribe = getStore().subscribe(() => {
      if (isSessionExpired()) return;
      unsubscribe();
      resolve();
    });
  });
}

/** Sends a request, and repeats it if the server refuses the token although the member is still signed in. */
export async function callWithTokenRetry<Data>(
  request: () => Promise<Data>,
  waitBeforeRetry: () => Promise<void> = async () => undefined,
): Promise<Data> {
  const member = getSignedInMember();
  try {
    return await request();
  } catch (failure) {
    const isTokenRefused = member && getRefusal(failure)?.status === 401;
    if (!isTokenRefused) throw failure;
    await waitBeforeRetry();
    const isStillSignedIn = !isSessionExpired() && getSignedInMember() === member;
    if (!isStillSignedIn) throw failure;
    // The member has signed in again, such as in another browser tab. So the next request has a new token.
    return request();
  }
}

/** Sends a request. If the session has expired, it is sent again after the same member has signed in again. */
export const callWithLoginRetry = <Data>(request: () => Promise<Data>) =>
  callWithTokenRetry(request, waitForLoginEnd);
