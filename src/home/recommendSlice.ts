import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { PRICE_RANGES } from '@/cars/buyTypes';
import type { CarListItem } from '@/cars/list/types';
import type { RequestFailure } from '@/core/api/requestFailure';

import type { BodyType, BodyTypeKey } from './popular/bodyTypes';

type LoadedList<Key> = PayloadAction<{ key: Key; data: CarListItem[] }>;

type RecommendState = {
  priceRanges: Record<number, CarListItem[] | null>;
  isPriceRangeListFetching: boolean;
  isPriceRangeListError: RequestFailure | null;
  bodyTypes: { viewMore: Record<BodyTypeKey, CarListItem[] | null> };
  isBodyTypesViewMoreFetching: boolean;
  isBodyTypesViewMoreError: RequestFailure | null;
  /** The topic that the write button of a car's related posts starts with. */
  topicType?: number;
};

const initialState: RecommendState = {
  priceRanges: Object.fromEntries(Object.values(PRICE_RANGES).map((bucket) => [bucket, null])),
  isPriceRangeListFetching: false,
  isPriceRangeListError: null,
  bodyTypes: {
    viewMore: {
      sedan: null,
      suv: null,
      miniVan: null,
      coupe: null,
      convertible: null,
      wagon: null,
      hatchback: null,
    },
  },
  isBodyTypesViewMoreFetching: false,
  isBodyTypesViewMoreError: null,
};

/** The full lists of popular cars. The home's previews live in the query cache. */
export const recommendSlice = createSlice({
  name: 'Recommend',
  initialState,
  reducers: {
    handlePriceRangeListLoadAction: (state, _: PayloadAction<number>) => {
      state.isPriceRangeListFetching = true;
      state.isPriceRangeListError = null;
    },
    handlePriceRangeListSuccessAction: (state, { payload }: LoadedList<number>) => {
      state.priceRanges[payload.key] = payload.data;
      state.isPriceRangeListFetching = false;
    },
    handlePriceRangeListFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isPriceRangeListError = payload;
      state.isPriceRangeListFetching = false;
    },
    /** Empties one bucket, or all of them. */
    handlePriceRangeResetAction: (state, { payload: bucket }: PayloadAction<number | undefined>) => {
      if (bucket === undefined) state.priceRanges = initialState.priceRanges;
      else state.priceRanges[bucket] = null;
    },
    handleBodyTypesViewMoreListLoadAction: (state, _: PayloadAction<BodyType>) => {
      state.isBodyTypesViewMoreFetching = true;
      state.isBodyTypesViewMoreError = null;
    },
    handleBodyTypesViewMoreListSuccessAction: (state, { payload }: LoadedList<BodyTypeKey>) => {
      state.bodyTypes.viewMore[payload.key] = payload.data;
      state.isBodyTypesViewMoreFetching = false;
    },
    handleBodyTypesViewMoreListFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isBodyTypesViewMoreError = payload;
      state.isBodyTypesViewMoreFetching = false;
    },
    handleRelatedPostTopicTypeSet: (state, { payload }: PayloadAction<number>) => {
      state.topicType = payload;
    },
  },
});

export const {
  handlePriceRangeListLoadAction,
  handlePriceRangeListSuccessAction,
  handlePriceRangeListFailureAction,
  handlePriceRangeResetAction,
  handleBodyTypesViewMoreListLoadAction,
  handleBodyTypesViewMoreListSuccessAction,
  handleBodyTypesViewMoreListFailureAction,
  handleRelatedPostTopicTypeSet,
} = recommendSlice.actions;
