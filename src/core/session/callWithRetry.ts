import { getRefusal } from '@/core/api/requestFailure';
import { getStore } from '@/core/state/store';

import { getSignedInMember } from './watchMember';

const isExpired = () => getStore().getState().auth.isExpired;

async function untilLoginEnds(): Promise<void> {
  if (!isExpired()) return;
  await new Promise<void>((resolve) => {
    const stop = getStore().subscribe(() => {
      if (isExpired()) return;
      stop();
      resolve();
    });
  });
}

/**
 * Sends a request. The member may sign in again in another tab while it is under way: its old token is refused then,
 * no login opens, and it goes out once more with the new one. Somebody else may sign in there.
 */
export async function callWithTokenRetry<Data>(
  request: () => Promise<Data>,
  settle: () => Promise<void> = async () => undefined,
): Promise<Data> {
  const member = getSignedInMember();
  try {
    return await request();
  } catch (failure) {
    if (!member || getRefusal(failure)?.status !== 401) throw failure;
    await settle();
    if (isExpired() || getSignedInMember() !== member) throw failure;
    return request();
  }
}

/** The same, and it waits for the login that has opened when the session has expired. */
export const callWithLoginRetry = <Data>(request: () => Promise<Data>) =>
  callWithTokenRetry(request, untilLoginEnds);
