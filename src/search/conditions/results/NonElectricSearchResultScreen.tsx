import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useMemo } from 'react';
import { AppState } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { toNonElectricQuery } from '../queries';
import { searchAction } from '../searchWorkers';
import { useNonElectricConditions } from '../useConditions';
import { useFilterTags, useTagRemoval } from './filterTags';
import { isPush, readIsOnSale, readLinkQuery, removeFromLink } from './linkFilter';
import { SearchResultView } from './SearchResultView';
import { FIRST_LISTING, useChange, useResultSearch } from './useResultSearch';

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
  const removeStored = useTagRemoval('nonElectricSearchData');

  const isOnSale = readIsOnSale(params);
  const query = useMemo(
    () => ({ ...toNonElectricQuery(isPush(params) ? {} : conditions), ...readLinkQuery(params) }),
    [conditions, params],
  );
  const { listing, update, asked } = useResultSearch({
    query,
    search: (asked) => dispatch(searchAction(asked)),
    initial: { isOnSale, orderLabel: params.order || FIRST_LISTING.orderLabel },
    isActive: isFocused,
  });

  useChange(isFocused, () => isFocused && update({ isOnSale }));
  useChange(isOnSale, () => update({ isOnSale }));
  useChange(params.order, () => params.order && update({ orderLabel: params.order }));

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
        isPush(params)
          ? navigation.setParams(removeFromLink(params, tag.target, tag.targetItem))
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
