import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useMemo } from 'react';
import { AppState } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { toNonElectricQuery } from '../queries';
import { searchNonElectricAction } from '../searchWorkers';
import { useNonElectricConditionValues } from '../useConditions';
import { useFilterTags, useRemoveCondition, type FilterTagItem } from './filterTags';
import {
  isFromPush,
  readIsOnSale,
  getSearchQueryFromLink,
  getParamChangesToRemoveCondition,
} from './linkFilter';
import { SearchResultView } from './SearchResultView';
import { DEFAULT_LISTING_SETTINGS, useOnChangeDuringRender, useResultSearch } from './useResultSearch';

/** The results of a search for non-electric cars. */
export default function NonElectricSearchResultScreen() {
  // If a link opens this screen while it is open, only its parameters change. The new key resets the sort order and the
  // other settings.
  return <SearchResults key={useRoute().path} />;
}

function SearchResults() {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'NonElectricSearchResult'>();
  const params = useRouteParams<'NonElectricSearchResult'>();
  const isFocused = useIsScreenFocused();
  const conditionValues = useNonElectricConditionValues();
  const page = useAppSelector((state) => state.conditionSearch.nonElectricSearchResultData);
  const isFetching = useAppSelector((state) => state.conditionSearch.isNonElectricSearchResultDataFetching);
  const tags = useFilterTags(params);
  const removeStoredCondition = useRemoveCondition('nonElectricSearchData');

  const isOnSaleInLink = readIsOnSale(params);
  // The link of a push message replaces the stored filter. Any other link only replaces single conditions of it.
  const query = useMemo(
    () => ({
      ...toNonElectricQuery(isFromPush(params) ? {} : conditionValues),
      ...getSearchQueryFromLink(params),
    }),
    [conditionValues, params],
  );
  const { settings, updateSettings, searchKey } = useResultSearch({
    query,
    search: (fullQuery) => dispatch(searchNonElectricAction(fullQuery)),
    initialSettings: {
      isOnSale: isOnSaleInLink,
      orderLabel: params.order || DEFAULT_LISTING_SETTINGS.orderLabel,
    },
    isActive: isFocused,
  });

  // When the user returns to this screen, the results start again at page 1. Only the order stays as the user has set
  // it.
  useOnChangeDuringRender(isFocused, () => {
    if (isFocused) updateSettings({ isOnSale: isOnSaleInLink });
  });
  useOnChangeDuringRender(isOnSaleInLink, () => updateSettings({ isOnSale: isOnSaleInLink }));
  useOnChangeDuringRender(params.order, () => {
    if (params.order) updateSettings({ orderLabel: params.order });
  });

  const searchAgain = useEffectEvent(() => updateSettings({ isOnSale: settings.isOnSale || isOnSaleInLink }));
  useEffect(() => {
    if (!isFocused) return;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') searchAgain();
    });
    return () => subscription.remove();
  }, [isFocused]);

  function removeTag(tag: FilterTagItem): void {
    // The conditions of a push message are in the parameters of the route. All others are in the store.
    if (isFromPush(params)) {
      navigation.setParams(getParamChangesToRemoveCondition(params, tag.target, tag.targetItem));
    } else {
      removeStoredCondition(tag);
    }
  }

  return (
    <SearchResultView
      tags={tags}
      onTagRemove={removeTag}
      page={page}
      isFetching={isFetching}
      searchKey={searchKey}
      settings={settings}
      onSettingsChange={updateSettings}
    />
  );
}
