import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select, takeEvery } from 'redux-saga/effects';

import type { MainApiEnvelope } from '@/core/api/http';
import { toRequestFailure } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

import { fetchAdsBannerData, fetchAdsExposureAllData, requestAdsMeasureBannerData } from './adsApi';
import {
  failureAdsMeasureDataLoadAction,
  handleAdsDataFailureAction,
  handleAdsDataLoadAction,
  handleAdsDataSuccessAction,
  handleExposureAdsDadaFailureAction,
  handleExposureAdsDadaLoadAction,
  handleExposureAdsDadaSuccessAction,
  requestAdsMeasureDataLoadAction,
  successAdsMeasureDataLoadAction,
  type AdsLoadRequest,
} from './adsSlice';
import type { AdItem, AdMeasure, AdsMeasureRequest, PlacementKey } from './types';

// A placement is a position in the app where ads are shown. Its ads are loaded in three steps:
// 1. The main server returns which ads belong to the placement.
// 2. The ad network returns these ads.
// 3. The app reports to the ad network that the ads are shown.
// Each step dispatches the action that starts the next step.

/** True if a tap on the ad can open something. */
const isCompleteAd = (ad: Partial<AdItem> | null): ad is AdItem =>
  typeof ad?.title === 'string' && typeof ad.link === 'string';

const selectPlacement = (state: RootState, key: PlacementKey) => state.ads[key];

/** The first step: loads from the main server which ads belong to a placement. */
function* loadPlacementData({ payload }: PayloadAction<AdsMeasureRequest>) {
  const { key, deviceType, version, scode, locationTag2 } = payload;
  try {
    const { data }: MainApiEnvelope<AdMeasure[]> = yield call(requestAdsMeasureBannerData, payload);
    yield put(successAdsMeasureDataLoadAction({ key, data: data ?? [] }));
    yield put(handleAdsDataLoadAction({ key, deviceType, version, scode, locationTag2 }));
  } catch (failure) {
    yield put(failureAdsMeasureDataLoadAction(toRequestFailure(failure)));
  }
}

/** The second step: loads the ads of a placement from the ad network. */
function* loadAds({ payload }: PayloadAction<AdsLoadRequest>) {
  const { key, deviceType, version, scode, locationTag2 } = payload;
  const isAndroid = deviceType === 'android';
  try {
    const { adsMeasureData }: ReturnType<typeof selectPlacement> = yield select(selectPlacement, key);
    const [placement] = adsMeasureData ?? [];
    if (!placement) throw new Error(`No ad is planned for ${key}.`);
    const ads: Awaited<ReturnType<typeof fetchAdsBannerData>> = yield call(fetchAdsBannerData, {
      appCode: placement.code,
      platform: isAndroid ? 'android' : 'iphone',
      scodeType: isAndroid ? 'adid' : 'idfa',
      scode,
      version,
      dim: placement.size.replace('*', 'x'),
      count: locationTag2 === 'random' ? 1 : placement.count,
    });
    yield put(handleAdsDataSuccessAction({ key, data: ads.filter(isCompleteAd) }));
    yield put(handleExposureAdsDadaLoadAction({ key }));
  } catch (failure) {
    // The previous ads stay on the screen.
    yield put(handleAdsDataFailureAction(toRequestFailure(failure)));
  }
}

/** The third step: reports to the ad network that the ads of a placement are shown. */
function* reportExposures({ payload: { key } }: PayloadAction<{ key: PlacementKey }>) {
  try {
    const { adsData }: ReturnType<typeof selectPlacement> = yield select(selectPlacement, key);
    yield call(fetchAdsExposureAllData, adsData ?? []);
    yield put(handleExposureAdsDadaSuccessAction());
  } catch (failure) {
    yield put(handleExposureAdsDadaFailureAction(toRequestFailure(failure)));
  }
}

/** Loads the ads of a placement for each request. Several placements can load at the same time. */
export function* adsSaga() {
  yield takeEvery(requestAdsMeasureDataLoadAction, loadPlacementData);
  yield takeEvery(handleAdsDataLoadAction, loadAds);
  yield takeEvery(handleExposureAdsDadaLoadAction, reportExposures);
}
