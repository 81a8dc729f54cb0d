import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, takeEvery } from 'redux-saga/effects';

import type { MainApiEnvelope } from '@/core/api/http';

import { fetchAdsBannerData, fetchAdsExposureAllData, requestAdsMeasureBannerData } from './adsApi';
import {
  handleAdsDataSuccessAction,
  requestAdsMeasureDataLoadAction,
  successAdsMeasureDataLoadAction,
} from './adsSlice';
import type { AdItem, AdMeasure, AdsMeasureRequest } from './types';

/** A banner without a title or a link cannot be followed. */
const isComplete = (ad: Partial<AdItem> | null): ad is AdItem =>
  typeof ad?.title === 'string' && typeof ad.link === 'string';

/** The main server plans the placement, the ad network fills it, and is told that its banners have arrived. */
function* loadAds({ payload }: PayloadAction<AdsMeasureRequest>) {
  const { key, deviceType, version, scode, locationTag2 } = payload;
  const isAndroid = deviceType === 'android';
  try {
    const { data }: MainApiEnvelope<AdMeasure[]> = yield call(requestAdsMeasureBannerData, payload);
    yield put(successAdsMeasureDataLoadAction({ key, data: data ?? [] }));
    const first = data?.[0];
    if (!first) return;
    const banners: Awaited<ReturnType<typeof fetchAdsBannerData>> = yield call(fetchAdsBannerData, {
      appCode: first.code,
      platform: isAndroid ? 'android' : 'iphone',
      scodeType: isAndroid ? 'adid' : 'idfa',
      scode,
      version,
      dim: first.size.replace('*', 'x'),
      count: locationTag2 === 'random' ? 1 : first.count,
    });
    const ads = banners.filter(isComplete);
    yield put(handleAdsDataSuccessAction({ key, data: ads }));
    yield call(fetchAdsExposureAllData, ads);
  } catch {
    // The banners of the load before stay on screen.
  }
}

/** Loads of different placements run side by side. */
export function* adsSaga() {
  yield takeEvery(requestAdsMeasureDataLoadAction, loadAds);
}
