import { dataOf } from '@/core/api/requests';
import { isUnconfirmed, sendChange, sendOnce } from '@/core/api/sending';
import { forgetMember } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { isTaken } from './checkDuplicate';
import { leaveForMyPage } from './leaveForMyPage';
import { isSignedOut, requestDeleteAccount, requestUserInfo } from './userApi';

const withdrawal = 'withdrawal';

/** A refused token may only have expired. Nobody has the nickname any more once the account is gone. */
export const sendWithdrawal = () =>
  sendOnce({
    thing: withdrawal,
    body: null,
    readBefore: async () => dataOf(await requestUserInfo()).nickname,
    request: () => requestDeleteAccount().then(() => true),
    find: async (_, nickname) => !(await isTaken({ nickname })) || undefined,
  });

export const isWithdrawalUnconfirmed = () => isUnconfirmed(withdrawal);

export const sendLogout = () => sendChange({ request: requestLogOut, isDone: isSignedOut });

/** Nothing of the former member stays open. */
export function leaveAccount(params?: { from: string }): void {
  // First, since the new screens would forget which tab was asked for.
  forgetMember();
  leaveForMyPage(params);
}
