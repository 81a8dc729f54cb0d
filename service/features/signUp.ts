import type { reqeustCheckGuest, requestSignUp } from '@/accounts/authApi';

import { guestsOf, guestWithPhone } from '../guests';
import { DONE, ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { membersOf, memberWithPhone, type Member, type Platform } from '../members';
import { rewardSignUp, wasInvited } from '../points/invitations';
import { digitsOf, withHyphens } from '../sms';
import { isVerified, PHONE_MODE } from './phoneCodes';

type Application = {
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

const isSame = (one: string, other = '') => one.toLowerCase() === other.toLowerCase();

/** Members who withdrew hold no address and no nickname any more. */
function findTaken(request: ServiceRequest, { email, nickname }: Partial<Application>) {
  const present = membersOf(request).filter(({ state }) => state !== 'withdrawn');
  if (present.some(({ accounts }) => accounts.some((account) => isSame(account.email, email)))) {
    return refuse(409, '이미 사용 중인 이메일입니다.');
  }
  if (present.some((member) => isSame(member.nickname, nickname))) {
    return refuse(409, '이미 사용 중인 닉네임입니다.');
  }
  return undefined;
}

const hasJustWithdrawn = (request: ServiceRequest, phone: string) =>
  membersOf(request).some(
    (member) =>
      digitsOf(member.phone) === phone && (member.withdrawnDaysAgo ?? Infinity) < DAYS_BEFORE_REJOINING,
  );

function toMember(id: number, application: Application): Member {
  const { email, nickname, phone, platform = 'KAVRIN' } = application;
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
    phone: withHyphens(phone),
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

const welcome = (request: ServiceRequest, member: Member) =>
  ok<typeof requestSignUp>(
    { is_referral_sign_up: wasInvited(request, member) },
    { message: '회원 가입이 완료되었습니다.' },
  );

function join(request: ServiceRequest): Answer {
  const application = (request.body ?? {}) as Application;
  const { email, nickname, phone, password, platform = 'KAVRIN' } = application;
  if (!email || !nickname || !phone || (platform === 'KAVRIN' && !password)) {
    return refuse(400, '필수 항목이 빠졌습니다.');
  }
  if (!isVerified(request, phone, PHONE_MODE.signUp)) return refuse(400, '휴대전화 번호 인증이 필요합니다.');
  if (hasJustWithdrawn(request, phone)) {
    return refuse(317, `탈퇴한 뒤 ${DAYS_BEFORE_REJOINING}일 동안은 다시 가입할 수 없습니다.`, 317);
  }
  const owner = memberWithPhone(request, phone);
  // A double tap sends the sign-up twice, and the app reads only the second answer.
  if (owner)
    return owner.accounts[0]?.email === email
      ? welcome(request, owner)
      : refuse(409, '이미 가입된 번호입니다.');
  const taken = findTaken(request, application);
  if (taken) return taken;

  const members = membersOf(request);
  const member = toMember(Math.max(...members.map(({ id }) => id)) + 1, application);
  members.push(member);

  const guest = guestWithPhone(request, phone);
  if (guest) guestsOf(request).splice(guestsOf(request).indexOf(guest), 1);
  if (guest && application.is_new === false) member.formerGuestId = guest.id;
  rewardSignUp(request, member);
  return welcome(request, member);
}

export const signUp: Feature = [
  on('main', 'POST', 'v7/app/auth/check-duplicate', (request) => {
    const { email, nickname } = (request.body ?? {}) as Partial<Application>;
    if (!(email ?? nickname)?.trim()) return refuse(400, '확인할 값을 입력해 주세요.');
    return findTaken(request, { email, nickname }) ?? DONE;
  }),
  on('main', 'POST', 'v7/app/auth/guest/account', (request) => {
    const { phone } = (request.body ?? {}) as Partial<Application>;
    return ok<typeof reqeustCheckGuest>({ id_user_guest: guestWithPhone(request, phone)?.id ?? null });
  }),
  on('main', 'POST', 'v7/app/auth/sign-up', join),
];
