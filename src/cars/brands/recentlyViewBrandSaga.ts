import { takeLatestAndLoad } from '@/core/state/load';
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

const MAX_BRANDS = 5;

const fetchList = () => fetchRecentlyBrandListData(MAX_BRANDS);

/** Reports to the server that the member has viewed a brand. Returns all recently viewed brands. */
async function reportBrandViewAndGetNewList(brandId: BrandId) {
  // The server answers only with the brand. So add the brand to the list here.
  const viewedBrand = await fetchRecentlyBrandData(brandId);
  const { recentlyBrandList } = getStore().getState().recentlyViewBrand.isRecentlyBrand;
  if (!recentlyBrandList) throw new Error('The recently viewed brands are not loaded.');
  const otherBrands = recentlyBrandList.filter(({ brand }) => brand !== viewedBrand.brand);
  return [viewedBrand, ...otherBrands].slice(0, MAX_BRANDS);
}

/** Loads the brands that the member has viewed last, and reports further views. */
export function* recentlyViewBrandSaga() {
  yield takeLatestAndLoad(handleRecentlyBrandViewLoadAction, fetchList, [
    handleRecentlyBrandViewSuccessAction,
    handleRecentlyBrandViewFailureAction,
  ]);
  yield takeLatestAndLoad(requestSetRecentlyBrandViewAction, reportBrandViewAndGetNewList, [
    successSetRecentlyBrandViewAction,
    failureSetRecentlyBrandViewAction,
  ]);
}
