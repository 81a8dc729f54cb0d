import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

import type { BrandId, RecentBrand } from './types';

type State = {
  isRecentlyBrand: {
    isRecentlyBrandFetching: boolean;
    isRecentlyBrandError: RequestFailure | null;
    /** The newest first. Null before the first load, absent after a failed one. */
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

function start({ isRecentlyBrand }: State): void {
  isRecentlyBrand.isRecentlyBrandFetching = true;
  isRecentlyBrand.isRecentlyBrandError = null;
}

function succeed({ isRecentlyBrand }: State, { payload }: PayloadAction<RecentBrand[]>): void {
  isRecentlyBrand.isRecentlyBrandFetching = false;
  isRecentlyBrand.recentlyBrandList = payload;
}

function fail({ isRecentlyBrand }: State, { payload }: PayloadAction<RequestFailure>): void {
  isRecentlyBrand.isRecentlyBrandFetching = false;
  isRecentlyBrand.isRecentlyBrandError = payload;
}

/** The list outlives a sign-out: its readers show it only to a member, and load it again for a new token. */
export const recentlyViewBrandSlice = createSlice({
  name: 'RecentlyViewBrand',
  initialState,
  reducers: {
    handleRecentlyBrandViewLoadAction: start,
    handleRecentlyBrandViewSuccessAction: succeed,
    handleRecentlyBrandViewFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      fail(state, action);
      state.isRecentlyBrand.recentlyBrandList = undefined;
    },
    requestSetRecentlyBrandViewAction: (state, _: PayloadAction<BrandId>) => start(state),
    successSetRecentlyBrandViewAction: succeed,
    failureSetRecentlyBrandViewAction: fail,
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
