import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { useIsFirstCheckInRunning } from './firstCheckIn';
import { DEFAULT_REMOTE_VARIABLES, type CompleteVariables } from './remoteVariables';

/** Several variables under one name, as an object. */
type Group = Record<string, unknown>;

const isGroup = (value: unknown): value is Group => typeof value === 'object' && value !== null;

/** Returns the server's value of a variable, or the default if the server has sent none. */
function getValueOrDefault(serverValue: unknown, defaultValue: unknown): unknown {
  // Without a value from the server, an on/off switch is off, even if its default is on.
  const isSwitch = typeof defaultValue === 'boolean';
  if (isSwitch) return Boolean(serverValue);
  if (!isGroup(defaultValue)) return isEmpty(serverValue) ? defaultValue : serverValue;

  // The variable is a group. Do the same for each variable in it.
  const serverGroup = isGroup(serverValue) ? serverValue : {};
  const completeEntries = Object.entries(defaultValue).map(([key, value]) => [
    key,
    getValueOrDefault(serverGroup[key], value),
  ]);
  return { ...serverGroup, ...Object.fromEntries(completeEntries) };
}

/**
 * Returns the remote variables: switches, texts and pictures that the server can change. `isFinal` is false while
 * the app still waits for the server's values. If they could move the layout, show a placeholder until `isFinal` is
 * true.
 */
export function useRemoteVariables() {
  const serverVariables = useAppSelector(({ orvik }) => orvik.variable);
  const isFirstCheckInRunning = useIsFirstCheckInRunning();
  // Only variables from the server contain `home.benefit`. They can be stored ones, from an earlier start of the app.
  const isFromServer = !!serverVariables.home?.benefit;
  return {
    variables: getValueOrDefault(serverVariables, DEFAULT_REMOTE_VARIABLES) as CompleteVariables,
    isFinal: !isFirstCheckInRunning || isFromServer,
  };
}
