import { useEffect, useEffectEvent } from 'react';

import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';

/** Puts the name of the screen from which the user came before the name of an analytics event. */
export const addOriginToEventName = (from: string | undefined, eventName: string) =>
  from ? `${from}_${eventName}` : eventName;

/** Logs an analytics event when the calling screen opens. */
export function useLogScreenView(eventName: string, data: { action: string; from?: string }): void {
  const logView = useEffectEvent(() => logToAirbridgeAndBraze(eventName, data));
  useEffect(() => logView(), []);
}
