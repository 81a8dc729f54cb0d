import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';

/** Some events carry in their very name where the user came from. */
export const withOrigin = (from: string | undefined, name: string) => (from ? `${from}_${name}` : name);

/** Reports a screen to Airbridge and to Braze, once when it opens. */
export function useViewEvent(name: string, data: { action: string; from?: string }): void {
  const report = useEffectEvent(() =>
    sendLogEvent({ airbridge: name, braze: name }, { airbridge: data, braze: data }),
  );
  useEffect(() => report(), []);
}
