/*
 * Keeps the plan and the ads of each placement, along with the progress of the three loading
 * steps. Each step has an action for its start, its success and its failure; the start actions
 * also trigger the work in `adsSaga`. A success stores its data under the key of the placement,
 * while a failure stores only the error and leaves earlier data in place. The flags and errors are
 * shared by all placements.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

import type { AdItem, AdMeasure, AdsMeasureRequest, PlacementKey } from './types';

/**
 * Null means that nothing has been loaded yet. An empty list means that the server answered
 * without entries.
 */
type AdsPlacementState = { adsData: AdItem[] | null; adsMeasureData: AdMeasure[] | null };

type AdsState = {
  isRequestAdsMeasureDataFetching: boolean;
  isRequestAdsMeasureDataError: RequestFailure | null;
  isAdsDataFetching: boolean;
  isAdsDataError: RequestFailure | null;
  isExposureAdsDadaFetching: boolean;
  isExposureAdsDadaError: RequestFailure | null;
} & Record<PlacementKey, AdsPlacementState>;

/**
 * All placements start with this same object. That works because Immer copies a placement when a
 * reducer changes it, so the others keep their values.
 */
const empty: AdsPlacementState = { adsData: null, adsMeasureData: null };

const initialState: AdsState = {
  isRequestAdsMeasureDataFetching: false,
  isRequestAdsMeasureDataError: null,
  isAdsDataFetching: false,
  isAdsDataError: null,
  isExposureAdsDadaFetching: false,
  isExposureAdsDadaError: null,
  EntryPopup: empty,
  carRecommendTopBanner: empty,
  carRecommendMiddleBanner: empty,
  carRecommendBottomBanner: empty,
  communityListTop: empty,
  cafeListTop: empty,
  brandDetail: empty,
};

/**
 * What the second step needs besides the plan. It reads the plan itself from the store.
 */
export type AdsLoadRequest = Pick<
  AdsMeasureRequest,
  'key' | 'deviceType' | 'version' | 'scode' | 'locationTag2'
>;

export const adsSlice = createSlice({
  name: 'Ads',
  initialState,
  reducers: {
    // The reducer ignores the payload, but its type makes the action carry the request, which the
    // saga reads.
    requestAdsMeasureDataLoadAction: (state, _: PayloadAction<AdsMeasureRequest>) => {
      state.isRequestAdsMeasureDataFetching = true;
      state.isRequestAdsMeasureDataError = null;
    },
    successAdsMeasureDataLoadAction: (
      state,
      { payload }: PayloadAction<{ key: PlacementKey; data: AdMeasure[] }>,
    ) => {
      // The plan has to be stored before `handleAdsDataLoadAction` is dispatched, since the second
      // step takes the code and size from here.
      state[payload.key].adsMeasureData = payload.data;
      state.isRequestAdsMeasureDataFetching = false;
    },
    failureAdsMeasureDataLoadAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isRequestAdsMeasureDataError = payload;
      state.isRequestAdsMeasureDataFetching = false;
    },
    handleAdsDataLoadAction: (state, _: PayloadAction<AdsLoadRequest>) => {
      state.isAdsDataFetching = true;
      state.isAdsDataError = null;
    },
    handleAdsDataSuccessAction: (
      state,
      { payload }: PayloadAction<{ key: PlacementKey; data: AdItem[] }>,
    ) => {
      // Replaces the whole list. Until this moment the components go on showing the previous ads.
      state[payload.key].adsData = payload.data;
      state.isAdsDataFetching = false;
    },
    handleAdsDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isAdsDataError = payload;
      state.isAdsDataFetching = false;
    },
    handleExposureAdsDadaLoadAction: (state, _: PayloadAction<{ key: PlacementKey }>) => {
      // An earlier error is kept here, and goes away once a report succeeds.
      state.isExposureAdsDadaFetching = true;
    },
    handleExposureAdsDadaSuccessAction: (state) => {
      state.isExposureAdsDadaError = null;
      state.isExposureAdsDadaFetching = false;
    },
    handleExposureAdsDadaFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isExposureAdsDadaError = payload;
      state.isExposureAdsDadaFetching = false;
    },
  },
});

export const {
  requestAdsMeasureDataLoadAction,
  successAdsMeasureDataLoadAction,
  failureAdsMeasureDataLoadAction,
  handleAdsDataLoadAction,
  handleAdsDataSuccessAction,
  handleAdsDataFailureAction,
  handleExposureAdsDadaLoadAction,
  handleExposureAdsDadaSuccessAction,
  handleExposureAdsDadaFailureAction,
} = adsSlice.actions;
