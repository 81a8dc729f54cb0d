/*
 * Two constant layouts describe as plain data which conditions the filter forms for non-electric
 * and electric cars offer, in what order and in which groups. Small builder functions turn a help
 * entry, a unit or a list of choices into a `Section`, and its `kind` tells the reader of a layout
 * which other fields exist. The layouts are built once when the module loads and hold no chosen
 * values; `target` only names the list to which a section belongs.
 */
import {
  CAPACITY_LIST,
  CAR_TYPE_LIST,
  DRIVING_SYSTEM_LIST,
  ELECTRIC_CAPACITY_LIST,
  ELECTRIC_CAR_TYPE_LIST,
  ENGINE_TYPE_LIST,
  FUEL_TYPE_LIST,
  INTAKE_SYSTEM_LIST,
  TRANSMISSION_TYPE_LIST,
} from '../choices';
import { ELECTRIC_HELP, NON_ELECTRIC_HELP, type FilterHelp } from '../help/helpTexts';
import type { Choice, ChoiceTarget, RangeTarget, SliderFigure } from '../types';

export type SliderSection = {
  kind: 'slider';
  target: RangeTarget;
  help: FilterHelp;
  unit: string;
  /** Which of the server's bounds are its own. */
  figure: SliderFigure;
  /**
   * Passed on unscaled by `unit`: the price sliders have a step of 5,000,000 beside the unit '만원'.
   */
  step: number;
};

export type ButtonSection = {
  kind: 'buttons';
  target: ChoiceTarget;
  title: string;
  unit?: string;
  help?: FilterHelp;
  list: readonly Choice[];
  perRow?: number;
};

/**
 * Check `kind` before reading other fields. The last two kinds carry no title, list or help, so
 * whatever draws them has to supply these.
 */
export type Section =
  | SliderSection
  | ButtonSection
  | { kind: 'brands'; target: 'brandIdList' }
  | { kind: 'options'; target: 'optionList' };

/** What a filter shows at first, and the groups that "상세 검색" adds. */
export type FilterLayout = { basic: readonly Section[]; detail: readonly (readonly Section[])[] };

// A section with a help sheet has the title of that sheet.

const slider = (
  help: FilterHelp,
  unit: string,
  target: RangeTarget,
  figure: SliderFigure,
  step: number,
): Section => ({ kind: 'slider', help, unit, target, figure, step });

const buttons = (
  help: FilterHelp,
  target: ChoiceTarget,
  list: readonly Choice[],
  perRow?: number,
): Section => ({ kind: 'buttons', title: help.title, help, target, list, perRow });

/**
 * The choices are bare numbers, so the unit travels beside them. There is no help entry here,
 * which is why the title is written out.
 */
const seats = (list: readonly number[]): Section => ({
  kind: 'buttons',
  title: '승차정원',
  unit: '명',
  target: 'capacityList',
  list,
});

/**
 * Both layouts hold this same object, and `OPTIONS` too, so neither may be changed in place.
 */
const BRANDS: Section = { kind: 'brands', target: 'brandIdList' };
const OPTIONS: Section = { kind: 'options', target: 'optionList' };

/**
 * Each inner array of `detail` is one group, so even a lone section such as `BRANDS` needs its own
 * array.
 */
export const NON_ELECTRIC_LAYOUT: FilterLayout = {
  basic: [
    slider(NON_ELECTRIC_HELP.price, '만원', 'priceValueList', 'price', 5_000_000),
    buttons(NON_ELECTRIC_HELP.carType, 'carTypeList', CAR_TYPE_LIST),
    buttons(NON_ELECTRIC_HELP.fuelType, 'fuelTypeList', FUEL_TYPE_LIST),
    seats(CAPACITY_LIST),
  ],
  detail: [
    [BRANDS],
    [
      slider(NON_ELECTRIC_HELP.fuel, 'km/ℓ', 'fuelValueList', 'fuel_efficiency', 1),
      buttons(NON_ELECTRIC_HELP.drivingSystem, 'drivingSystemList', DRIVING_SYSTEM_LIST),
      buttons(NON_ELECTRIC_HELP.engineType, 'engineTypeList', ENGINE_TYPE_LIST),
      buttons(NON_ELECTRIC_HELP.intakeSystem, 'intakeSystemList', INTAKE_SYSTEM_LIST, 2),
    ],
    [
      slider(NON_ELECTRIC_HELP.cc, 'cc', 'ccValueList', 'engine_size', 500),
      slider(NON_ELECTRIC_HELP.torque, 'kg.m', 'torqueValueList', 'max_torque', 10),
      slider(NON_ELECTRIC_HELP.power, 'ps', 'powerValueList', 'max_power', 100),
      buttons(NON_ELECTRIC_HELP.transmissionType, 'transmissionTypeList', TRANSMISSION_TYPE_LIST, 2),
      slider(NON_ELECTRIC_HELP.zeroToHundred, '초', 'zeroToHundredValueList', 'zeroback', 1),
    ],
    [OPTIONS],
  ],
};

/**
 * Some figures recur from the other layout under another target: 'max_power' belongs to
 * `powerValueList` there and to `motorPowerValueList` here.
 */
export const ELECTRIC_LAYOUT: FilterLayout = {
  basic: [
    slider(ELECTRIC_HELP.price, '만원', 'priceValueList', 'price', 5_000_000),
    buttons(ELECTRIC_HELP.carType, 'carTypeList', ELECTRIC_CAR_TYPE_LIST),
    seats(ELECTRIC_CAPACITY_LIST),
  ],
  detail: [
    [BRANDS],
    [
      slider(ELECTRIC_HELP.electricPower, 'km/kWh', 'electricPowerValueList', 'fuel_efficiency', 1),
      slider(ELECTRIC_HELP.batteryCapacity, 'kWh', 'batteryCapacityValueList', 'battery_amount', 20),
      slider(ELECTRIC_HELP.distanceToEmpty, 'km', 'distanceToEmptyValueList', 'compound_distance', 50),
    ],
    [
      slider(ELECTRIC_HELP.maximumSpeed, 'km/h', 'maximumSpeedValueList', 'maximum_speed', 50),
      slider(ELECTRIC_HELP.motorTorque, 'kg.m', 'motorTorqueValueList', 'max_torque', 10),
      slider(ELECTRIC_HELP.motorPower, 'ps', 'motorPowerValueList', 'max_power', 100),
    ],
    [OPTIONS],
  ],
};
