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

/** In this field, the store has the region that the user has selected for electric cars. */
const REGION_FIELD = 'brandSearchCityData';

/** The last request for data: which page has sent it, and with which filters and region. */
let lastRequest: { pageId: string; inputs: string } | undefined;

/**
 * Loads the data of a price page into the store. Several price pages can be open above each other, but the store has
 * the data of only one. So the page loads its data again when the user returns to it.
 */
export function useBrandPriceData(): {
  /** False while the store may still have the data of another page. */
  isStoreReset: boolean;
  loadPricesIntoStore: () => void;
} {
  const dispatch = useAppDispatch();
  const { idCarBrand, headerName, isEv, from, queryParams } = useRouteParams<'BrandPriceMain'>();
  const brandCondition = useAppSelector(({ brandSearch }) => brandSearch.brandCondition);
  const region = useAppSelector(({ selectionList }) => selectionList[REGION_FIELD]);
  const locations = useAppSelector(({ location }) => location.electricLocationList);
  const pageId = useId();
  const isFocused = useIsScreenFocused();
  // False in the first render. After it, the effects below reset the store.
  const isStoreReset = useIsMounted();
  const inputs = JSON.stringify([brandCondition, isEv && [region?.city, region?.division]]);

  // The page for electric cars begins with the prices for Seoul. Another such page, with another region, may be open
  // below. So the previous region is restored when this page closes.
  useEffect(() => {
    if (!isEv) return undefined;
    const previousRegion = getStore().getState().selectionList[REGION_FIELD] ?? {};
    const previousPageId = getSharedStateOwner(REGION_FIELD);
    claimSharedState(REGION_FIELD, pageId);
    dispatch(handleBrandSearchCityDataSetAction({ city: '서울' }));
    return () => {
      // A page that has opened later has set its own region: don't replace it.
      if (!isSharedStateOwner(REGION_FIELD, pageId)) return;
      dispatch(handleBrandSearchCityDataSetAction(previousRegion));
      claimSharedState(REGION_FIELD, previousPageId);
    };
  }, [pageId, isEv, dispatch]);

  const resetStoreAndLogView = useEffectEvent(() => {
    // If a response came after its page had closed, the store still has the data of that page.
    dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    sendLogEvent(
      { braze: 'view_brand_detail' },
      { braze: { brandId: idCarBrand, brandName: headerName, from } },
    );
  });
  useEffect(() => {
    resetStoreAndLogView();
    return () => {
      // During the closing animation of this page, another page may have requested its data. Don't clear these.
      if (lastRequest?.pageId !== pageId) return;
      lastRequest = undefined;
      dispatch(actions.handleConditionValueResetAction());
      dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    };
  }, [pageId, isEv, dispatch]);

  /** Requests all data of the page. The responses are stored in `brandSearch`. */
  function loadPricesIntoStore(): void {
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
  const load = useEffectEvent(loadPricesIntoStore);
  useEffect(() => {
    if (!isStoreReset || !isFocused) return;
    const isUpToDate = lastRequest?.pageId === pageId && lastRequest.inputs === inputs;
    if (isUpToDate) return;
    lastRequest = { pageId, inputs };
    load();
  }, [isStoreReset, isFocused, pageId, inputs]);

  return { isStoreReset, loadPricesIntoStore };
}
