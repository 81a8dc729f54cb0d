import { airbridgeEvent, sendLogEvent } from '@/core/analytics/eventLog';

/** What a button of the cafe screens carries as its `events`. */
export const cafeClick = (name: string, action: string) => [airbridgeEvent(name, { action, screen: 'cafe' })];

export const sendCafeClick = (name: string, action: string) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action, screen: 'cafe' } });

/** The forms and dialogs name no screen. */
export const sendAction = (name: string, action: string) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action } });

export const TO_TOP_CLICK = cafeClick('cafe_top_click', '맨위로 버튼');
