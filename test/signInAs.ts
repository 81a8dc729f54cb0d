import { queryClient } from '@/core/api/query';
import { successLoginAction, successLogoutAction, type LoginPayload } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { findAccount, initialMembers, getMemberToken } from '@service/members';

/** The e-mail address or the ID of a member of the stand-in service. */
type MemberKey = string | number;

/** Returns the data that the app receives when this member logs in. `changes` replace some of them. */
export function sessionOf(memberKey: MemberKey, changes: Partial<LoginPayload> = {}): LoginPayload {
  const member = initialMembers.find(
    ({ id, accounts }) => id === memberKey || accounts.some(({ email }) => email === memberKey),
  );
  if (!member) throw new Error(`The service has no member ${memberKey}.`);
  return {
    accessToken: getMemberToken(member),
    userId: member.id,
    nickname: member.nickname,
    auth: member.authority,
    isSocialOnly: !findAccount(member, 'KAVRIN'),
    needPasswordChange: false,
    certified_data: null,
    platform: [],
    ...changes,
  };
}

/** Signs in as this member. With null, the test continues as a guest. Clears all data of the previous member first. */
export function signInAs(memberKey: MemberKey | null, changes?: Partial<LoginPayload>): void {
  if (memberKey === null || store.getState().auth.accessToken) {
    store.dispatch(successLogoutAction());
    queryClient.clear();
  }
  if (memberKey !== null) store.dispatch(successLoginAction(sessionOf(memberKey, changes)));
}
