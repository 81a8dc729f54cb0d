/*
 * Lets a guest log in with a phone number and password, and then read their own details. The login
 * finds the guest by phone and answers with that guest's token; the second route finds the guest
 * from the request itself and refuses if there is none.
 */
import type { requestGuestLogin } from '@/accounts/authApi';
import type { requestGuestUserInfo } from '@/accounts/userApi';

import { findSignedInGuest, getGuestToken, findGuestByPhone } from '../guests';
import { answerWithData, createRoute, refuse, type Feature } from '../http';
import { toDigits } from '../sms';

export const guests: Feature = [
  createRoute('main', 'POST', 'v7/app/auth/login/guest', (request) => {
    // Without a body both fields are undefined, where destructuring would otherwise throw.
    const { phone, password } = (request.body ?? {}) as Record<string, unknown>;
    const guest = findGuestByPhone(request, phone);
    if (!guest) return refuse(301, '상담을 신청한 내역이 없는 번호입니다.');
    if (guest.password !== password) return refuse(401, '비밀번호가 일치하지 않습니다.');
    return answerWithData<typeof requestGuestLogin>({ access_token: getGuestToken(guest) });
  }),
  createRoute('main', 'GET', 'v7/app/user/info/guest', (request) => {
    const guest = findSignedInGuest(request);
    if (!guest) return refuse(401, '비회원 로그인이 필요합니다.');
    return answerWithData<typeof requestGuestUserInfo>({
      guest_info: { id_user_guest: guest.id, phone: toDigits(guest.phone), sign: guest.name },
    });
  }),
];
