import { sendLogEvent } from '@/core/analytics/eventLog';

/** What both lists of the screen tell their rows. */
export const INTEREST_ORIGIN = {
  from: 'interest_car',
  eventCategory: 'home_liked_car_detail_click',
} as const;

export const reportInterestClick = (action: string) =>
  sendLogEvent({ airbridge: INTEREST_ORIGIN.eventCategory }, { airbridge: { action } });
