/*
 * Handles invitations of friends: it gives a member the link to share and the rewards so far,
 * shows a friend who sent the invitation, and registers it for the friend's phone number.
 * `findInviter` resolves the code for both of the friend's requests. Registering only adds an
 * entry to the shared list of invitations, and no points are given here.
 */
import type { fetchReferral, shareReferral } from '@/points/pointApi';
import type { RefereeLookup } from '@/points/types';

import { getHostOrigin } from '../addresses';
import data from '../data/points.json';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { membersOf, createMemberRoute } from '../members';
import { isVerified, PHONE_MODE } from './phoneCodes';
import { findInvitation, invitationsOf } from '../points/invitations';
import { getRuleAmount, getLedgerEntries, sumAmounts } from '../points/ledger';
import { toDigits } from '../sms';

/**
 * The amounts are read once, when the module loads, and both the inviter's and the friend's
 * answers use them.
 */
const REWARDS = { referrer_point: getRuleAmount('referrer'), referee_point: getRuleAmount('referee') };

/** The member with this referral code. The code can also be an old one of the member, which may have expired. */
function findInviter(request: ServiceRequest, code: unknown) {
  const oldCode = data.oldReferralCodes.find((known) => known.code === code);
  // A member matches by the current code or through the entry of an old one. Without such an entry
  // the second comparison is with undefined and matches nobody.
  const member = membersOf(request).find(
    ({ id, referralCode }) => referralCode === code || id === oldCode?.memberId,
  );
  return member && { member, isExpired: oldCode?.expired ?? false };
}

function showInviter(request: ServiceRequest): Answer {
  const inviter = findInviter(request, request.query.get('code'));
  if (!inviter) return refuse(404, '초대 코드를 찾을 수 없습니다.', 404);
  // An expired code is still shown here, with a mark, although `registerInvitation` refuses it.
  const { member, isExpired } = inviter;
  return answerWithData<RefereeLookup>({
    referrer: {
      nickname: member.state === 'withdrawn' ? '탈퇴자' : member.nickname,
      is_expired_code: toYesNo(isExpired),
    },
    point: { ...REWARDS, sign_up_point: getRuleAmount('signUp') },
  });
}

function registerInvitation(request: ServiceRequest): Answer {
  const { phone, code } = (request.body ?? {}) as Record<string, unknown>;
  const inviter = findInviter(request, code);
  if (!inviter || inviter.isExpired) return refuse(400, '사용할 수 없는 초대 링크입니다.', 400);
  if (!isVerified(request, phone, PHONE_MODE.signUp))
    return refuse(400, '휴대전화 번호 인증이 필요합니다.', 400);
  // Both numbers are reduced to digits, so hyphens make no difference. Withdrawn members count as
  // well, since their state isn't checked.
  if (membersOf(request).some((member) => toDigits(member.phone) === toDigits(phone))) {
    return refuse(404, '이미 가입한 적이 있는 번호입니다.', 404);
  }
  const inviterId = inviter.member.id;
  // A phone number keeps its first invitation. The same inviter's link succeeds again without a
  // second entry, and another inviter's is refused.
  const earlierInvitation = findInvitation(request, phone);
  if (earlierInvitation) {
    // The friend may accept the same invitation again, to open the app once more.
    const isSameInviter = earlierInvitation.inviterId === inviterId;
    return isSameInviter ? DONE : refuse(404, '이미 초대받은 번호입니다.', 404);
  }
  // No member has joined through this invitation yet, hence the null.
  invitationsOf(request).push({ inviterId, phone: toDigits(phone), joinedMemberId: null });
  return DONE;
}

export const referrals: Feature = [
  createMemberRoute('main', 'GET', 'v7.2/referral/referrer', ({ id }, request) => {
    // Each entry in the ledger under this rule counts as one successful invitation. Two entries of
    // 500 points would give a sum of 1000 and a count of 2.
    const rewards = getLedgerEntries(request, id).filter(({ rule }) => rule === 'referrer');
    const referrer = { referral_point: sumAmounts(rewards), referral_done_count: rewards.length };
    return answerWithData<typeof fetchReferral>({ referrer, point: REWARDS });
  }),
  createMemberRoute('main', 'POST', 'v7.1/links/share/referral', ({ referralCode }, request) =>
    answerWithData<typeof shareReferral>({
      link_uri: `${getHostOrigin(request, 's')}/invite/${referralCode}`,
    }),
  ),
  createRoute('main', 'GET', 'v7.2/referral/referee', showInviter),
  createRoute('main', 'POST', 'v7.2/referral/register', registerInvitation),
];
