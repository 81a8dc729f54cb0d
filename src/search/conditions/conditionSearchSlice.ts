/*
 * Keeps what the user has chosen in the two filters, next to the slider bounds, price stops and
 * search results. Simple reducers store the choices, while `createLoadReducers` builds the
 * reducers for the four kinds of loaded data, each with a flag, a data field and an error field. A
 * load action also reaches `conditionSearchSaga`, which starts the request. A search takes its
 * query from the action's payload, so changing a filter here doesn't send a request by itself.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { createLoadReducers, type LoadError } from '@/core/state/loadReducers';

import type {
  Choice,
  ConditionSearchQuery,
  ElectricConditionSearchQuery,
  FilterKey,
  FilterOf,
  ListTarget,
  SearchResultPage,
  SliderParams,
} from './types';

/**
 * One empty list for each condition. The conditions are also in `CONDITION_TABLES`, but the app loads that file only
 * with the screens of the search. This slice is needed earlier.
 */
const EMPTY_FILTERS: { [Key in FilterKey]: FilterOf<Key> } = {
  nonElectricSearchData: {
    isConditionSelected: false,
    priceValueList: [],
    carTypeList: [],
    fuelTypeList: [],
    capacityList: [],
    brandIdList: [],
    fuelValueList: [],
    drivingSystemList: [],
    engineTypeList: [],
    intakeSystemList: [],
    ccValueList: [],
    torqueValueList: [],
    powerValueList: [],
    transmissionTypeList: [],
    zeroToHundredValueList: [],
    optionList: [],
  },
  electricSearchData: {
    isConditionSelected: false,
    priceValueList: [],
    carTypeList: [],
    capacityList: [],
    brandIdList: [],
    electricPowerValueList: [],
    batteryCapacityValueList: [],
    distanceToEmptyValueList: [],
    maximumSpeedValueList: [],
    motorTorqueValueList: [],
    motorPowerValueList: [],
    optionList: [],
  },
};

/**
 * The casts give a type to values that are still empty. Until data is loaded, the results and
 * slider bounds are `{}`, so their fields are undefined.
 */
const initialState = {
  ...EMPTY_FILTERS,
  // The form of a filter shows how many cars match, and the result screen lists them. Both store their results in the
  // same field, such as `electricSearchResultData`.
  isNonElectricSearchResultDataFetching: false,
  nonElectricSearchResultData: {} as Partial<SearchResultPage>,
  nonElectricSearchResultErrorData: {} as LoadError,
  isElectricSearchResultDataFetching: false,
  electricSearchResultData: {} as Partial<SearchResultPage>,
  electricSearchResultErrorData: {} as LoadError,
  isNonElectricSliderDataFetching: false,
  nonElectricSliderData: {} as SliderParams,
  nonElectricSliderErrorData: {} as LoadError,
  isElectricSliderDataFetching: false,
  electricSliderData: {} as SliderParams,
  electricSliderErrorData: {} as LoadError,
  electricPriceOptionsMarks: [] as number[],
  nonElectricPriceOptionsMarks: [] as number[],
};

/**
 * Two calls of `createLoadReducers` below name this type because they also have to name the type
 * of their query, and TypeScript can't infer just some of the type arguments.
 */
type State = typeof initialState;

export type MarksKey = 'nonElectricPriceOptionsMarks' | 'electricPriceOptionsMarks';

/** The state of the search by conditions: the two filters, the bounds of their sliders, and their results. */
export const conditionSearchSlice = createSlice({
  name: 'ConditionSearch',
  initialState,
  reducers: {
    // `target` must be a list of the filter `key`. `ccValueList`, for example, exists only in
    // `nonElectricSearchData`, and `Object.assign` would add it to the other filter as a new
    // field.
    handleSearchValueChangeAction(
      state,
      { payload }: PayloadAction<{ key: FilterKey; target: ListTarget; value: readonly Choice[] }>,
    ) {
      // The new list replaces the old one as a whole, so the caller sends all chosen items, and an
      // empty list clears the condition.
      Object.assign(state[payload.key], { [payload.target]: payload.value });
    },
    // The flag isn't derived from the lists. Changing a list leaves it as it is, so it has to be
    // set separately.
    handleIsConditionSelectedSetAction(
      state,
      { payload }: PayloadAction<{ target: FilterKey; value: boolean }>,
    ) {
      state[payload.target].isConditionSelected = payload.value;
    },
    handleGetPriceOptionsArrayAction(
      state,
      { payload }: PayloadAction<{ target: MarksKey; value: number[] }>,
    ) {
      state[payload.target] = payload.value;
    },
    // This also sets `isConditionSelected` back to false, but keeps the results, the slider bounds
    // and the price stops.
    handleNonElectricSearchDataResetAction(state) {
      // The constant itself becomes part of the state. Later actions change an Immer draft and
      // leave it intact, but a change to the filter after this assignment in the same reducer
      // would write to the constant.
      state.nonElectricSearchData = EMPTY_FILTERS.nonElectricSearchData;
    },
    handleElectricSearchDataResetAction(state) {
      state.electricSearchData = EMPTY_FILTERS.electricSearchData;
    },
    ...createLoadReducers<State, ConditionSearchQuery>(initialState)('NonElectricSearchResultData', [
      'isNonElectricSearchResultDataFetching',
      'nonElectricSearchResultData',
      'nonElectricSearchResultErrorData',
    ]),
    ...createLoadReducers<State, ElectricConditionSearchQuery>(initialState)('ElectricSearchResultData', [
      'isElectricSearchResultDataFetching',
      'electricSearchResultData',
      'electricSearchResultErrorData',
    ]),
    ...createLoadReducers(initialState)('NonElectricSliderData', [
      'isNonElectricSliderDataFetching',
      'nonElectricSliderData',
      'nonElectricSliderErrorData',
    ]),
    ...createLoadReducers(initialState)('ElectricSliderData', [
      'isElectricSliderDataFetching',
      'electricSliderData',
      'electricSliderErrorData',
    ]),
  },
});

/**
 * The names of the load actions come from the first argument of `createLoadReducers`:
 * `ElectricSliderData` gives `handleElectricSliderDataLoadAction`. Changing that text renames the
 * action.
 */
export const {
  handleSearchValueChangeAction,
  handleIsConditionSelectedSetAction,
  handleGetPriceOptionsArrayAction,
  handleNonElectricSearchDataResetAction,
  handleElectricSearchDataResetAction,
  handleNonElectricSearchResultDataLoadAction,
  handleElectricSearchResultDataLoadAction,
  handleNonElectricSliderDataLoadAction,
  handleElectricSliderDataLoadAction,
} = conditionSearchSlice.actions;
