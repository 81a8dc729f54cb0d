import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';

/** What a button of the cafe screens carries as its `events`. */
export const cafeClick = (name: string, action: string) => [airbridgeEvent(name, { action, screen: 'cafe' })];

export const sendCafeClick = (name: string, action: string) => logAction(name, action, { screen: 'cafe' });

export const TO_TOP_CLICK = cafeClick('cafe_top_click', '맨위로 버튼');
