import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Reports a press, with the place from which the screen was opened. */
export function useLogClick() {
  const { from } = useRouteParams();
  return (name: string, action: string) => logAction(name, action, { from });
}

/** Reports once that a page or a modal has opened. */
export function useLogView(name: string, action: string): void {
  const { from } = useRouteParams();
  const report = useEffectEvent(() => sendLogEvent({ braze: name }, { braze: { action, from } }));
  useEffect(() => report(), []);
}
