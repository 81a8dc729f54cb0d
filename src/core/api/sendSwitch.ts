import { getDraftOwner } from '@/core/session/watchMember';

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
  /** The request that is in flight. Resolves when that request ends, also if it fails. */
  requestInFlight?: Promise<unknown>;
};

/** The switches whose last tap has not been answered by the server yet. */
const pendingSwitches = new Map<string, PendingSwitch>();

/** The member is part of the key, so that nobody sees or sends the taps of another member. */
const getKey = (switchId: string) => `${getDraftOwner()} ${switchId}`;

/**
 * Sends a tap on a switch that shows its new value at once, such as a like. The requests of a switch are sent one after
 * the other. If the user taps again before a request has ended, only the last tap counts, and the earlier ones resolve
 * with `OVERTAKEN`. In the end the switch shows the value that the server has confirmed.
 */
export async function showAndSendSwitchTap<Value, Result>(tap: Tap<Value, Result>) {
  const key = getKey(tap.switchId);
  const pendingSwitch = pendingSwitches.get(key) ?? { confirmed: tap.previousValue };
  pendingSwitches.set(key, pendingSwitch);
  const showTap = () => tap.show(tap.newValue);
  pendingSwitch.showLastTap = showTap;
  showTap();

  /** True if the user has tapped the switch again, or another member has signed in. */
  const isOvertaken = () => {
    const isSameMember = key === getKey(tap.switchId);
    return pendingSwitch.showLastTap !== showTap || !isSameMember;
  };

  // Wait until the request of the previous tap has ended, and give the user time to tap again.
  const delayForMoreTaps = tap.delay && new Promise((resolve) => setTimeout(resolve, tap.delay));
  await Promise.all([pendingSwitch.requestInFlight, delayForMoreTaps]);
  if (isOvertaken()) return OVERTAKEN;

  const sending = sendChange(tap.request);
  pendingSwitch.requestInFlight = sending.then(
    () => {
      pendingSwitch.confirmed = tap.newValue;
    },
    () => undefined,
  );
  await pendingSwitch.requestInFlight;
  if (isOvertaken()) return OVERTAKEN;

  pendingSwitches.delete(key);
  // If the request has failed, this shows the value from before the tap.
  tap.show(pendingSwitch.confirmed as Value);
  return sending;
}

/**
 * Shows the last tap of each switch again if the server has not confirmed it yet. Call this after posts, cars and the
 * like were loaded: they may still contain the values from before the taps.
 */
export function showPendingTapsAgain(): void {
  const keyStartOfMember = getKey('');
  for (const [key, { showLastTap }] of pendingSwitches) {
    if (key.startsWith(keyStartOfMember)) showLastTap?.();
  }
}
