/*
 * Connects the stored electric filter to the shared result view. `useResultSearch` receives the
 * query and a callback that dispatches the search, while the page and the loading flag are read
 * back from the `conditionSearch` state.
 */
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { searchElectricAction } from '../searchWorkers';
import { useElectricQuery } from '../useConditions';
import { useElectricFilterTags, useRemoveCondition } from './filterTags';
import { SearchResultView } from './SearchResultView';
import { useResultSearch } from './useResultSearch';

/** The electric cars that match the stored filter. */
export default function ElectricSearchResultScreen() {
  const dispatch = useAppDispatch();
  const page = useAppSelector((state) => state.conditionSearch.electricSearchResultData);
  const isFetching = useAppSelector((state) => state.conditionSearch.isElectricSearchResultDataFetching);
  const tags = useElectricFilterTags();
  const { settings, updateSettings, searchKey } = useResultSearch({
    query: useElectricQuery(),
    search: (fullQuery) => dispatch(searchElectricAction(fullQuery)),
  });

  // `useRemoveCondition` is a hook called within the JSX, so an early return above this would
  // change the order of hooks between renders.
  return (
    <SearchResultView
      tags={tags}
      onTagRemove={useRemoveCondition('electricSearchData')}
      page={page}
      isFetching={isFetching}
      searchKey={searchKey}
      settings={settings}
      onSettingsChange={updateSettings}
    />
  );
}
