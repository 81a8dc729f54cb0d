import { getRefusal } from '@/core/api/requestFailure';
import { getStore } from '@/core/state/store';

import { getMember } from './watchMember';

const untilLoginEnds = () =>
  new Promise<void>((resolve) => {
    const { subscribe, getState } = getStore();
    const stop = subscribe(() => {
      if (getState().auth.isExpired) return;
      stop();
      resolve();
    });
  });

/**
 * Sends a request. If its session was refused, it waits for the login that has opened, and sends it once more for
 * the same member. Somebody else may sign in there.
 */
export async function callThroughLogin<Data>(request: () => Promise<Data>): Promise<Data> {
  const member = getMember();
  try {
    return await request();
  } catch (failure) {
    if (!member || getRefusal(failure)?.status !== 401) throw failure;
    if (getStore().getState().auth.isExpired) await untilLoginEnds();
    if (getMember() !== member) throw failure;
    return request();
  }
}
