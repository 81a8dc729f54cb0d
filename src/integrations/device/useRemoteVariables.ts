import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { useIsFirstCheckInRunning } from './firstCheckIn';
import { DEFAULT_REMOTE_VARIABLES, type CompleteVariables } from './remoteVariables';

type Group = Record<string, unknown>;

const isGroup = (value: unknown): value is Group => typeof value === 'object' && value !== null;

/**
 * Returns the server's value, or the default if the server has sent none. On/off switches are an exception: without a
 * value from the server they are off, even if their default is on.
 */
function addDefaults(serverValue: unknown, defaultValue: unknown): unknown {
  if (typeof defaultValue === 'boolean') return Boolean(serverValue);
  if (!isGroup(defaultValue)) return isEmpty(serverValue) ? defaultValue : serverValue;
  const serverGroup = isGroup(serverValue) ? serverValue : {};
  const completeEntries = Object.entries(defaultValue).map(([key, value]) => [
    key,
    addDefaults(serverGroup[key], value),
  ]);
  return { ...serverGroup, ...Object.fromEntries(completeEntries) };
}

/**
 * Returns the remote variables, with defaults for those that the server has not sent. `isFinal` is false while the
 * server may still change them after the app's start. Components show a placeholder then, if a change would move the
 * layout.
 */
export function useRemoteVariables() {
  const serverVariables = useAppSelector(({ orvik }) => orvik.variable);
  const isFirstCheckInRunning = useIsFirstCheckInRunning();
  // The defaults contain no benefits. If there are some, the server has sent these variables at an earlier start.
  const isFromServer = !!serverVariables.home?.benefit;
  return {
    variables: addDefaults(serverVariables, DEFAULT_REMOTE_VARIABLES) as CompleteVariables,
    isFinal: !isFirstCheckInRunning || isFromServer,
  };
}
