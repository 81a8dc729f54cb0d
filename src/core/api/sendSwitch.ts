import { getContentOwner } from '@/core/session/watchMember';

import { sendChange } from './sending';

type Tap<Value, Result> = {
  request: () => Promise<Result>;
  /** The one switch, wherever it stands. */
  thing: string;
  before: Value;
  wanted: Value;
  /** Does nothing where the value stands already. */
  show: (value: Value) => unknown;
  /** Milliseconds in which more taps may follow. */
  wait?: number;
};

export const OVERTAKEN = 'overtaken';

type Moving = { confirmed: unknown; showLast?: () => unknown; delivery?: Promise<unknown> };

/** Each member has switches of his own. */
const placeOf = (thing: string) => `${getContentOwner()} ${thing}`;

/** The switches that have been tapped, until they rest: what to show, and what the server has last confirmed. */
const moving = new Map<string, Moving>();

/**
 * For a switch that shows every tap at once, such as a like. One request follows the other, and only the last tap
 * counts: an earlier one ends as `OVERTAKEN`. Then the switch shows what the server has last confirmed.
 */
export async function sendSwitch<Value, Result>(tap: Tap<Value, Result>) {
  const { thing, before, wanted, show, wait } = tap;
  const place = placeOf(thing);
  const state = moving.get(place) ?? { confirmed: before };
  moving.set(place, state);
  const showTap = () => show(wanted);
  state.showLast = showTap;
  showTap();

  /** Nor does a tap of somebody who has left count. */
  const isLast = () => state.showLast === showTap && place === placeOf(thing);

  await Promise.all([state.delivery, wait && new Promise((resolve) => setTimeout(resolve, wait))]);
  if (!isLast()) return OVERTAKEN;
  const delivery = sendChange(tap.request);
  state.delivery = delivery.then(
    () => (state.confirmed = wanted),
    () => undefined,
  );
  await state.delivery;
  if (!isLast()) return OVERTAKEN;
  moving.delete(place);
  show(state.confirmed as Value);
  return delivery;
}

/** For a list or record that was loaded meanwhile. The server may have read it before it got the taps. */
export function reapplyPendingTaps(): void {
  for (const [place, { showLast }] of moving) if (place.startsWith(placeOf(''))) showLast?.();
}
