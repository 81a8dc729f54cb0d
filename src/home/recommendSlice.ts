import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { PRICE_RANGES } from '@/cars/buyTypes';
import type { CarListItem } from '@/cars/list/types';
import type { RequestFailure } from '@/core/api/requestFailure';

import type { BodyType, BodyTypeKey } from './popular/bodyTypes';

type LoadedList<Key> = PayloadAction<{ key: Key; data: CarListItem[] }>;

type RecommendState = {
  /** The cars by monthly payment in won. Null until they are loaded. */
  priceRanges: Record<number, CarListItem[] | null>;
  isPriceRangeListFetching: boolean;
  isPriceRangeListError: RequestFailure | null;
  bodyTypes: { viewMore: Record<BodyTypeKey, CarListItem[] | null> };
  isBodyTypesViewMoreFetching: boolean;
  isBodyTypesViewMoreError: RequestFailure | null;
  /**
   * The topic of the selected tab on the screen `RelatedPost`. If the user begins a post on that screen, the post gets
   * this topic.
   */
  topicType?: number;
};

const initialState: RecommendState = {
  priceRanges: Object.fromEntries(Object.values(PRICE_RANGES).map((priceRange) => [priceRange, null])),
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

/** The full lists of popular cars. The short lists on the home screen are in the cache of TanStack Query instead. */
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
    /** Removes the cars for one monthly payment, or for all payments if the action has no payload. */
    handlePriceRangeResetAction: (state, { payload: priceRange }: PayloadAction<number | undefined>) => {
      if (priceRange === undefined) state.priceRanges = initialState.priceRanges;
      else state.priceRanges[priceRange] = null;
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
