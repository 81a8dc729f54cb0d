import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { useIsFirstCheckInRunning } from './firstCheckIn';
import { DEFAULT_REMOTE_VARIABLES, type CompleteVariables } from './remoteVariables';

/** Several variables under one name, as an object. */
type Group = Record<string, unknown>;

const isGroup = (value: unknown): value is Group => typeof value === 'object' && value !== null;

/**
 * Returns the server's value, or the default if the server has sent none. On/off switches are an exception: without a
 * value from the server they are off, even if their default is on. In a group, this applies to each of its variables.
 */
function addDefaults(serverValue: unknown, defaultValue: unknown): unknown {
  const isSwitch = typeof defaultValue === 'boolean';
  if (isSwitch) return Boolean(serverValue);
  if (!isGroup(defaultValue)) return isEmpty(serverValue) ? defaultValue : serverValue;

  const serverGroup = isGroup(serverValue) ? serverValue : {};
  const completeEntries = Object.entries(defaultValue).map(([key, value]) => [
    key,
    addDefaults(serverGroup[key], value),
  ]);
  return { ...serverGroup, ...Object.fromEntries(completeEntries) };
}

/**
 * Returns the remote variables, with defaults for those that the server has not sent. `isFinal` is false as long as the
 * variables may still change after the app's start, because the server's answer is missing. If such a change would move
 * the layout, show a placeholder until `isFinal` is true.
 */
export function useRemoteVariables() {
  const serverVariables = useAppSelector(({ orvik }) => orvik.variable);
  const isFirstCheckInRunning = useIsFirstCheckInRunning();
  // The defaults contain no `benefit`. If there is one, the server has sent these variables, maybe at an earlier start.
  const isFromServer = !!serverVariables.home?.benefit;
  return {
    variables: addDefaults(serverVariables, DEFAULT_REMOTE_VARIABLES) as CompleteVariables,
    isFinal: !isFirstCheckInRunning || isFromServer,
  };
}
