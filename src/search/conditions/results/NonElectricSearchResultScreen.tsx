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
import { isFromPush, readIsOnSale, readLinkQuery, getParamChangesToRemoveCondition } from './linkFilter';
import { SearchResultView } from './SearchResultView';
import { DEFAULT_LISTING_SETTINGS, useOnChangeDuringRender, useResultSearch } from './useResultSearch';

/**
 * The results of a search for non-electric cars. If the user opens a link to this screen while the screen is open, only
 * the route's parameters change. The new `key` then mounts new content, so that the sort order and the other settings
 * of the earlier results don't apply to the results of the link.
 */
export default function NonElectricSearchResultScreen() {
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
  const query = useMemo(
    () => ({ ...toNonElectricQuery(isFromPush(params) ? {} : conditionValues), ...readLinkQuery(params) }),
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

  // When the user returns to this screen, for example from a car, the results start again at page 1. Of the user's
  // settings, only the order still applies.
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

  /**
   * Removes the condition of a tag. The conditions of a push message are in the route's parameters, and all others are
   * in the store.
   */
  function removeTag(tag: FilterTagItem): void {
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
