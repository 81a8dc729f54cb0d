import data from './data/members.json';
import type { ServiceRequest } from './http';
import { remembered } from './memory';
import { digitsOf, withHyphens } from './sms';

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
export const guestsOf = remembered(() => structuredClone(data.guests) as Guest[]);

export const guestWithPhone = (request: ServiceRequest, phone: unknown) =>
  guestsOf(request).find((guest) => digitsOf(guest.phone) === phone);

export const guestTokenOf = (guest: Guest) => `kavrin-guest-${guest.id}`;

/** The guest who sent the request, if its token is valid. */
export const guestOf = (request: ServiceRequest) =>
  guestsOf(request).find((guest) => request.headers.authorization === `Bearer ${guestTokenOf(guest)}`);

/** Ids are never given twice, also not that of a guest who has signed up since. */
const lastIdOf = remembered(() => ({ id: Math.max(...data.guests.map(({ id }) => id)) }));

/** The guest with this number, new or known. Who has proved the number may choose a new password. */
export function enrolGuest(request: ServiceRequest, phone: string, name: string, password: string): Guest {
  const known = guestWithPhone(request, phone);
  if (known) return Object.assign(known, { name, password });
  const guest = {
    id: ++lastIdOf(request).id,
    phone: withHyphens(phone),
    name,
    password,
    createdMinutesAgo: 0,
  };
  guestsOf(request).push(guest);
  return guest;
}
