/*
 * Keeps the recently viewed brands for two kinds of request: loading the list and reporting a
 * view. Both share one fetching flag and one error, and both end by storing either a complete list
 * or a failure. They differ in what a failure does to the list: a failed load removes it, and a
 * failed report keeps it. The saga reads the list from here to build the new one after a report.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

import type { BrandId, RecentBrand } from './types';

type State = {
  isRecentlyBrand: {
    isRecentlyBrandFetching: boolean;
    isRecentlyBrandError: RequestFailure | null;
    /** The brand that was viewed last comes first. Null before the first load, and undefined after a failed load. */
    recentlyBrandList: RecentBrand[] | null | undefined;
    recommendRecentlyBrandList: null;
  };
};

const initialState: State = {
  isRecentlyBrand: {
    isRecentlyBrandFetching: false,
    isRecentlyBrandError: null,
    recentlyBrandList: null,
    recommendRecentlyBrandList: null,
  },
};

/**
 * Leaves the list alone, so the old brands stay available while a request runs.
 */
function startRequest({ isRecentlyBrand }: State): void {
  isRecentlyBrand.isRecentlyBrandFetching = true;
  isRecentlyBrand.isRecentlyBrandError = null;
}

/**
 * Replaces the whole list, so the payload must already be ordered and shortened. The error needs
 * no change, because `startRequest` has removed it.
 */
function storeList({ isRecentlyBrand }: State, { payload }: PayloadAction<RecentBrand[]>): void {
  isRecentlyBrand.isRecentlyBrandFetching = false;
  isRecentlyBrand.recentlyBrandList = payload;
}

function storeFailure({ isRecentlyBrand }: State, { payload }: PayloadAction<RequestFailure>): void {
  isRecentlyBrand.isRecentlyBrandFetching = false;
  isRecentlyBrand.isRecentlyBrandError = payload;
}

/** The brands that the member has viewed last. */
export const recentlyViewBrandSlice = createSlice({
  name: 'RecentlyViewBrand',
  initialState,
  reducers: {
    handleRecentlyBrandViewLoadAction: startRequest,
    handleRecentlyBrandViewSuccessAction: storeList,
    // Undefined, and not null, tells a failed load from one that has not happened yet.
    handleRecentlyBrandViewFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      storeFailure(state, action);
      state.isRecentlyBrand.recentlyBrandList = undefined;
    },
    // The reducer ignores the brand ID. The parameter is there to give the action creator its
    // payload type, and the saga sends the ID to the server.
    requestSetRecentlyBrandViewAction: (state, _: PayloadAction<BrandId>) => startRequest(state),
    successSetRecentlyBrandViewAction: storeList,
    failureSetRecentlyBrandViewAction: storeFailure,
  },
});

export const {
  handleRecentlyBrandViewLoadAction,
  handleRecentlyBrandViewSuccessAction,
  handleRecentlyBrandViewFailureAction,
  requestSetRecentlyBrandViewAction,
  successSetRecentlyBrandViewAction,
  failureSetRecentlyBrandViewAction,
} = recentlyViewBrandSlice.actions;
