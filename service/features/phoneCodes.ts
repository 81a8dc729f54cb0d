import { randomInt } from 'node:crypto';

import type { SocialAccount } from '@/accounts/signup/signupSlice';
import type { MainApiEnvelope } from '@/core/api/http';

import { findGuestByPhone } from '../guests';
import {
  answerWithBody,
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { findAccount, findMemberByPhone, type Member } from '../members';
import { createServiceState } from '../memory';
import { toDigits, sendSms } from '../sms';

/** The purposes of a verification code. A member who changes the phone number uses `signUp`, too. */
export const PHONE_MODE = {
  signUp: 1,
  findEmail: 2,
  memberPassword: 3,
  guestPassword: 4,
  consultation: 6,
} as const;

const MINUTE = 60_000;
const CODE_LIFETIME = 3 * MINUTE;
const MOST_CODES_IN_TEN_MINUTES = 5;
const MOST_ATTEMPTS = 5;
/** Messages to this number always fail, for trying out what the app does then. */
const UNREACHABLE = '01000000306';

type PendingCode = { code: number; mode: number; sentAt: number; attempts: number };
/** The codes of one phone number. `verifiedFor` is the purpose of the last code, once the user has entered it. */
type PhoneVerification = { sentAt: number[]; pending?: PendingCode; verifiedFor?: number };

const verificationsOf = createServiceState(() => new Map<string, PhoneVerification>());

function getVerification(request: ServiceRequest, phone: unknown): PhoneVerification {
  const verifications = verificationsOf(request);
  const verification = verifications.get(toDigits(phone)) ?? { sentAt: [] };
  verifications.set(toDigits(phone), verification);
  return verification;
}

/** True if the user has entered the newest code of this number, and the code was requested for this purpose. */
export const isVerified = (request: ServiceRequest, phone: unknown, mode: number) =>
  getVerification(request, phone).verifiedFor === mode;

/** Ends the verification of a number, for example after its use: a code can be used only once. */
export function forgetCode(request: ServiceRequest, phone: unknown): void {
  Object.assign(getVerification(request, phone), { pending: undefined, verifiedFor: undefined });
}

const NUMBER_IN_USE = '이미 가입된 휴대전화 번호입니다.';
const NO_MEMBER = refuse(404, '입력하신 번호로 가입된 회원 정보가 없습니다.');

/** For a member who can sign in only with a social account: a refusal that names this account. Otherwise undefined. */
function getSocialOnlyRefusal(member: Member): Answer | undefined {
  const [account] = member.accounts;
  if (!account || findAccount(member, 'KAVRIN')) return undefined;
  const { email, platform } = account;
  return answerWithBody<MainApiEnvelope & SocialAccount>({ message: NUMBER_IN_USE, email, platform }, 300);
}

/** The refusal if this number can't get a code for this purpose; undefined if it can. */
function getCodeRefusal(request: ServiceRequest, phone: string, mode: unknown): Answer | undefined {
  const member = findMemberByPhone(request, phone);
  switch (mode) {
    case PHONE_MODE.signUp:
      if (member?.state === 'locked') {
        return refuse(317, '이용이 제한된 번호입니다.\n고객센터로 문의해 주세요.', 317);
      }
      return member && (getSocialOnlyRefusal(member) ?? refuse(300, NUMBER_IN_USE));
    case PHONE_MODE.findEmail:
      return member ? undefined : NO_MEMBER;
    case PHONE_MODE.memberPassword:
      return member ? getSocialOnlyRefusal(member) : NO_MEMBER;
    case PHONE_MODE.guestPassword:
      return findGuestByPhone(request, phone)
        ? undefined
        : refuse(404, '상담을 신청한 내역이 없는 번호입니다.');
    case PHONE_MODE.consultation:
      return member && refuse(409, '이미 가입된 번호예요. 로그인하고 신청해 주세요.');
    default:
      return refuse(400, '잘못된 요청입니다.');
  }
}

function sendCode(request: ServiceRequest): Answer {
  const { phone = '', mode = 0 } = (request.body ?? {}) as { phone?: string; mode?: number };
  if (!/^01\d{8,9}$/.test(phone)) return refuse(400, '휴대전화 번호를 확인해 주세요.');
  const refusal = getCodeRefusal(request, phone, mode);
  if (refusal) return refusal;
  if (phone === UNREACHABLE) return refuse(306, '문자를 보내지 못했습니다.');

  const verification = getVerification(request, phone);
  const now = Date.now();
  const recentCodes = verification.sentAt.filter((time) => now - time < 10 * MINUTE);
  if (recentCodes.length >= MOST_CODES_IN_TEN_MINUTES) {
    return refuse(305, '인증번호를 너무 자주 요청했습니다. 잠시 후 다시 시도해 주세요.');
  }
  const code = randomInt(10_000);
  verification.sentAt.push(now);
  verification.pending = { code, mode, sentAt: now, attempts: 0 };
  verification.verifiedFor = undefined;
  sendSms(request, phone, `[카브린] 인증번호 [${String(code).padStart(4, '0')}]를 3분 안에 입력해 주세요.`);
  return answerWithData<null>(null, { message: '인증번호가 발송되었습니다.', error_code: 200 });
}

/** Checks the code that the user has entered. A code for a new password also needs the member's e-mail address. */
function verifyCode(request: ServiceRequest): Answer {
  const { phone, number, email } = (request.body ?? {}) as Record<string, unknown>;
  const verification = getVerification(request, phone);
  const { pending } = verification;
  if (!pending || Date.now() - pending.sentAt > CODE_LIFETIME) {
    return refuse(400, '만료된 인증번호입니다. 인증번호를 다시 받아 주세요.');
  }
  if (number !== pending.code) {
    pending.attempts += 1;
    if (pending.attempts < MOST_ATTEMPTS) return refuse(309, '인증번호가 일치하지 않습니다.');
    verification.pending = undefined;
    return refuse(429, `${MOST_ATTEMPTS}번 잘못 입력했습니다. 인증번호를 다시 받아 주세요.`);
  }
  if (pending.mode === PHONE_MODE.memberPassword) {
    const member = findMemberByPhone(request, phone);
    if (!member || findAccount(member, 'KAVRIN')?.email !== email) {
      return refuse(404, '이메일과 휴대전화 번호가 일치하는 회원이 없습니다.');
    }
  }
  verification.pending = undefined;
  verification.verifiedFor = pending.mode;
  return answerWithData<null>(null, { message: '인증이 완료되었습니다.', error_code: 201 });
}

export const phoneCodes: Feature = [
  createRoute('main', 'POST', 'v7/app/auth/phone/code', sendCode),
  createRoute('main', 'DELETE', 'v7/app/auth/phone/code', (request) => {
    forgetCode(request, request.headers.phone);
    return DONE;
  }),
  createRoute('main', 'POST', 'v7/app/auth/phone/verification', verifyCode),
];
