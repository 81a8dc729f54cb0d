import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { loadFamily, type LoadError } from '@/core/state/loadFamily';

import { conditionsOf } from './conditionsOf';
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

const emptyFilter = <Key extends FilterKey>(key: Key) =>
  ({
    isConditionSelected: false,
    ...Object.fromEntries(conditionsOf(key).map(({ target }) => [target, []])),
  }) as unknown as FilterOf<Key>;

const initialState = {
  nonElectricSearchData: emptyFilter('nonElectricSearchData'),
  electricSearchData: emptyFilter('electricSearchData'),
  // A filter's count and its result screen share one page: whichever asked last.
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

type State = typeof initialState;

export type MarksKey = 'nonElectricPriceOptionsMarks' | 'electricPriceOptionsMarks';

/** The two filters of the search by conditions, with the bounds of their sliders and their results. */
export const conditionSearchSlice = createSlice({
  name: 'ConditionSearch',
  initialState,
  reducers: {
    handleSearchValueChangeAction(
      state,
      { payload }: PayloadAction<{ key: FilterKey; target: ListTarget; value: readonly Choice[] }>,
    ) {
      Object.assign(state[payload.key], { [payload.target]: payload.value });
    },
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
    handleNonElectricSearchDataResetAction(state) {
      state.nonElectricSearchData = emptyFilter('nonElectricSearchData');
    },
    handleElectricSearchDataResetAction(state) {
      state.electricSearchData = emptyFilter('electricSearchData');
    },
    ...loadFamily<State, ConditionSearchQuery>(initialState)('NonElectricSearchResultData', [
      'isNonElectricSearchResultDataFetching',
      'nonElectricSearchResultData',
      'nonElectricSearchResultErrorData',
    ]),
    ...loadFamily<State, ElectricConditionSearchQuery>(initialState)('ElectricSearchResultData', [
      'isElectricSearchResultDataFetching',
      'electricSearchResultData',
      'electricSearchResultErrorData',
    ]),
    ...loadFamily(initialState)('NonElectricSliderData', [
      'isNonElectricSliderDataFetching',
      'nonElectricSliderData',
      'nonElectricSliderErrorData',
    ]),
    ...loadFamily(initialState)('ElectricSliderData', [
      'isElectricSliderDataFetching',
      'electricSliderData',
      'electricSliderErrorData',
    ]),
  },
});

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
