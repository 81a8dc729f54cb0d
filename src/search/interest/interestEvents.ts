import { logAction } from '@/core/analytics/logAction';

/** What both lists of the screen tell their rows. */
export const INTEREST_ORIGIN = {
  from: 'interest_car',
  eventCategory: 'home_liked_car_detail_click',
} as const;

export const CARS_NOT_LOADED = '관심 차량을 불러오지 못했습니다.';

export const reportInterestClick = (action: string) => logAction(INTEREST_ORIGIN.eventCategory, action);
