import { convertNumToKrw } from '@/core/format';

import type { ConditionReport } from '../blocks/filterRecords';
import { toElectricQuery, toNonElectricQuery } from '../queries';
import type { ElectricConditions, NonElectricConditions, Range, SliderParams } from '../types';

const isSet = (range: Range) => range.length > 1;

/** The budget: the chosen upper price, else the highest there is. */
function reportPrice([, chosen]: Range, bounds: SliderParams): string | false {
  const price = chosen || bounds.max_price;
  return typeof price === 'number' && `${convertNumToKrw(price)}만원`;
}

export function reportNonElectric(conditions: NonElectricConditions, bounds: SliderParams): ConditionReport {
  const query = toNonElectricQuery(conditions);
  return {
    price: reportPrice(conditions.priceValueList, bounds),
    carType: query.carType,
    fuelType: query.fuelType,
    capacity: query.capacity,
    brandId: query.brandId,
    fuelValue: isSet(conditions.fuelValueList),
    drivingSystem: query.drivingSystem,
    engineType: query.engineType,
    intakeSystem: query.intakeSystem,
    ccValue: isSet(conditions.ccValueList),
    torqueValue: isSet(conditions.torqueValueList),
    powerValue: isSet(conditions.powerValueList),
    transmissionType: query.transmissionType,
    zeroToHundredValue: isSet(conditions.zeroToHundredValueList),
    option: conditions.optionList.length > 0 && conditions.optionList,
  };
}

export function reportElectric(
  conditions: ElectricConditions,
  bounds: SliderParams,
  city = '',
): ConditionReport {
  const { carType, capacity, brandId } = toElectricQuery(conditions, city);
  return {
    city,
    carType,
    capacity,
    brandId,
    option: conditions.optionList.length > 0 && conditions.optionList,
    price: reportPrice(conditions.priceValueList, bounds),
    electricPower: isSet(conditions.electricPowerValueList),
    batteryCapacity: isSet(conditions.batteryCapacityValueList),
    distanceToEmpty: isSet(conditions.distanceToEmptyValueList),
    maximumSpeed: isSet(conditions.maximumSpeedValueList),
    motorTorque: isSet(conditions.motorTorqueValueList),
    motorPower: isSet(conditions.motorPowerValueList),
  };
}
