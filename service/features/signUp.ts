/*
 * Signs up members, and answers two questions that can be asked beforehand: whether an e-mail
 * address or nickname is taken, and whether a phone number belongs to a guest. `registerMember`
 * runs its checks first and changes the lists of members and guests only when all of them have
 * passed. The order of the checks matters, since a repeated sign-up has to be recognised before
 * its own e-mail address counts as taken.
 */
import type { reqeustCheckGuest, requestSignUp } from '@/accounts/authApi';

import { guestsOf, findGuestByPhone } from '../guests';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { membersOf, findMemberByPhone, type Member, type Platform } from '../members';
import { rewardSignUp, hasJoinedByInvitation } from '../points/invitations';
import { toDigits, addPhoneHyphens } from '../sms';
import { isVerified, PHONE_MODE } from './phoneCodes';

type SignUpForm = {
  email: string;
  password?: string;
  phone: string;
  name?: string;
  nickname: string;
  birth_date?: string;
  location?: string;
  buy_count: number;
  gender?: Member['gender'];
  is_new?: boolean;
  platform?: Platform;
};

const DAYS_BEFORE_REJOINING = 7;

/**
 * The default keeps `toLowerCase` from failing when a request has only one of the two fields.
 */
const equalsIgnoringCase = (one: string, other = '') => one.toLowerCase() === other.toLowerCase();

/**
 * The refusal if another member has the same e-mail address or nickname; undefined if both are free. Members who have
 * withdrawn don't count.
 */
function getTakenIdentityRefusal(request: ServiceRequest, { email, nickname }: Partial<SignUpForm>) {
  const currentMembers = membersOf(request).filter(({ state }) => state !== 'withdrawn');
  // Every linked account is searched, not just the main one, so the address of a linked social
  // account is taken as well. If the e-mail address and the nickname are both in use, the answer
  // names the e-mail address.
  if (
    currentMembers.some(({ accounts }) =>
      accounts.some((account) => equalsIgnoringCase(account.email, email)),
    )
  ) {
    return refuse(409, '이미 사용 중인 이메일입니다.');
  }
  if (currentMembers.some((member) => equalsIgnoringCase(member.nickname, nickname))) {
    return refuse(409, '이미 사용 중인 닉네임입니다.');
  }
  return undefined;
}

/**
 * `phone` must be plain digits, because the stored number is reduced to digits before the
 * comparison. A member who hasn't withdrawn counts as `Infinity` days and never matches. With a
 * limit of 7, someone who withdrew 6 days ago is refused, and after 7 days the number is free
 * again.
 */
const hasJustWithdrawn = (request: ServiceRequest, phone: string) =>
  membersOf(request).some(
    (member) =>
      toDigits(member.phone) === phone && (member.withdrawnDaysAgo ?? Infinity) < DAYS_BEFORE_REJOINING,
  );

function createMember(id: number, application: SignUpForm): Member {
  const { email, nickname, phone, platform = 'KAVRIN' } = application;
  // The account from the form comes first in `accounts`, which is where `registerMember` looks for
  // a repeated sign-up. A birth date that isn't a number gives `NaN`, which `||` turns into null.
  // The referral code is derived from the id, so it differs for each id: 12 gives KVR444N.
  return {
    id,
    nickname,
    level: 1,
    activityPoint: 0,
    authority: 'normal',
    state: 'active',
    joinedMinutesAgo: 0,
    accounts: [{ platform, email, main: true, linkedMinutesAgo: 0 }],
    password: application.password ?? null,
    phone: addPhoneHyphens(phone),
    name: application.name ?? null,
    region: application.location || null,
    birthYear: Number(application.birth_date) || null,
    gender: application.gender ?? 'other',
    buyCount: application.buy_count,
    ownedCars: [],
    pushOff: [],
    referralCode: `KVR${id * 37}N`,
  };
}

/**
 * A first sign-up and a repeated one share this answer, so the app can read either of them in the
 * same way.
 */
const confirmSignUp = (request: ServiceRequest, member: Member) =>
  answerWithData<typeof requestSignUp>(
    { is_referral_sign_up: hasJoinedByInvitation(request, member) },
    { message: '회원 가입이 완료되었습니다.' },
  );

/** Signs up a new member. If the phone number belongs to a guest, the guest's record is removed. */
function registerMember(request: ServiceRequest): Answer {
  const application = (request.body ?? {}) as SignUpForm;
  const { email, nickname, phone, password, platform = 'KAVRIN' } = application;
  // Only the `KAVRIN` platform needs a password. Members from other platforms are stored with
  // null, and the sign-in by e-mail refuses them.
  if (!email || !nickname || !phone || (platform === 'KAVRIN' && !password)) {
    return refuse(400, '필수 항목이 빠졌습니다.');
  }
  if (!isVerified(request, phone, PHONE_MODE.signUp)) return refuse(400, '휴대전화 번호 인증이 필요합니다.');
  if (hasJustWithdrawn(request, phone)) {
    return refuse(317, `탈퇴한 뒤 ${DAYS_BEFORE_REJOINING}일 동안은 다시 가입할 수 없습니다.`, 317);
  }
  const owner = findMemberByPhone(request, phone);
  if (owner) {
    // After a double tap the app sends the sign-up twice and reads only the second answer. That must be a success, too.
    const isRepeated = owner.accounts[0]?.email === email;
    // The e-mail address must match exactly, including upper and lower case. A repeated sign-up
    // returns here, so it adds no second member and gives no second reward.
    return isRepeated ? confirmSignUp(request, owner) : refuse(409, '이미 가입된 번호입니다.');
  }
  // This has to follow the check for a repeated sign-up, which would otherwise be refused because
  // of the member that the first request created.
  const refusal = getTakenIdentityRefusal(request, application);
  if (refusal) return refusal;

  const members = membersOf(request);
  // The new id is one above the highest: 3, 9 and 4 give 10. Withdrawn members that are still in
  // the list count too, so their ids aren't given out again. The list must not be empty, as
  // `Math.max` without arguments returns `-Infinity`.
  const member = createMember(Math.max(...members.map(({ id }) => id)) + 1, application);
  members.push(member);

  const guest = findGuestByPhone(request, phone);
  // Without the condition, `indexOf` would return -1 for a missing guest and `splice` would remove
  // the last guest in the list. The variable still holds the removed record, so its id can be read
  // below.
  if (guest) guestsOf(request).splice(guestsOf(request).indexOf(guest), 1);
  // With `is_new: false` the new member takes over the consultations that were requested as a guest.
  if (guest && application.is_new === false) member.formerGuestId = guest.id;
  rewardSignUp(request, member);
  return confirmSignUp(request, member);
}

export const signUp: Feature = [
  createRoute('main', 'POST', 'v7/app/auth/check-duplicate', (request) => {
    const { email, nickname } = (request.body ?? {}) as Partial<SignUpForm>;
    if (!(email ?? nickname)?.trim()) return refuse(400, '확인할 값을 입력해 주세요.');
    return getTakenIdentityRefusal(request, { email, nickname }) ?? DONE;
  }),
  createRoute('main', 'POST', 'v7/app/auth/guest/account', (request) => {
    const { phone } = (request.body ?? {}) as Partial<SignUpForm>;
    return answerWithData<typeof reqeustCheckGuest>({
      id_user_guest: findGuestByPhone(request, phone)?.id ?? null,
    });
  }),
  createRoute('main', 'POST', 'v7/app/auth/sign-up', registerMember),
];
