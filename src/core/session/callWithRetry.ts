import { getRefusal } from '@/core/api/requestFailure';
import { getStore } from '@/core/state/store';

import { getSignedInMember } from './watchMember';

const isSessionExpired = () => getStore().getState().auth.isExpired;

/**
 * After a session has expired, a login opens. This resolves when the user has signed in again or has closed the
 * login. If the session has not expired, it resolves at once.
 */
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

/**
 * Sends a request, and repeats it if the server refuses the token although the member is still signed in. That happens
 * when the member signs in again in another browser tab during the request: this tab has the new token by then.
 */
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
    return request();
  }
}

/**
 * Like `callWithTokenRetry`, but also repeats the request if the session has expired, once the same member has signed
 * in again.
 */
export const callWithLoginRetry = <Data>(request: () => Promise<Data>) =>
  callWithTokenRetry(request, waitForLoginEnd);
