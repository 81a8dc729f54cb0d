import { queryClient } from '@/core/api/query';
import { successLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { accountOn, readyMembers, tokenOf } from '@service/members';

/** Starts the session of one of the service's members, or with null a visitor's. */
export function signInAs(email: string | null): void {
  const member = readyMembers.find(({ accounts }) => accounts.some((account) => account.email === email));
  store.dispatch(successLogoutAction());
  queryClient.clear();
  if (!member) return;
  const rest = { needPasswordChange: false, certified_data: null, platform: [] };
  store.dispatch(
    successLoginAction({
      accessToken: tokenOf(member),
      userId: member.id,
      nickname: member.nickname,
      auth: member.authority,
      isSocialOnly: !accountOn(member, 'KAVRIN'),
      ...rest,
    }),
  );
}
