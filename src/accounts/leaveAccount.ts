import { memoryOf, sendOnce, UnknownEnd, type Memory, type Unconfirmed } from '@/core/api/sending';
import { forgetMember } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { leaveForMyPage } from './leaveForMyPage';
import { isSignedOut, requestDeleteAccount } from './userApi';

type Leaving = Unconfirmed<null, null, true>;

const withdrawal = memoryOf<Leaving>('withdrawal');
const logout = memoryOf<Leaving>('logout');

/** Whoever has left can't ask a second time: the token is void by then, and tells so. */
async function sendLeaving(request: () => Promise<unknown>, memory: Memory<Leaving>): Promise<void> {
  try {
    await sendOnce({
      body: null,
      readBefore: async () => null,
      request: async () => {
        await request();
        return true as const;
      },
      find: async () => (await isSignedOut()) || undefined,
      memory,
    });
  } catch (failure) {
    // The member is still there. A token that is refused later has only expired.
    if (failure instanceof UnknownEnd && failure.isMissing) memory.write(null);
    throw failure;
  }
}

export const sendWithdrawal = () => sendLeaving(requestDeleteAccount, withdrawal);
export const sendLogout = () => sendLeaving(requestLogOut, logout);

export const isWithdrawalUnconfirmed = () => Boolean(withdrawal.read());

/** Nothing of the former member stays open. */
export function leaveAccount(params?: { from: string }): void {
  // First, since the new screens would forget which tab was asked for.
  forgetMember();
  leaveForMyPage(params);
}
