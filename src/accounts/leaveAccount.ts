import { sendChange } from '@/core/api/sending';
import { endMemberVisit } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { returnToMyPage } from './returnToMyPage';
import { requestDeleteAccount } from './userApi';

/**
 * Deletes the account. Resolves with true if the server has confirmed that. False means that nobody knows: the first
 * request got no answer, and the second one found that the session had ended. It ends with the account, but it may also
 * have expired.
 */
export const sendAccountDeletion = async () => (await sendChange(requestDeleteAccount)).status !== 401;

export const sendLogout = () => sendChange(requestLogOut);

/** Call this after a logout or after the account was deleted. It closes all screens with data of the former member. */
export function endVisitAndReturnToMyPage(params?: { from: string }): void {
  // The end of the visit resets all open screens, and with them the selected tab. So the tab is opened after that.
  endMemberVisit();
  returnToMyPage(params);
}
