import data from './data/members.json';
import type { ServiceRequest } from './http';
import { createServiceState } from './memory';
import { toDigits, addPhoneHyphens } from './sms';

/** Somebody who has asked for a consultation without an account. */
export type Guest = {
  id: number;
  /** With hyphens: "010-0000-9001". */
  phone: string;
  password: string;
  name: string;
  createdMinutesAgo: number;
};

/** The guests as they are now. One who signs up leaves this list. */
export const guestsOf = createServiceState(() => structuredClone(data.guests) as Guest[]);

export const findGuestByPhone = (request: ServiceRequest, phone: unknown) =>
  guestsOf(request).find((guest) => toDigits(guest.phone) === phone);

export const getGuestToken = (guest: Guest) => `kavrin-guest-${guest.id}`;

/** The guest who sent the request, if its token is valid. */
export const findSignedInGuest = (request: ServiceRequest) =>
  guestsOf(request).find((guest) => request.headers.authorization === `Bearer ${getGuestToken(guest)}`);

/** Ids are never given twice, also not that of a guest who has signed up since. */
const lastGuestIdOf = createServiceState(() => ({ id: Math.max(...data.guests.map(({ id }) => id)) }));

/** The guest with this number, new or known. Who has proved the number may choose a new password. */
export function addOrUpdateGuest(
  request: ServiceRequest,
  phone: string,
  name: string,
  password: string,
): Guest {
  const known = findGuestByPhone(request, phone);
  if (known) return Object.assign(known, { name, password });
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
