import {
  CAPACITY_LIST,
  CAR_TYPE_LIST,
  DRIVING_SYSTEM_LIST,
  ELECTRIC_CAPACITY_LIST,
  ELECTRIC_CAR_TYPE_LIST,
  ENGINE_TYPE_LIST,
  FUEL_TYPE_LIST,
  getChangedFuelTypeList,
  getIntakeSystemList,
  INTAKE_SYSTEM_LIST,
  TRANSMISSION_TYPE_LIST,
} from './choices';

type Row = {
  /** The name of the condition's list in the state of its filter. */
  target: string;
  /** The name in queries and links. For a slider, "Price" stands for `minPrice` and `maxPrice`. */
  name: string;
  /** The name in requests. For a slider, "price" stands for `price_min` and `price_max`. */
  parameter: string;
  title: string;
  /** The title in analytics, if it differs from the title on the screen. */
  analyticsTitle?: string;
};

export type SliderRow = Row & {
  kind: 'slider';
  unit: string;
  /** The unit in the tags of the result screen, if it differs from the unit in the form. */
  tagUnit?: string;
  /**
   * The result screen shows a tag for each slider, in the order of the form. This moves the tag directly before the tag
   * of another slider, which has this `target`.
   */
  showTagBefore?: string;
  /** The name in the bounds that the server sends. "price" stands for `min_price` and `max_price`. */
  boundName: string;
  step: number;
};

export type ChoiceConditionRow = Row & {
  /** True if analytics get the chosen items, and not only the title of the condition. */
  isReportedInFull?: boolean;
  /** Converts the labels of the chosen items, if the server has other names for them. */
  toServerValues?: (chosen: readonly string[]) => string[];
};

export type ButtonRow = ChoiceConditionRow & {
  kind: 'buttons';
  unit?: string;
  list: readonly (string | number)[];
  /** The number of buttons in a row. */
  perRow?: number;
};

/** The brands and the options. Each has a component of its own in the form. */
export type BlockRow = ChoiceConditionRow & { kind: 'brands' | 'options' };

/**
 * The conditions of a filter, in groups. The form always shows the first group. The button "상세 검색" (detailed search)
 * adds the others.
 */
type ConditionTable = readonly (readonly (SliderRow | ButtonRow | BlockRow)[])[];

const PRICE = {
  kind: 'slider',
  target: 'priceValueList',
  name: 'Price',
  parameter: 'price',
  title: '가격대',
  unit: '만원',
  boundName: 'price',
  step: 5_000_000,
} as const;

const CAR_TYPE = {
  kind: 'buttons',
  target: 'carTypeList',
  name: 'carType',
  parameter: 'body_style',
  title: '차종',
  isReportedInFull: true,
} as const;

const CAPACITY = {
  kind: 'buttons',
  target: 'capacityList',
  name: 'capacity',
  parameter: 'capacity',
  title: '승차정원',
  unit: '명',
  isReportedInFull: true,
} as const;

const BRAND = {
  kind: 'brands',
  target: 'brandIdList',
  name: 'brandId',
  parameter: 'id_carbrand_list',
  title: '제조사',
} as const;

const OPTION = {
  kind: 'options',
  target: 'optionList',
  name: 'option',
  parameter: 'options',
  title: '옵션',
  isReportedInFull: true,
} as const;

/**
 * All conditions by which a user can search, one row for each. Electric cars have a filter of their own. The state, the
 * form, the requests, the tags, the links and the analytics are all built from these rows.
 */
export const CONDITION_TABLES = {
  nonElectricSearchData: [
    [
      PRICE,
      { ...CAR_TYPE, list: CAR_TYPE_LIST },
      {
        kind: 'buttons',
        target: 'fuelTypeList',
        name: 'fuelType',
        parameter: 'fuel_type',
        title: '연료',
        list: FUEL_TYPE_LIST,
        toServerValues: getChangedFuelTypeList,
        isReportedInFull: true,
      },
      { ...CAPACITY, list: CAPACITY_LIST },
    ],
    [BRAND],
    [
      {
        kind: 'slider',
        target: 'fuelValueList',
        name: 'Fuel',
        parameter: 'fuel_eff',
        title: '연비',
        unit: 'km/ℓ',
        tagUnit: 'km/l',
        boundName: 'fuel_efficiency',
        step: 1,
      },
      {
        kind: 'buttons',
        target: 'drivingSystemList',
        name: 'drivingSystem',
        parameter: 'driving_system',
        title: '구동방식',
        list: DRIVING_SYSTEM_LIST,
        isReportedInFull: true,
      },
      {
        kind: 'buttons',
        target: 'engineTypeList',
        name: 'engineType',
        parameter: 'engine_type',
        title: '엔진형식',
        list: ENGINE_TYPE_LIST,
      },
      {
        kind: 'buttons',
        target: 'intakeSystemList',
        name: 'intakeSystem',
        parameter: 'air_intake',
        title: '흡기계통',
        list: INTAKE_SYSTEM_LIST,
        toServerValues: getIntakeSystemList,
        perRow: 2,
      },
    ],
    [
      {
        kind: 'slider',
        target: 'ccValueList',
        name: 'Cc',
        parameter: 'cc',
        title: '배기량',
        unit: 'cc',
        boundName: 'engine_size',
        step: 500,
      },
      {
        kind: 'slider',
        target: 'torqueValueList',
        name: 'Torque',
        parameter: 'torque',
        title: '최대토크',
        unit: 'kg.m',
        boundName: 'max_torque',
        step: 10,
      },
      {
        kind: 'slider',
        target: 'powerValueList',
        name: 'Power',
        parameter: 'power',
        title: '최고출력',
        unit: 'ps',
        showTagBefore: 'torqueValueList',
        boundName: 'max_power',
        step: 100,
      },
      {
        kind: 'buttons',
        target: 'transmissionTypeList',
        name: 'transmissionType',
        parameter: 'mission',
        title: '변속기',
        list: TRANSMISSION_TYPE_LIST,
        perRow: 2,
      },
      {
        kind: 'slider',
        target: 'zeroToHundredValueList',
        name: 'ZeroToHundred',
        parameter: 'zero_to_hundred',
        title: '제로백',
        unit: '초',
        boundName: 'zeroback',
        step: 1,
      },
    ],
    [OPTION],
  ],

  electricSearchData: [
    [PRICE, { ...CAR_TYPE, list: ELECTRIC_CAR_TYPE_LIST }, { ...CAPACITY, list: ELECTRIC_CAPACITY_LIST }],
    [BRAND],
    [
      {
        kind: 'slider',
        target: 'electricPowerValueList',
        name: 'ElectricPower',
        parameter: 'fuel_eff',
        title: '전비',
        analyticsTitle: '전지',
        unit: 'km/kWh',
        boundName: 'fuel_efficiency',
        step: 1,
      },
      {
        kind: 'slider',
        target: 'batteryCapacityValueList',
        name: 'BatteryCapacity',
        parameter: 'battery_amount',
        title: '배터리 용량',
        analyticsTitle: '배터리용량',
        unit: 'kWh',
        boundName: 'battery_amount',
        step: 20,
      },
      {
        kind: 'slider',
        target: 'distanceToEmptyValueList',
        name: 'DistanceToEmpty',
        parameter: 'driving_distance',
        title: '주행가능거리',
        unit: 'km',
        boundName: 'compound_distance',
        step: 50,
      },
    ],
    [
      {
        kind: 'slider',
        target: 'maximumSpeedValueList',
        name: 'MaximumSpeed',
        parameter: 'speed',
        title: '최고속도',
        unit: 'km/h',
        boundName: 'maximum_speed',
        step: 50,
      },
      {
        kind: 'slider',
        target: 'motorTorqueValueList',
        name: 'MotorTorque',
        parameter: 'torque',
        title: '모터 최대토크',
        unit: 'kg.m',
        boundName: 'max_torque',
        step: 10,
      },
      {
        kind: 'slider',
        target: 'motorPowerValueList',
        name: 'MotorPower',
        parameter: 'motor',
        title: '모터 최고출력',
        unit: 'ps',
        boundName: 'max_power',
        step: 100,
      },
    ],
    [OPTION],
  ],
} as const satisfies Record<string, ConditionTable>;
