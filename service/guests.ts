import data from './data/members.json';
import type { ServiceRequest } from './http';
import { createServiceState } from './memory';
import { toDigits, addPhoneHyphens } from './sms';

/** A person without an account who has requested a consultation. */
export type Guest = {
  id: number;
  /** With hyphens: "010-0000-9001". */
  phone: string;
  password: string;
  name: string;
  createdMinutesAgo: number;
};

/** The guests of the running service. A guest who signs up as a member is removed from this list. */
export const guestsOf = createServiceState(() => structuredClone(data.guests) as Guest[]);

export const findGuestByPhone = (request: ServiceRequest, phone: unknown) =>
  guestsOf(request).find((guest) => toDigits(guest.phone) === phone);

export const getGuestToken = (guest: Guest) => `kavrin-guest-${guest.id}`;

/** The guest who sent the request, if its token is valid. */
export const findSignedInGuest = (request: ServiceRequest) =>
  guestsOf(request).find((guest) => request.headers.authorization === `Bearer ${getGuestToken(guest)}`);

/** The last id that a guest has got. New guests never get the id of a guest who was removed. */
const lastGuestIdOf = createServiceState(() => ({ id: Math.max(...data.guests.map(({ id }) => id)) }));

/** Stores a guest who has verified the phone number. A guest with the same number gets the new name and password. */
export function addOrUpdateGuest(
  request: ServiceRequest,
  phone: string,
  name: string,
  password: string,
): Guest {
  const knownGuest = findGuestByPhone(request, phone);
  if (knownGuest) return Object.assign(knownGuest, { name, password });
  const guest = {
    id: ++lastGuestIdOf(request).id,
    phone: addPhoneHyphens(phone),
    name,
    password,
    createdMinutesAgo: 0,
  };
  guestsOf(request).push(guest);
  return guest;
}
