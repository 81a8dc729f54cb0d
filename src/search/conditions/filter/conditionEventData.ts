import { convertNumToKrw } from '@/core/format';

import { REGION_TITLE } from '../../region/RegionDropdown';
import { getChoiceConditions, getConditions, getSliderConditions } from '../getConditions';
import { joinServerValues } from '../queries';
import type { ConditionEventData } from '../searchEvents';
import type { Condition, ConditionValues, ConditionValuesOf, SliderParams } from '../types';

/** The budget: the chosen upper price, else the highest there is. */
function toPriceEventData(
  action: string,
  chosen: unknown,
  { max_price }: SliderParams,
): ConditionEventData[] {
  const price = chosen || max_price;
  return typeof price === 'number' ? [{ action, label: `${convertNumToKrw(price)}만원` }] : [];
}

/** One record for each condition that is set. */
const toEventData = (rows: Condition[], conditions: ConditionValues, bounds: SliderParams) =>
  rows.flatMap((condition): ConditionEventData[] => {
    const { target, title, analyticsTitle: action = title } = condition;
    const list = conditions[target] ?? [];
    if (target === 'priceValueList') return toPriceEventData(action, list[1], bounds);
    if (list.length === 0) return [];
    if (condition.kind === 'slider' || !condition.logsChosenItems) return [{ action }];
    return [{ action, label: joinServerValues(condition, list) }];
  });

export const getNonElectricEventData = (
  conditions: ConditionValuesOf<'nonElectricSearchData'>,
  bounds: SliderParams,
): ConditionEventData[] => toEventData(getConditions('nonElectricSearchData'), conditions, bounds);

/** Tells the choices before the ranges. */
export function getElectricEventData(
  conditions: ConditionValuesOf<'electricSearchData'>,
  bounds: SliderParams,
  city = '',
): ConditionEventData[] {
  const rows = [...getChoiceConditions('electricSearchData'), ...getSliderConditions('electricSearchData')];
  return [...(city ? [{ action: REGION_TITLE, label: city }] : []), ...toEventData(rows, conditions, bounds)];
}
