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

/** A banner without a title or a link cannot be followed. */
const isComplete = (ad: Partial<AdItem> | null): ad is AdItem =>
  typeof ad?.title === 'string' && typeof ad.link === 'string';

const selectPlacement = (state: RootState, key: PlacementKey) => state.ads[key];

function* measure({ payload }: PayloadAction<AdsMeasureRequest>) {
  const { key, deviceType, version, scode, locationTag2 } = payload;
  try {
    const { data }: MainApiEnvelope<AdMeasure[]> = yield call(requestAdsMeasureBannerData, payload);
    yield put(successAdsMeasureDataLoadAction({ key, data: data ?? [] }));
    yield put(handleAdsDataLoadAction({ key, deviceType, version, scode, locationTag2 }));
  } catch (failure) {
    yield put(failureAdsMeasureDataLoadAction(toRequestFailure(failure)));
  }
}

function* loadAds({ payload }: PayloadAction<AdsLoadRequest>) {
  const { key, deviceType, version, scode, locationTag2 } = payload;
  const isAndroid = deviceType === 'android';
  try {
    const { adsMeasureData }: ReturnType<typeof selectPlacement> = yield select(selectPlacement, key);
    const [first] = adsMeasureData ?? [];
    if (!first) throw new Error(`No ad is planned for ${key}.`);
    const ads: Awaited<ReturnType<typeof fetchAdsBannerData>> = yield call(fetchAdsBannerData, {
      appCode: first.code,
      platform: isAndroid ? 'android' : 'iphone',
      scodeType: isAndroid ? 'adid' : 'idfa',
      scode,
      version,
      dim: first.size.replace('*', 'x'),
      count: locationTag2 === 'random' ? 1 : first.count,
    });
    yield put(handleAdsDataSuccessAction({ key, data: ads.filter(isComplete) }));
    yield put(handleExposureAdsDadaLoadAction({ key }));
  } catch (failure) {
    // The banners of the load before stay on screen.
    yield put(handleAdsDataFailureAction(toRequestFailure(failure)));
  }
}

function* pingExposures({ payload: { key } }: PayloadAction<{ key: PlacementKey }>) {
  try {
    const { adsData }: ReturnType<typeof selectPlacement> = yield select(selectPlacement, key);
    yield call(fetchAdsExposureAllData, adsData ?? []);
    yield put(handleExposureAdsDadaSuccessAction());
  } catch (failure) {
    yield put(handleExposureAdsDadaFailureAction(toRequestFailure(failure)));
  }
}

/** Loads of different placements run side by side. */
export function* adsSaga() {
  yield takeEvery(requestAdsMeasureDataLoadAction, measure);
  yield takeEvery(handleAdsDataLoadAction, loadAds);
  yield takeEvery(handleExposureAdsDadaLoadAction, pingExposures);
}
