import { sendLogEvent } from '@/core/analytics/eventLog';

/** Reports a tap on the home or on one of its lists. `action` says in Korean what was tapped. */
export const logHomeTap = (name: string, action: string) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action } });
