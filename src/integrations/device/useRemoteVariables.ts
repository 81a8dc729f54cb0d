import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { useIsFirstCheckIn } from './firstCheckIn';
import { DEFAULT_REMOTE_VARIABLES, type CompleteVariables } from './remoteVariables';

type Group = Record<string, unknown>;

const isGroup = (value: unknown): value is Group => typeof value === 'object' && value !== null;

/** In place of what the server has not set. A switch is off then, whatever holds before the first answer. */
function complete(given: unknown, standard: unknown): unknown {
  if (typeof standard === 'boolean') return Boolean(given);
  if (!isGroup(standard)) return isEmpty(given) ? standard : given;
  const group = isGroup(given) ? given : {};
  const known = Object.entries(standard).map(([key, value]) => [key, complete(group[key], value)]);
  return { ...group, ...Object.fromEntries(known) };
}

/**
 * The remote variables, with the compiled ones where the server has set nothing. They are final unless the device
 * service is about to say for the first time what is on: what that may rearrange shows only its shape.
 */
export function useRemoteVariables() {
  const given = useAppSelector(({ orvik }) => orvik.variable);
  const isFirstCheckIn = useIsFirstCheckIn();
  return {
    variables: complete(given, DEFAULT_REMOTE_VARIABLES) as CompleteVariables,
    // Only a server sends the benefits.
    isFinal: !isFirstCheckIn || !!given.home?.benefit,
  };
}
