import type { CarSelection } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import type { WalkStep } from './useCarPicker';

/** The car sheets report to Airbridge only. */
export const logSheetEvent = (name: string, data: Record<string, unknown>) =>
  sendLogEvent({ airbridge: name }, { airbridge: data });

const describe = (car: CarSelection | undefined, place: 1 | 2) => ({
  [`brand_${place}`]: car?.brand,
  [`model_${place}`]: car?.model,
  [`carGradeId_${place}`]: car?.gradeId,
});

/** The two cars of a comparison, as its events name them. */
export const getPairEventData = (first?: CarSelection, second?: CarSelection) => ({
  ...describe(first, 1),
  ...describe(second, 2),
});

/** The events of the sheets that pick one car. Their `type` is the topic of the post being written, unless one is given. */
export function useSheetEvents(ownType?: string) {
  const topic = useAppSelector(({ community }) => COMMUNITY_TOPIC_TYPE_NAME[community.selectedTopicType]);
  const type = ownType ?? topic;
  const common = { from: 'community', ...(type && { type }) };
  const reportStep = (action: WalkStep) => logSheetEvent('car_select_sheet_click', { ...common, action });

  /** The last tap, and then the car that came of it. */
  function reportChoice(name: string, { brand, model, brandId, modelId }: CarSelection, more: object): void {
    reportStep('등급 선택');
    logSheetEvent(name, { ...common, brand, model, brandId, modelId, ...more });
  }

  return { reportStep, reportChoice };
}
