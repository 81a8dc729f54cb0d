import { getJoinedStr } from '@/core/utils';

import { getChangedFuelTypeList, getIntakeSystemList } from './choices';
import { ELECTRIC_RANGES, NON_ELECTRIC_RANGES, type RangeField } from './fields';
import { getOptionParameter } from './options';
import type {
  Conditions,
  ConditionSearchQuery,
  ElectricConditions,
  ElectricConditionSearchQuery,
  NonElectricConditions,
  RangeEnds,
} from './types';

const toRangeEnds = <Name extends string>(ranges: readonly RangeField<Name>[], conditions: Conditions) =>
  Object.fromEntries(
    ranges.flatMap(({ target, name }) => [
      [`min${name}`, conditions[target]?.[0]],
      [`max${name}`, conditions[target]?.[1]],
    ]),
  ) as RangeEnds<Name>;

const toCommonQuery = (conditions: NonElectricConditions | ElectricConditions) => ({
  carType: getJoinedStr(conditions.carTypeList),
  capacity: getJoinedStr(conditions.capacityList),
  brandId: getJoinedStr(conditions.brandIdList),
  option: getOptionParameter(conditions.optionList),
  mode: 'all',
});

/** The filter in the server's words. */
export const toNonElectricQuery = (conditions: NonElectricConditions): ConditionSearchQuery => ({
  ...toRangeEnds(NON_ELECTRIC_RANGES, conditions),
  ...toCommonQuery(conditions),
  fuelType: getJoinedStr(getChangedFuelTypeList(conditions.fuelTypeList)),
  drivingSystem: getJoinedStr(conditions.drivingSystemList),
  engineType: getJoinedStr(conditions.engineTypeList),
  intakeSystem: getJoinedStr(getIntakeSystemList(conditions.intakeSystemList)),
  transmissionType: getJoinedStr(conditions.transmissionTypeList),
});

/** `city` is the full name. */
export const toElectricQuery = (
  conditions: ElectricConditions,
  city: string,
  division?: string,
): ElectricConditionSearchQuery => ({
  city,
  division,
  ...toRangeEnds(ELECTRIC_RANGES, conditions),
  ...toCommonQuery(conditions),
});
