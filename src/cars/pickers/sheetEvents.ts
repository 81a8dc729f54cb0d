import type { CarSelection } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import type { TapAction } from './useCarPicker';

/** Sends an analytics event of a car picker. These events go to Airbridge only. */
export const logSheetEvent = (name: string, data: Record<string, unknown>) =>
  sendLogEvent({ airbridge: name }, { airbridge: data });

const getCarEventData = (car: CarSelection | undefined, position: 1 | 2) => ({
  [`brand_${position}`]: car?.brand,
  [`model_${position}`]: car?.model,
  [`carGradeId_${position}`]: car?.gradeId,
});

/** Returns the event data that describe the two cars of a comparison. */
export const getPairEventData = (first?: CarSelection, second?: CarSelection) => ({
  ...getCarEventData(first, 1),
  ...getCarEventData(second, 2),
});

/** Returns functions that send the analytics events of a sheet in which the user picks one car. */
export function useCarSheetLogger(customEventType?: string) {
  const topic = useAppSelector(({ community }) => COMMUNITY_TOPIC_TYPE_NAME[community.selectedTopicType]);
  // The events contain a type. By default, this is the topic of the post in the editor.
  const type = customEventType ?? topic;
  const commonData = { from: 'community', ...(type && { type }) };
  const logTap = (action: TapAction) => logSheetEvent('car_select_sheet_click', { ...commonData, action });

  /** Call this when the user has chosen a car. */
  function logChoice(eventName: string, car: CarSelection, moreData: object): void {
    const { brand, model, brandId, modelId } = car;
    logTap('등급 선택'); // The last tap was on a grade.
    logSheetEvent(eventName, { ...commonData, brand, model, brandId, modelId, ...moreData });
  }

  return { logTap, logChoice };
}
