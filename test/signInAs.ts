import { queryClient } from '@/core/api/query';
import { successLoginAction, successLogoutAction, type LoginPayload } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { accountOn, readyMembers, tokenOf } from '@service/members';

type Who = string | number;

/** What the login of one of the service's members hands over. `who` is the e-mail address or the ID. */
export function sessionOf(who: Who, changes: Partial<LoginPayload> = {}): LoginPayload {
  const member = readyMembers.find(
    ({ id, accounts }) => id === who || accounts.some(({ email }) => email === who),
  );
  if (!member) throw new Error(`The service has no member ${who}.`);
  return {
    accessToken: tokenOf(member),
    userId: member.id,
    nickname: member.nickname,
    auth: member.authority,
    isSocialOnly: !accountOn(member, 'KAVRIN'),
    needPasswordChange: false,
    certified_data: null,
    platform: [],
    ...changes,
  };
}

/** Signs that member in, or with null leaves a visitor. Nothing is left of whoever was signed in before. */
export function signInAs(who: Who | null, changes?: Partial<LoginPayload>): void {
  if (who === null || store.getState().auth.accessToken) {
    store.dispatch(successLogoutAction());
    queryClient.clear();
  }
  if (who !== null) store.dispatch(successLoginAction(sessionOf(who, changes)));
}
