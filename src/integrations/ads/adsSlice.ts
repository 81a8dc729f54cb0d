import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { AdItem, AdMeasure, AdsMeasureRequest, PlacementKey } from './types';

type AdsPlacementState = { adsData: AdItem[] | null; adsMeasureData: AdMeasure[] | null };

const empty: AdsPlacementState = { adsData: null, adsMeasureData: null };

const initialState: Record<PlacementKey, AdsPlacementState> = {
  EntryPopup: empty,
  carRecommendTopBanner: empty,
  carRecommendMiddleBanner: empty,
  carRecommendBottomBanner: empty,
  communityListTop: empty,
  cafeListTop: empty,
  brandDetail: empty,
};

type Loaded<Row> = PayloadAction<{ key: PlacementKey; data: Row[] }>;

export const adsSlice = createSlice({
  name: 'Ads',
  initialState,
  reducers: {
    requestAdsMeasureDataLoadAction: (state, _: PayloadAction<AdsMeasureRequest>) => state,
    successAdsMeasureDataLoadAction: (state, { payload }: Loaded<AdMeasure>) => {
      state[payload.key].adsMeasureData = payload.data;
    },
    handleAdsDataSuccessAction: (state, { payload }: Loaded<AdItem>) => {
      state[payload.key].adsData = payload.data;
    },
  },
});

export const {
  requestAdsMeasureDataLoadAction,
  successAdsMeasureDataLoadAction,
  handleAdsDataSuccessAction,
} = adsSlice.actions;
