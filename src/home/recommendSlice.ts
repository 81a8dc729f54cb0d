import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { PRICE_RANGES } from '@/cars/buyTypes';
import type { CarListItem } from '@/cars/list/types';
import type { RequestFailure } from '@/core/api/requestFailure';

type RecommendState = {
  priceRanges: Record<number, CarListItem[] | null>;
  isPriceRangeListError: RequestFailure | null;
  /** The topic that the write button of a car's related posts starts with. */
  topicType?: number;
};

const initialState: RecommendState = {
  priceRanges: Object.fromEntries(Object.values(PRICE_RANGES).map((bucket) => [bucket, null])),
  isPriceRangeListError: null,
};

/** The popular cars by their monthly price. All others live in the query cache. */
export const recommendSlice = createSlice({
  name: 'Recommend',
  initialState,
  reducers: {
    handlePriceRangeListLoadAction: (state, _: PayloadAction<number>) => {
      state.isPriceRangeListError = null;
    },
    handlePriceRangeListSuccessAction: (
      state,
      { payload }: PayloadAction<{ key: number; data: CarListItem[] }>,
    ) => {
      state.priceRanges[payload.key] = payload.data;
    },
    handlePriceRangeListFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isPriceRangeListError = payload;
    },
    /** Empties one bucket, or all of them. */
    handlePriceRangeResetAction: (state, { payload: bucket }: PayloadAction<number | undefined>) => {
      if (bucket === undefined) state.priceRanges = initialState.priceRanges;
      else state.priceRanges[bucket] = null;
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
  handleRelatedPostTopicTypeSet,
} = recommendSlice.actions;
