import data from '../data/points.json';
import type { ServiceRequest } from '../http';
import type { Member } from '../members';
import { remembered } from '../memory';
import { digitsOf } from '../sms';
import { book } from './ledger';

/** A friend's phone number, noted for the member who invited it. */
type Invitation = { inviterId: number; phone: string; joinedMemberId: number | null };

export const invitationsOf = remembered((): Invitation[] =>
  data.referrals.map(({ inviterId, phone, joinedMemberId }) => ({
    inviterId,
    phone: digitsOf(phone),
    joinedMemberId,
  })),
);

export const invitationFor = (request: ServiceRequest, phone: unknown) =>
  invitationsOf(request).find((invitation) => invitation.phone === digitsOf(phone));

export const wasInvited = (request: ServiceRequest, member: Member) =>
  invitationFor(request, member.phone)?.joinedMemberId === member.id;

/** Pays the welcome points, and both sides of an invitation that waits for this number. */
export function rewardSignUp(request: ServiceRequest, member: Member): void {
  book(request, member.id, 'signUp');
  const invitation = invitationFor(request, member.phone);
  if (!invitation || invitation.joinedMemberId !== null) return;
  invitation.joinedMemberId = member.id;
  book(request, member.id, 'referee');
  book(request, invitation.inviterId, 'referrer');
}
