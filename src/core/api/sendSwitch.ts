import { getDraftOwner } from '@/core/session/watchMember';

import { sendChange } from './sending';

type SwitchChange<Value, Result> = {
  request: () => Promise<Result>;
  /** Identifies the switch, such as the like of one post. Several screens may show the same switch. */
  switchId: string;
  previousValue: Value;
  newValue: Value;
  /** Shows a value on the switch. It may be called again with the same value. */
  show: (value: Value) => unknown;
  /** How long to wait for further taps before the request is sent. In milliseconds. */
  delay?: number;
};

/** The result of a change that no longer matters, because the user has tapped the switch again. */
export const OVERTAKEN = 'overtaken';

type PendingSwitch = {
  /** The value that the server has last confirmed. */
  confirmedValue: unknown;
  showLastChange?: () => unknown;
  /** The request that is in flight. Resolves when that request ends, also if it fails. */
  requestInFlight?: Promise<unknown>;
};

/** The switches whose last change the server has not answered yet. */
const pendingSwitches = new Map<string, PendingSwitch>();

/** The member is part of the key, so that nobody sees or sends the changes of another member. */
const getKey = (switchId: string) => `${getDraftOwner()} ${switchId}`;

/**
 * Shows the new value of a switch at once, such as the like of a post, and then sends it to the server. If the user
 * taps several times in a row, only the last tap counts. The calls for the earlier taps return `OVERTAKEN`.
 */
export async function showAndSendSwitchChange<Value, Result>(change: SwitchChange<Value, Result>) {
  const key = getKey(change.switchId);
  const pendingSwitch = pendingSwitches.get(key) ?? { confirmedValue: change.previousValue };
  pendingSwitches.set(key, pendingSwitch);
  const showNewValue = () => change.show(change.newValue);
  pendingSwitch.showLastChange = showNewValue;
  showNewValue();

  /** True if the user has tapped the switch again, which replaces `showLastChange`, or if the member has changed. */
  const isOvertaken = () => {
    const hasChangedAgain = pendingSwitch.showLastChange !== showNewValue;
    const isSameMember = key === getKey(change.switchId);
    return hasChangedAgain || !isSameMember;
  };

  // Wait until the request of the previous tap has ended, and give the user time to tap again.
  const delayForMoreTaps = change.delay && new Promise((resolve) => setTimeout(resolve, change.delay));
  await Promise.all([pendingSwitch.requestInFlight, delayForMoreTaps]);
  if (isOvertaken()) return OVERTAKEN;

  const sending = sendChange(change.request);
  // The next tap waits for this promise, which never rejects.
  pendingSwitch.requestInFlight = sending.then(
    () => {
      pendingSwitch.confirmedValue = change.newValue;
    },
    () => undefined,
  );
  await pendingSwitch.requestInFlight;
  if (isOvertaken()) return OVERTAKEN;

  pendingSwitches.delete(key);
  // `confirmedValue` is the new value now. If the request has failed, it is the value that the server still has.
  change.show(pendingSwitch.confirmedValue as Value);
  return sending;
}

/**
 * Shows again what the user has switched, but the server has not confirmed yet. Call this after posts or cars were
 * loaded, because the loaded data may still contain the old values.
 */
export function restoreUnconfirmedSwitches(): void {
  const keyStartOfMember = getKey('');
  for (const [key, { showLastChange }] of pendingSwitches) {
    if (key.startsWith(keyStartOfMember)) showLastChange?.();
  }
}
