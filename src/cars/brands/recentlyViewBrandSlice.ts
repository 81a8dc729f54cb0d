import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

import type { BrandId, RecentBrand } from './types';

type State = {
  isRecentlyBrand: {
    /** The newest first. Null before the first load, absent after a failed one. */
    recentlyBrandList: RecentBrand[] | null | undefined;
  };
};

const initialState: State = { isRecentlyBrand: { recentlyBrandList: null } };

function succeed({ isRecentlyBrand }: State, { payload }: PayloadAction<RecentBrand[]>): void {
  isRecentlyBrand.recentlyBrandList = payload;
}

/** The list outlives a sign-out: its readers show it only to a member, and load it again for a new token. */
export const recentlyViewBrandSlice = createSlice({
  name: 'RecentlyViewBrand',
  initialState,
  reducers: {
    handleRecentlyBrandViewLoadAction: (state) => state,
    handleRecentlyBrandViewSuccessAction: succeed,
    handleRecentlyBrandViewFailureAction: (state, _: PayloadAction<RequestFailure>) => {
      state.isRecentlyBrand.recentlyBrandList = undefined;
    },
    requestSetRecentlyBrandViewAction: (state, _: PayloadAction<BrandId>) => state,
    successSetRecentlyBrandViewAction: succeed,
  },
});

export const {
  handleRecentlyBrandViewLoadAction,
  handleRecentlyBrandViewSuccessAction,
  handleRecentlyBrandViewFailureAction,
  requestSetRecentlyBrandViewAction,
  successSetRecentlyBrandViewAction,
} = recentlyViewBrandSlice.actions;
