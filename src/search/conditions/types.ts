/** Empty while it is not set, else the lower and the upper end. */
export type Range = number[];

/** What a choice filter offers: a label, a number of seats or a brand's id. */
export type Choice = string | number;

type CommonConditions = {
  priceValueList: Range;
  carTypeList: string[];
  capacityList: number[];
  brandIdList: number[];
  optionList: string[];
};

export type NonElectricConditions = CommonConditions & {
  fuelValueList: Range;
  ccValueList: Range;
  powerValueList: Range;
  torqueValueList: Range;
  zeroToHundredValueList: Range;
  fuelTypeList: string[];
  drivingSystemList: string[];
  engineTypeList: string[];
  intakeSystemList: string[];
  transmissionTypeList: string[];
};

export type ElectricConditions = CommonConditions & {
  electricPowerValueList: Range;
  batteryCapacityValueList: Range;
  distanceToEmptyValueList: Range;
  maximumSpeedValueList: Range;
  motorTorqueValueList: Range;
  motorPowerValueList: Range;
};

export type NonElectricFilter = { isConditionSelected: boolean } & NonElectricConditions;
export type ElectricFilter = { isConditionSelected: boolean } & ElectricConditions;

/** The lists of either filter. */
export type Conditions = Partial<NonElectricConditions & ElectricConditions>;

export type FilterKey = 'nonElectricSearchData' | 'electricSearchData';
export type ListTarget = keyof Conditions;
export type RangeTarget = Extract<ListTarget, `${string}ValueList`>;
export type ChoiceTarget = Exclude<ListTarget, RangeTarget>;

export type NonElectricRangeName = 'Price' | 'Fuel' | 'Cc' | 'Power' | 'Torque' | 'ZeroToHundred';
export type ElectricRangeName =
  | 'Price'
  | 'ElectricPower'
  | 'BatteryCapacity'
  | 'DistanceToEmpty'
  | 'MaximumSpeed'
  | 'MotorTorque'
  | 'MotorPower';

export type RangeEnds<Name extends string> = Partial<Record<`${'min' | 'max'}${Name}`, number>>;

export type Paging = {
  /** Sale states, joined with commas. */
  status?: string;
  /** A key of `SEARCH_ORDER_TYPE_NAME`. */
  order?: string;
  pageNum?: number;
  itemsPerPage?: number;
  mode?: string;
};

/** Each a list joined with commas. */
type Joined<Name extends string> = Partial<
  Record<'carType' | 'fuelType' | 'capacity' | 'brandId' | 'option' | Name, string>
>;

export type ConditionSearchQuery = Paging &
  RangeEnds<NonElectricRangeName> &
  Joined<'drivingSystem' | 'engineType' | 'intakeSystem' | 'transmissionType'>;

export type ElectricConditionSearchQuery = Paging &
  RangeEnds<ElectricRangeName> &
  Joined<never> & { city?: string; division?: string };

export type SliderFigure =
  | 'price'
  | 'fuel_efficiency'
  | 'engine_size'
  | 'max_torque'
  | 'max_power'
  | 'zeroback'
  | 'battery_amount'
  | 'compound_distance'
  | 'maximum_speed';

/** The bounds of the sliders. Each kind of search is told those of its own figures. */
export type SliderParams = Partial<Record<`${'min' | 'max'}_${SliderFigure}`, number>>;

export type SearchResultGrade = {
  id_cargrade: number;
  grade: string;
  /** Of one digit while the price of a coming grade is not fixed. */
  price: number;
  state: number;
  discount_rate: string;
  /** The price after the discount; -2, 0 or null without one. */
  discounted: number | null;
  /** The same pair for a buyer who takes the brand's own finance. */
  discount_jasa_rate: string;
  discounted_jasa: number | null;
};

export type SearchResultModel = {
  brand: string;
  model: string;
  year: number;
  image_url: string;
  grades: SearchResultGrade[];
};

export type SearchResultPage = { current_page: number; total_count: number; infos: SearchResultModel[] };
