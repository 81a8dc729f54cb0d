import { getContentOwner } from '@/core/session/watchMember';

import { sendChange } from './sending';

type Tap<Value, Result> = {
  request: () => Promise<Result>;
  /** Identifies the switch. It may be visible on several screens, such as the like of a post. */
  switchId: string;
  previousValue: Value;
  newValue: Value;
  /** Shows a value on the switch. It may be called again with the same value. */
  show: (value: Value) => unknown;
  /** How long to wait for further taps before the request is sent. In milliseconds. */
  delay?: number;
};

/** The result of a tap that was not sent, or whose answer no longer matters, because a later tap has replaced it. */
export const OVERTAKEN = 'overtaken';

type PendingSwitch = {
  /** The value that the server has last confirmed. */
  confirmed: unknown;
  /** Shows the value of the last tap. */
  showLastTap?: () => unknown;
  /** Resolves once the request has ended that is being sent, also if it fails. */
  delivery?: Promise<unknown>;
};

/** The switches that were tapped and whose last request has not ended yet. */
const pendingSwitches = new Map<string, PendingSwitch>();

/** The member is part of the key, so that nobody sees or sends the taps of another member. */
const getKey = (switchId: string) => `${getContentOwner()} ${switchId}`;

/**
 * Sends a tap on a switch that shows its new value at once, such as a like. The requests of a switch are sent one after
 * the other. If the user taps again before a request has ended, only the last tap counts, and the earlier ones resolve
 * with `OVERTAKEN`. In the end the switch shows the value that the server has confirmed.
 */
export async function sendSwitch<Value, Result>(tap: Tap<Value, Result>) {
  const key = getKey(tap.switchId);
  const pending = pendingSwitches.get(key) ?? { confirmed: tap.previousValue };
  pendingSwitches.set(key, pending);
  const showTap = () => tap.show(tap.newValue);
  pending.showLastTap = showTap;
  showTap();

  const isOvertaken = () => {
    const isSameMember = key === getKey(tap.switchId);
    return pending.showLastTap !== showTap || !isSameMember;
  };

  const furtherTaps = tap.delay && new Promise((resolve) => setTimeout(resolve, tap.delay));
  await Promise.all([pending.delivery, furtherTaps]);
  if (isOvertaken()) return OVERTAKEN;

  const sending = sendChange(tap.request);
  pending.delivery = sending.then(
    () => {
      pending.confirmed = tap.newValue;
    },
    () => undefined,
  );
  await pending.delivery;
  if (isOvertaken()) return OVERTAKEN;

  pendingSwitches.delete(key);
  tap.show(pending.confirmed as Value);
  return sending;
}

/**
 * Shows the last taps again. Call this after data were loaded: the server may have read them before it received the
 * taps.
 */
export function reapplyPendingTaps(): void {
  const keyStart = getKey('');
  for (const [key, { showLastTap }] of pendingSwitches) if (key.startsWith(keyStart)) showLastTap?.();
}
