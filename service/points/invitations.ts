import data from '../data/points.json';
import type { ServiceRequest } from '../http';
import type { Member } from '../members';
import { createServiceState } from '../memory';
import { toDigits } from '../sms';
import { addLedgerEntry } from './ledger';

/** An invited friend, known by the phone number. `joinedMemberId` is set once the friend has signed up. */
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

/** Gives a new member the welcome points. If the member was invited, both the member and the inviter get more points. */
export function rewardSignUp(request: ServiceRequest, member: Member): void {
  addLedgerEntry(request, member.id, 'signUp');
  const invitation = findInvitation(request, member.phone);
  if (!invitation || invitation.joinedMemberId !== null) return;
  invitation.joinedMemberId = member.id;
  addLedgerEntry(request, member.id, 'referee');
  addLedgerEntry(request, invitation.inviterId, 'referrer');
}
