/*
 * Turns a filter's conditions into records of a title and, for some, a label. The two exported
 * functions choose the rows and their order, `report` walks through them, and the price takes a
 * path of its own.
 */
import { convertNumToKrw } from '@/core/format';

import { REGION_TITLE } from '../../region/RegionDropdown';
import { choicesOf, conditionsOf, slidersOf } from '../conditionsOf';
import { joinChosen } from '../queries';
import type { FilterRecord } from '../searchEvents';
import type { Condition, Conditions, ConditionsOf, SliderParams } from '../types';

/** The budget: the chosen upper price, else the highest there is. */
function reportPrice(action: string, chosen: unknown, { max_price }: SliderParams): FilterRecord[] {
  // With [1000, 3000] chosen, 3000 is reported. An empty list or a 0 falls back to `max_price`,
  // and without a number there is no record.
  const price = chosen || max_price;
  return typeof price === 'number' ? [{ action, label: `${convertNumToKrw(price)}만원` }] : [];
}

/** One record for each condition that is set. */
const report = (rows: Condition[], conditions: Conditions, bounds: SliderParams) =>
  rows.flatMap((condition): FilterRecord[] => {
    const { target, title, reportTitle: action = title } = condition;
    const list = conditions[target] ?? [];
    // Stands before the check for an empty list, so the price is reported even when the user has
    // not set it.
    if (target === 'priceValueList') return reportPrice(action, list[1], bounds);
    if (list.length === 0) return [];
    if (condition.kind === 'slider' || !condition.isReportedInFull) return [{ action }];
    return [{ action, label: joinChosen(condition, list) }];
  });

export const reportNonElectric = (
  conditions: ConditionsOf<'nonElectricSearchData'>,
  bounds: SliderParams,
): FilterRecord[] => report(conditionsOf('nonElectricSearchData'), conditions, bounds);

/** Tells the choices before the ranges. */
export function reportElectric(
  conditions: ConditionsOf<'electricSearchData'>,
  bounds: SliderParams,
  city = '',
): FilterRecord[] {
  const rows = [...choicesOf('electricSearchData'), ...slidersOf('electricSearchData')];
  // The region comes first, and an empty city adds no record.
  return [...(city ? [{ action: REGION_TITLE, label: city }] : []), ...report(rows, conditions, bounds)];
}
