import { useEffect, useEffectEvent } from 'react';

import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';

/** Prefixes the name of an analytics event with the previous screen, such as "mypage_login_user_click". */
export const addOriginToEventName = (from: string | undefined, eventName: string) =>
  from ? `${from}_${eventName}` : eventName;

/** Logs an analytics event when the calling screen opens. */
export function useLogScreenView(eventName: string, data: { action: string; from?: string }): void {
  const logView = useEffectEvent(() => logToAirbridgeAndBraze(eventName, data));
  useEffect(() => logView(), []);
}
