/*
 * Ties the lists of a filter's conditions to the names that queries and links use for them.
 * `LIST_TARGET` holds the store keys of the lists, and the other tables build on it: the two range
 * tables add a name and a unit to each range, one table per filter, while `CHOICES` serves both
 * filters. A range name starts with a capital because it follows a prefix, so `Price` becomes
 * `minPrice` and `maxPrice`. The `satisfies` clauses check the targets against the types at
 * compile time and still keep the literal values.
 */
import type { ChoiceTarget, ElectricRangeName, ListTarget, NonElectricRangeName, RangeTarget } from './types';

/** The names by which screens address a filter's lists. */
export const LIST_TARGET = {
  PRICE_VALUE_LIST: 'priceValueList',
  CAR_TYPE_LIST: 'carTypeList',
  FUEL_TYPE_LIST: 'fuelTypeList',
  CAPACITY_LIST: 'capacityList',
  FUEL_VALUE_LIST: 'fuelValueList',
  DRIVING_SYSTEM_LIST: 'drivingSystemList',
  ENGINE_TYPE_LIST: 'engineTypeList',
  INTAKE_SYSTEM_LIST: 'intakeSystemList',
  CC_VALUE_LIST: 'ccValueList',
  TORQUE_VALUE_LIST: 'torqueValueList',
  POWER_VALUE_LIST: 'powerValueList',
  TRANSMISSION_TYPE_LIST: 'transmissionTypeList',
  ZERO_TO_HUNDRED_VALUE_LIST: 'zeroToHundredValueList',
  ELECTRIC_POWER_VALUE_LIST: 'electricPowerValueList',
  BATTERY_CAPACITY_VALUE_LIST: 'batteryCapacityValueList',
  DISTANCE_TO_EMPTY_VALUE_LIST: 'distanceToEmptyValueList',
  MAXIMUM_SPEED_VALUE_LIST: 'maximumSpeedValueList',
  MOTOR_TORQUE_VALUE_LIST: 'motorTorqueValueList',
  MOTOR_POWER_VALUE_LIST: 'motorPowerValueList',
} as const satisfies Record<string, ListTarget>;

/** `name` follows "min" and "max" in queries and links; `unit` stands in the range's tag. */
export type RangeField<Name extends string = string> = { target: RangeTarget; name: Name; unit: string };

// The ranges and the choices stand in the order of their tags.

export const NON_ELECTRIC_RANGES: readonly RangeField<NonElectricRangeName>[] = [
  { target: LIST_TARGET.PRICE_VALUE_LIST, name: 'Price', unit: '만원' },
  { target: LIST_TARGET.FUEL_VALUE_LIST, name: 'Fuel', unit: 'km/l' },
  { target: LIST_TARGET.CC_VALUE_LIST, name: 'Cc', unit: 'cc' },
  { target: LIST_TARGET.POWER_VALUE_LIST, name: 'Power', unit: 'ps' },
  { target: LIST_TARGET.TORQUE_VALUE_LIST, name: 'Torque', unit: 'kg.m' },
  { target: LIST_TARGET.ZERO_TO_HUNDRED_VALUE_LIST, name: 'ZeroToHundred', unit: '초' },
];

/**
 * Price is the one range that both filters share. Motor torque and motor power have the same units
 * as `Torque` and `Power` in the table above, kg.m and ps, but their own targets and names, so the
 * values of the two filters stay apart. The type rejects a name that is not an electric range, but
 * it does not notice a missing row, so a new range has to be added here by hand.
 */
export const ELECTRIC_RANGES: readonly RangeField<ElectricRangeName>[] = [
  { target: LIST_TARGET.PRICE_VALUE_LIST, name: 'Price', unit: '만원' },
  { target: LIST_TARGET.ELECTRIC_POWER_VALUE_LIST, name: 'ElectricPower', unit: 'km/kWh' },
  { target: LIST_TARGET.BATTERY_CAPACITY_VALUE_LIST, name: 'BatteryCapacity', unit: 'kWh' },
  { target: LIST_TARGET.DISTANCE_TO_EMPTY_VALUE_LIST, name: 'DistanceToEmpty', unit: 'km' },
  { target: LIST_TARGET.MAXIMUM_SPEED_VALUE_LIST, name: 'MaximumSpeed', unit: 'km/h' },
  { target: LIST_TARGET.MOTOR_TORQUE_VALUE_LIST, name: 'MotorTorque', unit: 'kg.m' },
  { target: LIST_TARGET.MOTOR_POWER_VALUE_LIST, name: 'MotorPower', unit: 'ps' },
];

/** The choices by their names in queries and links. The electric filter has four of them. */
export const CHOICES = [
  { target: LIST_TARGET.CAR_TYPE_LIST, name: 'carType' },
  { target: LIST_TARGET.FUEL_TYPE_LIST, name: 'fuelType' },
  { target: LIST_TARGET.CAPACITY_LIST, name: 'capacity' },
  { target: 'brandIdList', name: 'brandId' },
  { target: LIST_TARGET.DRIVING_SYSTEM_LIST, name: 'drivingSystem' },
  { target: LIST_TARGET.ENGINE_TYPE_LIST, name: 'engineType' },
  { target: LIST_TARGET.INTAKE_SYSTEM_LIST, name: 'intakeSystem' },
  { target: LIST_TARGET.TRANSMISSION_TYPE_LIST, name: 'transmissionType' },
  { target: 'optionList', name: 'option' },
] as const satisfies readonly { target: ChoiceTarget; name: string }[];
