import type { BlockRow, ButtonRow, CONDITION_TABLES, SliderRow } from './conditionTables';

/** The lower and the upper end of a range. An empty list if the user has not limited the range. */
export type NumberRange = number[];

/** An item that the user can choose in a filter: a label, a number of seats, or a brand's id. */
export type Choice = string | number;

/** The key of a filter's state in the slice. There are two filters: one for electric cars, and one for all others. */
export type FilterKey = keyof typeof CONDITION_TABLES;

type RowOf<Key extends FilterKey> = (typeof CONDITION_TABLES)[Key][number][number];
export type SliderRowOf<Key extends FilterKey> = Extract<RowOf<Key>, { kind: 'slider' }>;
export type ChoiceRowOf<Key extends FilterKey> = Exclude<RowOf<Key>, { kind: 'slider' }>;

/** The type of the list in which the state stores a condition's value. */
type ListOf<Row> = Row extends { kind: 'slider' | 'brands' } | { list: readonly number[] }
  ? number[]
  : string[];

/** The value of each condition of one filter. A list is empty if the user has not set its condition. */
export type ConditionValuesOf<Key extends FilterKey> = { [Row in RowOf<Key> as Row['target']]: ListOf<Row> };
export type FilterOf<Key extends FilterKey> = { isConditionSelected: boolean } & ConditionValuesOf<Key>;
export type NonElectricFilter = FilterOf<'nonElectricSearchData'>;
export type ElectricFilter = FilterOf<'electricSearchData'>;

/** The name of a condition's list in the state of its filter. */
export type ListTarget = RowOf<FilterKey>['target'];
export type RangeTarget = SliderRowOf<FilterKey>['target'];
export type ChoiceTarget = ChoiceRowOf<FilterKey>['target'];

/** The values of the conditions, for code that handles both filters. */
export type ConditionValues = Partial<Record<ListTarget, readonly Choice[]>>;

/** The rows of `CONDITION_TABLES`, for code that handles both filters. */
export type SliderCondition = SliderRow & { target: RangeTarget; boundName: SliderBoundName };
export type ButtonCondition = ButtonRow & { target: ChoiceTarget };
export type Condition = SliderCondition | ButtonCondition | (BlockRow & { target: ChoiceTarget });

/** The conditions that can have a question mark beside their title. It opens an explanation. */
export type ExplainedTarget<Key extends FilterKey> = Extract<
  RowOf<Key>,
  { kind: 'slider' | 'buttons' }
>['target'];

/** What a search query contains besides the conditions of the filter. */
export type ListingQuery = {
  /** The numbers of the wanted sale states, joined with commas. */
  status?: string;
  /** A key of `SEARCH_ORDER_TYPE_NAME`. */
  order?: string;
  pageNum?: number;
  itemsPerPage?: number;
  mode?: string;
};

/** The conditions of a filter in a search query. Chosen items are joined with commas. */
type QueryOf<Key extends FilterKey> = Partial<
  Record<`${'min' | 'max'}${SliderRowOf<Key>['name']}`, number> & Record<ChoiceRowOf<Key>['name'], string>
>;

export type ConditionSearchQuery = ListingQuery & QueryOf<'nonElectricSearchData'>;
export type ElectricConditionSearchQuery = ListingQuery &
  QueryOf<'electricSearchData'> & { city?: string; division?: string; fuelType?: string };

export type SliderBoundName = SliderRowOf<FilterKey>['boundName'];

/** The lowest and the highest value of each slider. The server sends only the bounds of the requested filter. */
export type SliderParams = Partial<Record<`${'min' | 'max'}_${SliderBoundName}`, number>>;

export type SearchResultGrade = {
  id_cargrade: number;
  grade: string;
  /** In won. A grade that is not on sale yet may have no price: then this is a number below 10. */
  price: number;
  state: number;
  discount_rate: string;
  /** The price after the discount. -2, 0 or null if there is no discount. */
  discounted: number | null;
  /** The discount for buyers who pay through the brand's own finance company. */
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
  /** Identifies the query of this page: see `getSearchKey`. The app adds it to the response. */
  searchKey?: string;
};
