/*
 * Signs members in by email and password, signs them out, and reports their certification date.
 * Login finds the member by the email of a `KAVRIN` account and answers with the login record only
 * after the password matches and no stored refusal applies. The other two routes leave finding the
 * member to `forMember`.
 */
import { ok, on, refuse, type Route } from '../http';
import { dateDaysAgo, forMember, membersOf, tokenOf, type Member } from '../members';

/**
 * The check is for undefined and not for a falsy value, because 0 days ago must still give a date.
 */
const certifiedDateOf = ({ certifiedDaysAgo }: Member) =>
  certifiedDaysAgo === undefined ? '' : dateDaysAgo(certifiedDaysAgo);

const loginRecordOf = (member: Member) => {
  const platform = member.accounts.map((account) => account.platform);
  return {
    kavrin_token: tokenOf(member),
    nickname: member.nickname,
    id_user: member.id,
    password_update_check: member.remindPassword ?? false,
    auth: member.authority,
    certified_data: certifiedDateOf(member),
    isSocialOnly: !platform.includes('KAVRIN'),
    platform,
  };
};

export const accounts: Route[] = [
  on('main', 'POST', 'v7/app/auth/login', (request) => {
    const { email, password } = (request.body ?? {}) as { email?: string; password?: string };
    const member = membersOf(request).find((candidate) =>
      candidate.accounts.some((account) => account.platform === 'KAVRIN' && account.email === email),
    );
    // An unknown email and a wrong password get the same reply, so the message doesn't tell which
    // of the two was wrong.
    if (!member || member.password !== password) {
      return refuse(401, '이메일 또는 비밀번호가 일치하지 않습니다.');
    }
    const { signInRefusal } = member;
    return signInRefusal ? refuse(signInRefusal.status, signInRefusal.message) : ok(loginRecordOf(member));
  }),
  on(
    'main',
    'POST',
    'v7/app/auth/logout',
    forMember(() => ok(null)),
  ),
  on(
    'main',
    'GET',
    'v7/user/info',
    forMember((member) => ok({ certified_date: certifiedDateOf(member) })),
  ),
];
