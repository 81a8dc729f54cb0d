import { useEffect, useEffectEvent } from 'react';

import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';

/** Some events carry in their very name where the user came from. */
export const addOriginToEventName = (from: string | undefined, name: string) =>
  from ? `${from}_${name}` : name;

/** Reports a screen to Airbridge and to Braze, once when it opens. */
export function useLogScreenView(name: string, data: { action: string; from?: string }): void {
  const report = useEffectEvent(() => logToAirbridgeAndBraze(name, data));
  useEffect(() => report(), []);
}
