import { sendChange } from '@/core/api/sending';
import { removeFormerMemberData } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { returnToMyPage } from './returnToMyPage';
import { requestDeleteAccount } from './userApi';

/**
 * Deletes the account. Resolves with true if the server has confirmed the deletion, and with false if the result is
 * unknown.
 */
export async function sendAccountDeletion(): Promise<boolean> {
  const reply = await sendChange(requestDeleteAccount);
  // A 401 only comes here if the first request got no answer and was repeated. The session has ended since then: most
  // likely because the account was deleted, but the session may also have expired.
  const isResultUnknown = reply.status === 401;
  return !isResultUnknown;
}

export const sendLogout = () => sendChange(requestLogOut);

/**
 * Removes the data of the former member from the app, also from its open screens, and opens the my-page tab. Call this
 * after a logout or after the account was deleted.
 */
export function clearMemberDataAndOpenMyPage(params?: { from: string }): void {
  // `removeFormerMemberData` resets all open screens, and with them the selected tab. So open the tab after that.
  removeFormerMemberData();
  returnToMyPage(params);
}
