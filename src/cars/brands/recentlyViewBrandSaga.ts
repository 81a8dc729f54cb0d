import { loadLatest } from '@/core/state/load';
import { getStore } from '@/core/state/store';

import { fetchRecentlyBrandData, fetchRecentlyBrandListData } from './recentlyViewBrandApi';
import {
  failureSetRecentlyBrandViewAction,
  handleRecentlyBrandViewFailureAction,
  handleRecentlyBrandViewLoadAction,
  handleRecentlyBrandViewSuccessAction,
  requestSetRecentlyBrandViewAction,
  successSetRecentlyBrandViewAction,
} from './recentlyViewBrandSlice';
import type { BrandId } from './types';

const KEPT_BRANDS = 5;

const fetchList = () => fetchRecentlyBrandListData(KEPT_BRANDS);

/** Gives the list as the server would now, without asking for it again. */
async function recordView(brandId: BrandId) {
  const viewed = await fetchRecentlyBrandData(brandId);
  const { recentlyBrandList } = getStore().getState().recentlyViewBrand.isRecentlyBrand;
  if (!recentlyBrandList) throw new Error('The recently viewed brands are not loaded.');
  return [viewed, ...recentlyBrandList.filter(({ brand }) => brand !== viewed.brand)].slice(0, KEPT_BRANDS);
}

export function* recentlyViewBrandSaga() {
  yield loadLatest(handleRecentlyBrandViewLoadAction, fetchList, [
    handleRecentlyBrandViewSuccessAction,
    handleRecentlyBrandViewFailureAction,
  ]);
  yield loadLatest(requestSetRecentlyBrandViewAction, recordView, [
    successSetRecentlyBrandViewAction,
    failureSetRecentlyBrandViewAction,
  ]);
}
