import { sendChange } from '@/core/api/sending';
import { removeFormerMemberData } from '@/core/session/watchMember';

import { requestLogOut } from './authApi';
import { returnToMyPage } from './returnToMyPage';
import { requestDeleteAccount } from './userApi';

/** Deletes the account. Resolves with false if it is uncertain whether the server has deleted it. */
export async function sendAccountDeletion(): Promise<boolean> {
  const reply = await sendChange(requestDeleteAccount);
  // If the first request gets no answer, `sendChange` repeats it. A 401 says that the session has ended meanwhile. Most
  // likely, the first request has deleted the account. But the session may also have expired.
  const isResultUnknown = reply.status === 401;
  return !isResultUnknown;
}

export const sendLogout = () => sendChange(requestLogOut);

/** Removes the former member's data from the app. Call this after a logout or after the account was deleted. */
export function clearMemberDataAndOpenMyPage(params?: { from: string }): void {
  // This resets all open screens and the selected tab. So open the my-page tab only after it.
  removeFormerMemberData();
  returnToMyPage(params);
}
