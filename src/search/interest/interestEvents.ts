import { logAction } from '@/core/analytics/logAction';

/** Props for the lists in both tabs. The lists pass them on to analytics and to the page of a car. */
export const INTEREST_LIST_PROPS = {
  from: 'interest_car',
  eventCategory: 'home_liked_car_detail_click',
} as const;

export const LOAD_FAILURE_TEXT = '관심 차량을 불러오지 못했습니다.';

export const reportInterestClick = (action: string) => logAction(INTEREST_LIST_PROPS.eventCategory, action);
