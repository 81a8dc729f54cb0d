import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useMemo } from 'react';
import { AppState } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { toNonElectricQuery } from '../queries';
import { searchNonElectricAction } from '../searchWorkers';
import { useNonElectricConditions } from '../useConditions';
import { useFilterTags, useRemoveCondition } from './filterTags';
import { isFromPush, readIsOnSale, readLinkQuery, getParamsWithoutCondition } from './linkFilter';
import { SearchResultView } from './SearchResultView';
import { DEFAULT_LISTING_SETTINGS, useOnChange, useResultSearch } from './useResultSearch';

/** A link that comes while the screen is open only changes its parameters. That is a new visit. */
export default function NonElectricSearchResultScreen() {
  return <SearchResults key={useRoute().path} />;
}

function SearchResults() {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'NonElectricSearchResult'>();
  const params = useRouteParams<'NonElectricSearchResult'>();
  const isFocused = useIsScreenFocused();
  const conditions = useNonElectricConditions();
  const page = useAppSelector((state) => state.conditionSearch.nonElectricSearchResultData);
  const isFetching = useAppSelector((state) => state.conditionSearch.isNonElectricSearchResultDataFetching);
  const tags = useFilterTags(params);
  const removeStored = useRemoveCondition('nonElectricSearchData');

  const isOnSale = readIsOnSale(params);
  const query = useMemo(
    () => ({ ...toNonElectricQuery(isFromPush(params) ? {} : conditions), ...readLinkQuery(params) }),
    [conditions, params],
  );
  const { listing, update, asked } = useResultSearch({
    query,
    search: (asked) => dispatch(searchNonElectricAction(asked)),
    initial: { isOnSale, orderLabel: params.order || DEFAULT_LISTING_SETTINGS.orderLabel },
    isActive: isFocused,
  });

  useOnChange(isFocused, () => isFocused && update({ isOnSale }));
  useOnChange(isOnSale, () => update({ isOnSale }));
  useOnChange(params.order, () => params.order && update({ orderLabel: params.order }));

  const refresh = useEffectEvent(() => update({ isOnSale: listing.isOnSale || isOnSale }));
  useEffect(() => {
    if (!isFocused) return;
    const watch = AppState.addEventListener('change', (state) => state === 'active' && refresh());
    return () => watch.remove();
  }, [isFocused]);

  return (
    <SearchResultView
      tags={tags}
      onTagRemove={(tag) =>
        isFromPush(params)
          ? navigation.setParams(getParamsWithoutCondition(params, tag.target, tag.targetItem))
          : removeStored(tag)
      }
      page={page}
      isFetching={isFetching}
      asked={asked}
      listing={listing}
      onListingChange={update}
    />
  );
}
