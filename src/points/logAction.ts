import { sendLogEvent } from '@/core/analytics/eventLog';

/** Reports a tap to Airbridge. `action` says what was tapped. */
export const logAction = (name: string, action: string | number | undefined) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action } });

/** Reports the same event to Airbridge and to Braze. */
export const logToBoth = (name: string, data: Record<string, unknown>) =>
  sendLogEvent({ airbridge: name, braze: name }, { airbridge: data, braze: data });
