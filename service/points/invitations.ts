import data from '../data/points.json';
import type { ServiceRequest } from '../http';
import type { Member } from '../members';
import { createServiceState } from '../memory';
import { toDigits } from '../sms';
import { book } from './ledger';

/** A friend's phone number, noted for the member who invited it. */
type Invitation = { inviterId: number; phone: string; joinedMemberId: number | null };

export const invitationsOf = createServiceState((): Invitation[] =>
  data.referrals.map(({ inviterId, phone, joinedMemberId }) => ({
    inviterId,
    phone: toDigits(phone),
    joinedMemberId,
  })),
);

export const findInvitation = (request: ServiceRequest, phone: unknown) =>
  invitationsOf(request).find((invitation) => invitation.phone === toDigits(phone));

export const hasJoinedByInvitation = (request: ServiceRequest, member: Member) =>
  findInvitation(request, member.phone)?.joinedMemberId === member.id;

/** Pays the welcome points, and both sides of an invitation that waits for this number. */
export function rewardSignUp(request: ServiceRequest, member: Member): void {
  book(request, member.id, 'signUp');
  const invitation = findInvitation(request, member.phone);
  if (!invitation || invitation.joinedMemberId !== null) return;
  invitation.joinedMemberId = member.id;
  book(request, member.id, 'referee');
  book(request, invitation.inviterId, 'referrer');
}
