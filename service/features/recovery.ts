/*
 * Helps people who have forgotten their e-mail address or password. Finding an address and
 * resetting a password both need a phone number that was verified before, each with its own
 * `PHONE_MODE`. A reset replaces the stored password and sends the new one by SMS.
 */
import { randomInt } from 'node:crypto';

import type { requestFindID } from '@/accounts/userApi';

import { findGuestByPhone } from '../guests';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import {
  findAccount,
  getMainAccount,
  findMemberByAccount,
  findMemberByPhone,
  timeMinutesAgo,
} from '../members';
import { sendSms } from '../sms';
import { isVerified, PHONE_MODE } from './phoneCodes';

type Body = { email?: string; phone?: string };

const NOT_VERIFIED = refuse(403, '휴대전화 인증이 필요합니다.');

/**
 * `randomInt` leaves out its upper limit, so a count of 4 gives 0 to 9999. Padding keeps the
 * length: 42 becomes "0042".
 */
const randomDigits = (count: number) => String(randomInt(10 ** count)).padStart(count, '0');

function findEmail(request: ServiceRequest): Answer {
  const { phone } = (request.body ?? {}) as Body;
  if (!isVerified(request, phone, PHONE_MODE.findEmail)) return NOT_VERIFIED;
  const member = findMemberByPhone(request, phone);
  if (!member) return refuse(404, '입력하신 번호로 가입된 회원 정보가 없습니다.');
  return answerWithData<typeof requestFindID>({
    email: getMainAccount(member).email,
    platform: member.accounts.map(({ platform, email, linkedMinutesAgo }) => ({
      platform,
      email,
      createdAt: timeMinutesAgo(linkedMinutesAgo),
    })),
  });
}

function verifyEmail(request: ServiceRequest): Answer {
  const member = findMemberByAccount(request, 'KAVRIN', ((request.body ?? {}) as Body).email);
  // Withdrawn members get the same answer as unknown addresses.
  return member && member.state !== 'withdrawn' ? DONE : refuse(400, '가입되지 않은 이메일입니다.');
}

/** The member with this phone number and this e-mail address. */
function findMemberByPhoneAndEmail(request: ServiceRequest, phone: string, email: string) {
  // Both values must belong to one member. The address is compared exactly, including capitals.
  const member = findMemberByPhone(request, phone);
  return member && findAccount(member, 'KAVRIN')?.email === email ? member : undefined;
}

/** Sends a temporary password to a member or a guest. Guests have no e-mail address, so their requests have none. */
function resetPassword(request: ServiceRequest): Answer {
  const { email, phone = '' } = (request.body ?? {}) as Body;
  // Only a missing address means a guest. An empty one is still treated as a member's and has to
  // match an account.
  const isGuest = email === undefined;
  if (!isVerified(request, phone, isGuest ? PHONE_MODE.guestPassword : PHONE_MODE.memberPassword)) {
    return NOT_VERIFIED;
  }
  const owner = isGuest ? findGuestByPhone(request, phone) : findMemberByPhoneAndEmail(request, phone, email);
  if (!owner) return refuse(404, '입력하신 정보와 일치하는 계정이 없습니다.');
  // The password must be set before the SMS, whose text reads it from `owner`. A member's has nine
  // characters, such as "kv004213!", and so fits the password pattern in `profile.ts`.
  owner.password = isGuest ? randomDigits(4) : `kv${randomDigits(6)}!`;
  sendSms(request, phone, `[카브린] 임시 비밀번호는 ${owner.password} 입니다.`);
  return DONE;
}

export const recovery: Feature = [
  createRoute('main', 'POST', 'v7/app/user/info/find/email', findEmail),
  createRoute('main', 'POST', 'v7/app/user/info/find/password/verify-email', verifyEmail),
  createRoute('main', 'POST', 'v7/app/auth/reset/password', resetPassword),
];
