import type { BlockRow, ButtonRow, CONDITION_TABLES, SliderRow } from './conditionTables';

/** Empty while it is not set, else the lower and the upper end. */
export type Range = number[];

/** What a choice filter offers: a label, a number of seats or a brand's id. */
export type Choice = string | number;

export type FilterKey = keyof typeof CONDITION_TABLES;

type RowOf<Key extends FilterKey> = (typeof CONDITION_TABLES)[Key][number][number];
export type SliderOf<Key extends FilterKey> = Extract<RowOf<Key>, { kind: 'slider' }>;
export type ChoiceOf<Key extends FilterKey> = Exclude<RowOf<Key>, { kind: 'slider' }>;

type ListOf<Row> = Row extends { kind: 'slider' | 'brands' } | { list: readonly number[] }
  ? number[]
  : string[];

/** The lists of one filter. */
export type ConditionsOf<Key extends FilterKey> = { [Row in RowOf<Key> as Row['target']]: ListOf<Row> };
export type FilterOf<Key extends FilterKey> = { isConditionSelected: boolean } & ConditionsOf<Key>;
export type NonElectricFilter = FilterOf<'nonElectricSearchData'>;
export type ElectricFilter = FilterOf<'electricSearchData'>;

export type ListTarget = RowOf<FilterKey>['target'];
export type RangeTarget = SliderOf<FilterKey>['target'];
export type ChoiceTarget = ChoiceOf<FilterKey>['target'];

/** The lists of either filter. */
export type Conditions = Partial<Record<ListTarget, readonly Choice[]>>;

export type SliderCondition = SliderRow & { target: RangeTarget; figure: SliderFigure };
export type ButtonCondition = ButtonRow & { target: ChoiceTarget };
export type Condition = SliderCondition | ButtonCondition | (BlockRow & { target: ChoiceTarget });

/** The sections of a filter that have a title with a question mark. */
export type ExplainedTarget<Key extends FilterKey> = Extract<
  RowOf<Key>,
  { kind: 'slider' | 'buttons' }
>['target'];

export type Paging = {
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
  Record<`${'min' | 'max'}${SliderOf<Key>['name']}`, number> & Record<ChoiceOf<Key>['name'], string>
>;

export type ConditionSearchQuery = Paging & QueryOf<'nonElectricSearchData'>;
export type ElectricConditionSearchQuery = Paging &
  QueryOf<'electricSearchData'> & { city?: string; division?: string; fuelType?: string };

export type SliderFigure = SliderOf<FilterKey>['figure'];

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

export type SearchResultPage = {
  current_page: number;
  total_count: number;
  infos: SearchResultModel[];
  /** Which cars were asked for, noted by the app. */
  asked?: string;
};
