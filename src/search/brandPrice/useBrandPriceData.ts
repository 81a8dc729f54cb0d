import { useEffect, useEffectEvent, useId } from 'react';

import { getFullCityName } from '@/cars/locationSlice';
import { handleBrandSearchCityDataSetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { claimPlace, holderOf, holdsPlace } from '@/core/navigation/storePlaces';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

import * as actions from './brandSearchSlice';

const REGION = 'brandSearchCityData';

/** The page that asked last, and for what. All pages share one slice, and its list is that page's. */
let lastLoad: { page: string; inputs: string } | undefined;

/**
 * Opens, loads and closes a page of prices. Until `isOpen` the store may hold
 * the region and the list of an earlier one.
 */
export function useBrandPriceData(): { isOpen: boolean; reload: () => void } {
  const dispatch = useAppDispatch();
  const { idCarBrand, headerName, isEv, from, queryParams } = useRouteParams<'BrandPriceMain'>();
  const brandCondition = useAppSelector(({ brandSearch }) => brandSearch.brandCondition);
  const region = useAppSelector(({ selectionList }) => selectionList[REGION]);
  const locations = useAppSelector(({ location }) => location.electricLocationList);
  const page = useId();
  const isFocused = useIsScreenFocused();
  const isOpen = useIsMounted();
  const inputs = JSON.stringify([brandCondition, isEv && [region?.city, region?.division]]);

  // The cars above an electric list have the prices of its region. Beneath it may lie another such list.
  useEffect(() => {
    if (!isEv) return undefined;
    const { [REGION]: former = {} } = getStore().getState().selectionList;
    const below = holderOf(REGION);
    claimPlace(REGION, page);
    dispatch(handleBrandSearchCityDataSetAction({ city: '서울' }));
    return () => {
      if (!holdsPlace(REGION, page)) return;
      dispatch(handleBrandSearchCityDataSetAction(former));
      claimPlace(REGION, below);
    };
  }, [page, isEv, dispatch]);

  const open = useEffectEvent(() => {
    // A reply may have come after its page had closed.
    dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    sendLogEvent(
      { braze: 'view_brand_detail' },
      { braze: { brandId: idCarBrand, brandName: headerName, from } },
    );
  });
  useEffect(() => {
    open();
    return () => {
      // A page that slides out is gone only after the next one may have loaded.
      if (lastLoad?.page !== page) return;
      lastLoad = undefined;
      dispatch(actions.handleConditionValueResetAction());
      dispatch(actions.handleBrandSearchDataResetAction(Boolean(isEv)));
    };
  }, [page, isEv, dispatch]);

  function reload(): void {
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
  const load = useEffectEvent(reload);
  useEffect(() => {
    if (!isOpen || !isFocused || (lastLoad?.page === page && lastLoad.inputs === inputs)) return;
    lastLoad = { page, inputs };
    load();
  }, [isOpen, isFocused, page, inputs]);

  return { isOpen, reload };
}
