/*
 * Handles sign-in by e-mail and password, sign-out, a member's certification date and the blocking
 * of other members. Sign-in finds the member by the `KAVRIN` account and answers with a login
 * record. The remaining routes get their member from `createMemberRoute`, so they don't look at
 * credentials themselves.
 */
import type { requestLogin } from '@/accounts/authApi';
import type { fetchUserInfo } from '@/core/session/fetchUserInfo';

import { DONE, answerWithData, createRoute, refuse, type Feature } from '../http';
import {
  getCertifiedDate,
  toLoginRecord,
  membersOf,
  findMemberByAccount,
  createMemberRoute,
} from '../members';

export const signIn: Feature = [
  createRoute('main', 'POST', 'v7/app/auth/login', (request) => {
    const { email, password } = (request.body ?? {}) as { email?: string; password?: string };
    const member = findMemberByAccount(request, 'KAVRIN', email);
    // A member without a stored password is refused here even if the request leaves the password
    // out, when the two values could otherwise look alike.
    if (!member?.password || member.password !== password) {
      return refuse(401, '이메일 또는 비밀번호가 일치하지 않습니다.');
    }
    // This comes after the password check, so only someone who knows the password learns why the
    // member is refused.
    const { signInRefusal } = member;
    return signInRefusal
      ? refuse(signInRefusal.status, signInRefusal.message)
      : answerWithData<typeof requestLogin>(toLoginRecord(member, request));
  }),
  createMemberRoute('main', 'POST', 'v7/app/auth/logout', () => DONE),
  createMemberRoute('main', 'GET', 'v7/user/info', (member) =>
    answerWithData<typeof fetchUserInfo>({ certified_date: getCertifiedDate(member) }),
  ),
  createMemberRoute('main', 'POST', 'v7.2/user/block', (member, request) => {
    const { id_user } = (request.body ?? {}) as { id_user?: number };
    const blocked = membersOf(request).find(({ id }) => id === id_user);
    if (!blocked) return refuse(404, '회원을 찾을 수 없습니다.');
    if (blocked === member) return refuse(400, '자신은 차단할 수 없습니다.');
    // The set keeps each id once: blocking 5 again when the list is [5, 8] leaves [5, 8].
    member.blockedMemberIds = [...new Set([...(member.blockedMemberIds ?? []), blocked.id])];
    return DONE;
  }),
];
