import { sendChange } from '@/core/api/sending';
import { endMemberVisit } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { returnToMyPage } from './returnToMyPage';
import { requestDeleteAccount } from './userApi';

/**
 * Tells whether the account is gone for certain. Otherwise an earlier request had no answer, and the session has ended
 * since: with the account, or by itself.
 */
export const sendWithdrawal = async () => (await sendChange(requestDeleteAccount)).status !== 401;

export const sendLogout = () => sendChange(requestLogOut);

/** Nothing of the former member stays open. */
export function endVisitAndReturnToMyPage(params?: { from: string }): void {
  // First, since the new screens would forget which tab was asked for.
  endMemberVisit();
  returnToMyPage(params);
}
