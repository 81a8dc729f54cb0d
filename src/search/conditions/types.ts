import type { BlockRow, ButtonRow, CONDITION_TABLES, SliderRow } from './conditionTables';

/** Empty while it is not set, else the lower and the upper end. */
export type NumberRange = number[];

/** What a choice filter offers: a label, a number of seats or a brand's id. */
export type Choice = string | number;

export type FilterKey = keyof typeof CONDITION_TABLES;

type RowOf<Key extends FilterKey> = (typeof CONDITION_TABLES)[Key][number][number];
export type SliderRowOf<Key extends FilterKey> = Extract<RowOf<Key>, { kind: 'slider' }>;
export type ChoiceRowOf<Key extends FilterKey> = Exclude<RowOf<Key>, { kind: 'slider' }>;

type ListOf<Row> = Row extends { kind: 'slider' | 'brands' } | { list: readonly number[] }
  ? number[]
  : string[];

/** The lists of one filter. */
export type ConditionValuesOf<Key extends FilterKey> = { [Row in RowOf<Key> as Row['target']]: ListOf<Row> };
export type FilterOf<Key extends FilterKey> = { isConditionSelected: boolean } & ConditionValuesOf<Key>;
export type NonElectricFilter = FilterOf<'nonElectricSearchData'>;
export type ElectricFilter = FilterOf<'electricSearchData'>;

export type ListTarget = RowOf<FilterKey>['target'];
export type RangeTarget = SliderRowOf<FilterKey>['target'];
export type ChoiceTarget = ChoiceRowOf<FilterKey>['target'];

/** The lists of either filter. */
export type ConditionValues = Partial<Record<ListTarget, readonly Choice[]>>;

export type SliderCondition = SliderRow & { target: RangeTarget; boundName: SliderBoundName };
export type ButtonCondition = ButtonRow & { target: ChoiceTarget };
export type Condition = SliderCondition | ButtonCondition | (BlockRow & { target: ChoiceTarget });

/** The sections of a filter that have a title with a question mark. */
export type ExplainedTarget<Key extends FilterKey> = Extract<
  RowOf<Key>,
  { kind: 'slider' | 'buttons' }
>['target'];

export type ListingQuery = {
  /** Sale states, joined with commas. */
  status?: string;
  /** A key of `SEARCH_ORDER_TYPE_NAME`. */
  order?: string;
  pageNum?: number;
  itemsPerPage?: number;
  mode?: string;
};

/** The ends of the ranges, and the choices, each a list joined with commas. */
type QueryOf<Key extends FilterKey> = Partial<
  Record<`${'min' | 'max'}${SliderRowOf<Key>['name']}`, number> & Record<ChoiceRowOf<Key>['name'], string>
>;

export type ConditionSearchQuery = ListingQuery & QueryOf<'nonElectricSearchData'>;
export type ElectricConditionSearchQuery = ListingQuery &
  QueryOf<'electricSearchData'> & { city?: string; division?: string; fuelType?: string };

export type SliderBoundName = SliderRowOf<FilterKey>['boundName'];

/** The bounds of the sliders. Each kind of search is told those of its own figures. */
export type SliderParams = Partial<Record<`${'min' | 'max'}_${SliderBoundName}`, number>>;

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

export type SearchResultPage = {
  current_page: number;
  total_count: number;
  infos: SearchResultModel[];
  /** Which cars were asked for, noted by the app. */
  searchKey?: string;
};
