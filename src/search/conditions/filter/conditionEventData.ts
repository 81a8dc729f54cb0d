import { convertNumToKrw } from '@/core/format';

import { REGION_TITLE } from '../../region/RegionDropdown';
import { getChoiceConditions, getConditions, getSliderConditions } from '../getConditions';
import { joinServerValues } from '../queries';
import type { ConditionEventData } from '../searchEvents';
import type { Choice, Condition, ConditionValues, ConditionValuesOf, SliderParams } from '../types';

/** Returns the upper price limit for analytics. Without a limit, this is the highest price of all cars. */
function toPriceEventData(
  action: string,
  chosenMaxPrice: Choice | undefined,
  { max_price }: SliderParams,
): ConditionEventData[] {
  const price = chosenMaxPrice || max_price;
  return typeof price === 'number' ? [{ action, label: `${convertNumToKrw(price)}만원` }] : [];
}

/** Creates the data that analytics get about a filter: the price, and all other conditions that the user has set. */
const toEventData = (
  conditions: Condition[],
  values: ConditionValues,
  bounds: SliderParams,
): ConditionEventData[] =>
  conditions.flatMap((condition): ConditionEventData[] => {
    const { target, title, analyticsTitle } = condition;
    const action = analyticsTitle ?? title;
    const list = values[target] ?? [];
    // For the price, the list is [lower limit, upper limit].
    if (target === 'priceValueList') return toPriceEventData(action, list[1], bounds);
    if (list.length === 0) return [];
    // For most conditions, analytics only get the title, and not the values that the user has chosen.
    if (condition.kind === 'slider' || !condition.isReportedInFull) return [{ action }];
    return [{ action, label: joinServerValues(condition, list) }];
  });

/** Returns the data that analytics get about the filter for non-electric cars when the user opens the results. */
export const getNonElectricEventData = (
  values: ConditionValuesOf<'nonElectricSearchData'>,
  bounds: SliderParams,
): ConditionEventData[] => toEventData(getConditions('nonElectricSearchData'), values, bounds);

/** Returns the data that analytics get about the filter for electric cars when the user opens the results. */
export function getElectricEventData(
  values: ConditionValuesOf<'electricSearchData'>,
  bounds: SliderParams,
  city = '',
): ConditionEventData[] {
  // For this filter, the sliders come last.
  const conditions = [
    ...getChoiceConditions('electricSearchData'),
    ...getSliderConditions('electricSearchData'),
  ];
  const conditionData = toEventData(conditions, values, bounds);
  return city ? [{ action: REGION_TITLE, label: city }, ...conditionData] : conditionData;
}
