/*
 * Shows and changes the signed-in member's own data, checks and changes the password, and ends the
 * membership. `createMemberRoute` gives each handler the member's record, and the handlers write
 * to that record directly. They make all their checks before the first write, so a refused request
 * leaves the member as it was. A new phone number must have been verified earlier, which
 * `isVerified` reports.
 */
import type { ProfileChange, requestUserInfo } from '@/accounts/userApi';

import { getCafesOwnedBy } from '../community/cafes';
import { CAFE_STATE } from '../community/store';
import { DONE, answerWithData, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { getMainAccount, membersOf, findMemberByPhone, createMemberRoute, type Member } from '../members';
import { toDigits, addPhoneHyphens } from '../sms';
import { isVerified, PHONE_MODE } from './phoneCodes';

/**
 * Asks for 8 to 32 characters with at least one letter, one digit and one of the listed signs. The
 * `i` flag lets capitals count as letters. "abcd123!" passes, but "abcd1234" has no sign and
 * fails.
 */
const PASSWORD_PATTERN = /^(?=.*[a-z])(?=.*\d)(?=.*[!@#$%^~*.+=-]).{8,32}$/i;

const WRONG_PASSWORD = refuse(400, '비밀번호가 일치하지 않습니다.');
const OWNS_OPEN_CAFE = refuse(400, '운영 중인 카페가 있습니다.', 605);

const ownsOpenCafe = (member: Member, request: ServiceRequest) =>
  getCafesOwnedBy(request, member).some(({ state }) => state === CAFE_STATE.open);

/**
 * Only the year of birth is stored, so 1990 is sent as "1990-01-01".
 */
const showProfile = (member: Member) =>
  answerWithData<typeof requestUserInfo>({
    id_user: member.id,
    email: getMainAccount(member).email,
    phone: toDigits(member.phone),
    name: member.name,
    nickname: member.nickname,
    birth_date: member.birthYear ? `${member.birthYear}-01-01` : null,
    location: member.region,
    buy_count: member.buyCount,
    gender: member.gender,
  });

function changeProfile(member: Member, request: ServiceRequest): Answer {
  const {
    phone = '',
    nickname = '',
    name,
    location,
    birth_date,
    buy_count,
    gender,
    ...unknown
  } = (request.body ?? {}) as Partial<ProfileChange>;
  // `unknown` collects every field that isn't named above. One such field is enough to refuse the
  // whole request.
  const [unknownField] = Object.keys(unknown);
  if (unknownField) return refuse(400, `회원 정보에 없는 항목입니다: ${unknownField}`);
  if (nickname.trim() === '') return refuse(400, '닉네임을 입력해 주세요.');
  // The member is left out so that an unchanged nickname isn't reported as taken. Nicknames of
  // withdrawn members are free again.
  const otherMembers = membersOf(request).filter((other) => other !== member && other.state !== 'withdrawn');
  if (otherMembers.some((other) => other.nickname.toLowerCase() === nickname.toLowerCase())) {
    return refuse(409, '이미 사용 중인 닉네임입니다.');
  }
  // An unchanged number needs no new verification. The stored number has hyphens, so it is reduced
  // to digits before the comparison.
  if (phone !== toDigits(member.phone)) {
    if (!isVerified(request, phone, PHONE_MODE.signUp)) return refuse(400, '휴대전화 인증이 필요합니다.');
    if (findMemberByPhone(request, phone)) return refuse(409, '이미 가입된 휴대전화 번호입니다.');
  }
  member.phone = addPhoneHyphens(phone);
  member.nickname = nickname;
  // An empty name or region clears the stored value, unlike the fields below.
  member.name = name || null;
  member.region = location || null;
  // `Number` gives NaN for a full date and 0 for empty text, and both keep the stored year. A
  // `buy_count` of 0 keeps the earlier count too, while `gender` is kept only if it is null or
  // missing.
  member.birthYear = Number(birth_date) || member.birthYear;
  member.buyCount = buy_count || member.buyCount;
  member.gender = gender ?? member.gender;
  return DONE;
}

/**
 * Without the first check, a member who has no password could match a request that sends none.
 */
const isPasswordCorrect = (member: Member, password: unknown) =>
  !!member.password && member.password === password;

function verifyPassword(member: Member, request: ServiceRequest): Answer {
  const { password } = (request.body ?? {}) as { password?: string };
  return isPasswordCorrect(member, password) ? DONE : WRONG_PASSWORD;
}

function changePassword(member: Member, request: ServiceRequest): Answer {
  const { prev_password, new_password = '' } = (request.body ?? {}) as Record<string, string | undefined>;
  if (!isPasswordCorrect(member, prev_password)) return WRONG_PASSWORD;
  if (!PASSWORD_PATTERN.test(new_password)) return refuse(400, '비밀번호 형식을 확인해 주세요.');
  member.password = new_password;
  member.remindPassword = false;
  return DONE;
}

/**
 * Ends a membership. The member's record stays, since the same phone number can't sign up again for seven days. From now
 * on the member's token is refused.
 */
function withdraw(member: Member, request: ServiceRequest): Answer {
  if (ownsOpenCafe(member, request)) return OWNS_OPEN_CAFE;
  member.state = 'withdrawn';
  member.withdrawnDaysAgo = 0;
  member.signInRefusal = { status: 301, message: '이메일 또는 비밀번호를 확인해 주세요.' };
  return DONE;
}

/**
 * Gives the answer that `withdraw` would give, but without ending the membership.
 */
const checkOwnedCafes = (member: Member, request: ServiceRequest) =>
  ownsOpenCafe(member, request) ? OWNS_OPEN_CAFE : DONE;

export const profile: Feature = [
  createMemberRoute('main', 'GET', 'v7/app/user/info', showProfile),
  createMemberRoute('main', 'PUT', 'v7/app/user/info', changeProfile),
  createMemberRoute('main', 'DELETE', 'v7/app/user/info', withdraw),
  createMemberRoute('main', 'POST', 'v7/app/user/info/verify/password', verifyPassword),
  createMemberRoute('main', 'PUT', 'v7/app/user/info/modify/password', changePassword),
  createMemberRoute('main', 'GET', 'v7.1/forums/check/active', checkOwnedCafes),
];
