import { useEffect, useEffectEvent, useId } from 'react';

import { getFullCityName } from '@/cars/locationSlice';
import { handleBrandSearchCityDataSetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import {
  claimSharedState,
  getSharedStateOwner,
  isSharedStateOwner,
} from '@/core/navigation/sharedStateOwners';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

import * as actions from './brandSearchSlice';

/** The field of the store with the region that the user has selected for electric cars. */
const REGION = 'brandSearchCityData';

/** The page that was the last one to request its data, with the conditions and the region of this request. */
let lastLoad: { pageId: string; inputs: string } | undefined;

/**
 * Loads the data of a price page into the store. Several price pages can be open, one above the other, but the store
 * has the data of only one. So a page loads its data when it opens, and again when the user returns to it from another
 * price page. While `isStoreReset` is false, the store may still have the data of another page.
 */
export function useBrandPriceData(): { isStoreReset: boolean; requestPageData: () => void } {
  const dispatch = useAppDispatch();
  const { idCarBrand, headerName, isEv, from, queryParams } = useRouteParams<'BrandPriceMain'>();
  const brandCondition = useAppSelector(({ brandSearch }) => brandSearch.brandCondition);
  const region = useAppSelector(({ selectionList }) => selectionList[REGION]);
  const locations = useAppSelector(({ location }) => location.electricLocationList);
  const pageId = useId();
  const isFocused = useIsScreenFocused();
  // True from the second render on. The effects below have reset the store by then.
  const isStoreReset = useIsMounted();
  const inputs = JSON.stringify([brandCondition, isEv && [region?.city, region?.division]]);

  // A list of electric cars starts with Seoul as its region. When it closes, the previous region is restored, because
  // another list may be open below.
  useEffect(() => {
    if (!isEv) return undefined;
    const previousRegion = getStore().getState().selectionList[REGION] ?? {};
    const previousPageId = getSharedStateOwner(REGION);
    claimSharedState(REGION, pageId);
    dispatch(handleBrandSearchCityDataSetAction({ city: '서울' }));
    return () => {
      // If another list of electric cars has opened since, the region in the store belongs to that list.
      if (!isSharedStateOwner(REGION, pageId)) return;
      dispatch(handleBrandSearchCityDataSetAction(previousRegion));
      claimSharedState(REGION, previousPageId);
    };
  }, [pageId, isEv, dispatch]);

  const resetStoreAndLogView = useEffectEvent(() => {
    // If the server's response came only after its page had closed, the store still has the data of that page.
    dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    sendLogEvent(
      { braze: 'view_brand_detail' },
      { braze: { brandId: idCarBrand, brandName: headerName, from } },
    );
  });
  useEffect(() => {
    resetStoreAndLogView();
    return () => {
      // A page unmounts only at the end of its closing animation. By then, another page may have loaded its data into
      // the store, and these data must stay.
      if (lastLoad?.pageId !== pageId) return;
      lastLoad = undefined;
      dispatch(actions.handleConditionValueResetAction());
      dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    };
  }, [pageId, isEv, dispatch]);

  /** Requests all data of the page: its price list, its popular cars and, for a single brand, the monthly message. */
  function requestPageData(): void {
    if (isEv) {
      const area = { area1: getFullCityName(locations, region?.city), area2: region?.division };
      dispatch(actions.handleBrandSearchEvDataLoadAction({ brandName: queryParams?.brand_name, ...area }));
      dispatch(actions.handlePopularEvBrandListLoadAction(area));
    } else {
      dispatch(actions.handleBrandSearchDataLoadAction({ cargradeId: idCarBrand, brandCondition }));
      dispatch(actions.handlePopularBrandListLoadAction(idCarBrand));
      dispatch(actions.handleBrandMonthlyNoticeLoadAction(idCarBrand));
    }
  }
  const load = useEffectEvent(requestPageData);
  useEffect(() => {
    if (!isStoreReset || !isFocused) return;
    const isUpToDate = lastLoad?.pageId === pageId && lastLoad.inputs === inputs;
    if (isUpToDate) return;
    lastLoad = { pageId, inputs };
    load();
  }, [isStoreReset, isFocused, pageId, inputs]);

  return { isStoreReset, requestPageData };
}
