import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';

/** Returns the analytics events that a button logs when the user presses it. Pass them as its `events`. */
export const createCafeClickEvents = (name: string, action: string) => [
  airbridgeEvent(name, { action, screen: 'cafe' }),
];

export const logCafeAction = (name: string, action: string) => logAction(name, action, { screen: 'cafe' });

export const SCROLL_TO_TOP_EVENTS = createCafeClickEvents('cafe_top_click', '맨위로 버튼');
