/*
 * Keeps the loaded prices, notice and popular cars, together with the chosen conditions and the
 * state of each request. A load action only sets a flag and clears the old error; the saga takes
 * its payload, sends the request and answers with the success or failure action, which clears the
 * flag. The two price lists share one flag and one error, so only one of them may load at a time.
 * The notice and the two popular lists each have their own.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

import type {
  BrandCondition,
  BrandIdParam,
  BrandMonthlyNotice,
  BrandPriceQuery,
  ElectricPriceQuery,
  ElectricVehicleItemInterface,
  PopularRankCar,
  RegionQuery,
  VehicleItemInterface,
} from './types';

/** An empty object until the cars have loaded. */
type PopularCars = PopularRankCar[] | Record<string, never>;
type Failure = PayloadAction<RequestFailure>;

/**
 * The cast keeps the wide type. `BrandSearchState` is derived from `initialState`, so a plain null
 * would give error fields that accept nothing but null.
 */
const noError = null as RequestFailure | null;

/**
 * The two price lists start differently. In `brandSearchEvData`, null means that there is no
 * loaded list, and an empty array is a reply without cars. `brandSearchData` is an empty array in
 * both cases, so only the loading flag and the error can tell them apart.
 */
const initialState = {
  /** True while a price list loads: that of a brand, or that of all electric cars. */
  isBrandSearchLoading: false,
  brandSearchData: [] as VehicleItemInterface[],
  brandCondition: [] as BrandCondition[],
  brandSearchEvData: null as ElectricVehicleItemInterface[] | null,
  brandSearchError: noError,
  isBrandMonthlyNotice: {
    isBrandMonthlyNoticeFetching: false,
    isBrandMonthlyNoticeError: noError,
    brandMonthlyNoticeData: {} as Partial<BrandMonthlyNotice>,
  },
  isPopularBrandList: {
    isPopularBrandListFetching: false,
    isPopularBrandListError: noError,
    popularBrandListData: {} as PopularCars,
  },
  isPopularEvBrandList: {
    isPopularEvBrandListFetching: false,
    isPopularEvBrandListError: noError,
    popularEvBrandListData: {} as PopularCars,
  },
};

type BrandSearchState = typeof initialState;

/**
 * The old list stays in the state while the new one loads. Success replaces it, and failure or a
 * reset removes it.
 */
function startPriceList(state: BrandSearchState): void {
  state.isBrandSearchLoading = true;
  state.brandSearchError = null;
}

/**
 * Leaves the removal of the list to the caller, because the empty value is `[]` for a brand but
 * null for electric cars.
 */
function failPriceList(state: BrandSearchState, { payload }: Failure): void {
  state.isBrandSearchLoading = false;
  state.brandSearchError = payload;
}

/**
 * The data of `BrandPriceMainScreen`. After a failed request, an old price list is removed, and all other old data
 * stay.
 */
export const brandSearchSlice = createSlice({
  name: 'BrandSearch',
  initialState,
  reducers: {
    // The reducer ignores the payload, but its type defines the argument of the action, which the
    // saga passes on to the request. `startPriceList` returns nothing, so Immer keeps the changed
    // draft as the new state.
    handleBrandSearchDataLoadAction: (state, _: PayloadAction<BrandPriceQuery>) => startPriceList(state),
    handleBrandSearchDataSuccessAction: (state, { payload }: PayloadAction<VehicleItemInterface[]>) => {
      state.isBrandSearchLoading = false;
      state.brandSearchData = payload;
    },
    handleBrandSearchDataFailureAction: (state, action: Failure) => {
      failPriceList(state, action);
      state.brandSearchData = [];
    },
    /**
     * Called when a page opens or closes, so that no page shows the data of another. A page for electric cars (`isEv`)
     * and a page for a brand can both be open, so each of them clears only its own data.
     */
    handleBrandSearchDataResetAction: (state, { payload: isEv }: PayloadAction<boolean | undefined>) => {
      // Flags, errors and `brandCondition` stay as they are in both branches. The conditions have
      // a reset action of their own.
      if (isEv) {
        state.brandSearchEvData = null;
        state.isPopularEvBrandList.popularEvBrandListData = {};
      } else {
        state.brandSearchData = [];
        state.isBrandMonthlyNotice.brandMonthlyNoticeData = {};
        state.isPopularBrandList.popularBrandListData = {};
      }
    },

    // The payload replaces the whole selection, so the caller must include the conditions that
    // stay selected.
    handleConditionValueChangeAction: (state, { payload }: PayloadAction<{ value: BrandCondition[] }>) => {
      state.brandCondition = payload.value;
    },
    handleConditionValueResetAction: (state) => {
      state.brandCondition = initialState.brandCondition;
    },

    // Also clears an error left by the brand list, as both lists share that field.
    handleBrandSearchEvDataLoadAction: (state, _: PayloadAction<ElectricPriceQuery>) => startPriceList(state),
    handleBrandSearchEvDataSuccessAction: (
      state,
      { payload }: PayloadAction<ElectricVehicleItemInterface[]>,
    ) => {
      state.isBrandSearchLoading = false;
      state.brandSearchEvData = payload;
    },
    handleBrandSearchEvDataFaulureAction: (state, action: Failure) => {
      failPriceList(state, action);
      state.brandSearchEvData = null;
    },

    // `notice` is a nested Immer draft, so writing to its properties changes the state. Assigning
    // a new object to the variable itself would not. The reducers for the popular lists work the
    // same way.
    handleBrandMonthlyNoticeLoadAction: (
      { isBrandMonthlyNotice: notice },
      _: PayloadAction<BrandIdParam>,
    ) => {
      notice.isBrandMonthlyNoticeFetching = true;
      notice.isBrandMonthlyNoticeError = null;
    },
    handleBrandMonthlyNoticeSuccessAction: (
      { isBrandMonthlyNotice: notice },
      { payload }: PayloadAction<BrandMonthlyNotice>,
    ) => {
      notice.isBrandMonthlyNoticeFetching = false;
      notice.brandMonthlyNoticeData = payload;
    },
    // `brandMonthlyNoticeData` is left alone, so a notice that loaded earlier remains after a
    // failed request.
    handleBrandMonthlyNoticeFailureAction: ({ isBrandMonthlyNotice: notice }, { payload }: Failure) => {
      notice.isBrandMonthlyNoticeFetching = false;
      notice.isBrandMonthlyNoticeError = payload;
    },

    handlePopularBrandListLoadAction: ({ isPopularBrandList: popular }, _: PayloadAction<BrandIdParam>) => {
      popular.isPopularBrandListFetching = true;
      popular.isPopularBrandListError = null;
    },
    // From here on the data is an array, even if it is empty. `PopularTop3List` relies on this to
    // tell a reply without cars from the initial empty object.
    handlePopularBrandListSuccessAction: (
      { isPopularBrandList: popular },
      { payload }: PayloadAction<PopularRankCar[]>,
    ) => {
      popular.isPopularBrandListFetching = false;
      popular.popularBrandListData = payload;
    },
    handlePopularBrandListFailureAction: ({ isPopularBrandList: popular }, { payload }: Failure) => {
      popular.isPopularBrandListFetching = false;
      popular.isPopularBrandListError = payload;
    },

    // The old cars stay in the store, but `PopularTop3List` hides them as long as this flag is
    // true.
    handlePopularEvBrandListLoadAction: (
      { isPopularEvBrandList: popular },
      _: PayloadAction<RegionQuery>,
    ) => {
      popular.isPopularEvBrandListFetching = true;
      popular.isPopularEvBrandListError = null;
    },
    handlePopularEvBrandListSuccessAction: (
      { isPopularEvBrandList: popular },
      { payload }: PayloadAction<PopularRankCar[]>,
    ) => {
      popular.isPopularEvBrandListFetching = false;
      popular.popularEvBrandListData = payload;
    },
    handlePopularEvBrandListFailureAction: ({ isPopularEvBrandList: popular }, { payload }: Failure) => {
      popular.isPopularEvBrandListFetching = false;
      popular.isPopularEvBrandListError = payload;
    },
  },
});

/**
 * The success and failure actions are not among these, as the saga takes them from the slice
 * itself.
 */
export const {
  handleBrandSearchDataLoadAction,
  handleBrandSearchDataResetAction,
  handleConditionValueResetAction,
  handleBrandSearchEvDataLoadAction,
  handleBrandMonthlyNoticeLoadAction,
  handlePopularBrandListLoadAction,
  handlePopularEvBrandListLoadAction,
} = brandSearchSlice.actions;
