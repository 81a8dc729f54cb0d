import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Returns a function that logs a click. The event says from which screen the user has opened the sign-up. */
export function useLogClick() {
  const { from } = useRouteParams();
  return (eventName: string, action: string) => logAction(eventName, action, { from });
}

/** Logs an analytics event when the calling page or modal opens. */
export function useLogView(eventName: string, action: string): void {
  const { from } = useRouteParams();
  const logView = useEffectEvent(() => sendLogEvent({ braze: eventName }, { braze: { action, from } }));
  useEffect(() => logView(), []);
}
