import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type ReactElement } from 'react';
import { StyleSheet, type FlatList } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { newCommunitySlice } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { CommunityListSkeleton } from '@/posts/lists/CommunityListSkeleton';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import { EmptyListMessage, RowDivider } from '@/posts/lists/listParts';
import { searchCafePost, searchCommunity, type CafePostSearch } from '@/posts/postListApi';
import type { CommunityPostSummary } from '@/posts/types';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { VoidSpace } from '@/ui/layout/Placeholders';
import { PagedList } from '@/ui/lists/PagedList';
import { PageNavigator } from '@/ui/lists/PageNavigator';

/** Points. If the user pulls the list further down than this and releases it, the page reloads. */
const RELOAD_DISTANCE = 170;

const { actions } = newCommunitySlice;

/**
 * The three searches of the `newCommunity` slice:
 * - `load` loads a page of results. Meanwhile, the list shows placeholders.
 * - `refetch` loads the page again after a post has changed. Meanwhile, the list shows the old rows.
 */
const LISTS = {
  searchPost: {
    load: actions.handleSearchPostListLoadAction,
    refetch: (search: CafePostSearch) =>
      searchCommunity(search).then(actions.handleSearchPostListSuccessAction),
    fetchingField: 'isSearchPostFetching',
    kind: 'post',
  },
  searchCafePost: {
    load: actions.handleSearchCafePostListLoadAction,
    refetch: (search: CafePostSearch) =>
      searchCafePost(search).then(actions.handleSearchCafePostListSuccessAction),
    fetchingField: 'isSearchCafePostFetching',
    kind: 'post',
  },
  searchForum: {
    load: actions.handleSearchForumListLoadAction,
    refetch: undefined, // This list has cafes and no posts.
    fetchingField: 'isSearchForumFetching',
    kind: 'forum',
  },
} as const;

const ITEMS_PER_PAGE = { post: 20, forum: 30 };

type ItemOf<Key> = Key extends 'searchForum' ? CafeListItem : CommunityPostSummary;

type Props<Key> = {
  stateKey: Key;
  /** The results on the current page. While this is null or undefined, the list is not shown. */
  rows: readonly ItemOf<Key>[] | null | undefined;
  /** What to search for. For a new search, give the list another `key`, so that it starts with the first page. */
  payload: Partial<CafePostSearch>;
  renderItem: (item: ItemOf<Key>) => ReactElement;
  hasDivider?: boolean;
  emptyMessage: string;
  pageEvent: (page: number) => EventDescriptor;
};

/** Loads the results of a search, and shows them with page links below. */
export function PagedCommunityList<Key extends keyof typeof LISTS>({
  stateKey,
  rows,
  payload,
  renderItem,
  hasDivider,
  emptyMessage,
  pageEvent,
}: Props<Key>) {
  const { load, refetch, fetchingField, kind } = LISTS[stateKey];
  const dispatch = useAppDispatch();
  const isFetching = useAppSelector(({ newCommunity }) => newCommunity[fetchingField]);
  const pageCount = useAppSelector(({ newCommunity }) => newCommunity[`${stateKey}PageData`].total);
  const hasFailed = useAppSelector(({ newCommunity }) => !isEmpty(newCommunity[`${stateKey}ErrorData`]));
  const list = useRef<FlatList<ItemOf<Key>>>(null);
  const [page, setPage] = useState(1);
  // If posts were deleted, the current page may no longer exist. Show the last page instead.
  const lastPage = Math.max(pageCount ?? page, 1);
  const isPageGone = !isFetching && !hasFailed && !rows?.length && lastPage < page;
  if (isPageGone) setPage(lastPage);

  const query = { ...payload, page } as CafePostSearch;
  const loadPage = () => void dispatch(load(query));
  const loadNewPage = useEffectEvent(loadPage);
  // The store still has the results of the previous search. A layout effect starts the new search before the screen is
  // painted, so that the user doesn't see the old results.
  useLayoutEffect(() => loadNewPage(), [page]);

  // The user can open a found post and edit, like or delete it. The rows are then updated.
  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  const handledPostChange = useRef(postChange);
  const updateRows = useEffectEvent(async (isStillNeeded: () => boolean) => {
    // If this fails, the old rows stay. There is no error message, because the user has not started the request.
    const successAction = await refetch?.(query).catch(() => undefined);
    if (successAction && isStillNeeded()) dispatch(successAction);
  });
  useEffect(() => {
    if (postChange === handledPostChange.current) return undefined;
    handledPostChange.current = postChange;
    let isNeeded = true;
    void updateRows(() => isNeeded);
    // Ignore the result if the user has opened another page, closed the list, or changed a post again meanwhile.
    return () => {
      isNeeded = false;
    };
  }, [postChange, page]);

  function reloadAfterPull(scrollPosition: number): void {
    if (scrollPosition < -RELOAD_DISTANCE) loadPage();
  }

  if (isFetching) return <CommunityListSkeleton type={kind} />;
  if (hasFailed) return <LoadFailure text="검색 결과를 불러오지 못했습니다." onRetry={loadPage} />;
  if (!rows) return null;
  return (
    <>
      <PagedList
        ref={list}
        data={rows}
        renderItem={({ item }) => renderItem(item)}
        keyExtractor={(_, index) => String(index)}
        contentContainerStyle={styles.content}
        ItemSeparatorComponent={hasDivider ? RowDivider : undefined}
        ListEmptyComponent={<EmptyListMessage>{emptyMessage}</EmptyListMessage>}
        ListFooterComponent={
          <>
            {hasDivider && rows.length > 0 && <RowDivider />}
            {pageCount && pageCount > 1 ? (
              <PageNavigator
                totalItem={pageCount * ITEMS_PER_PAGE[kind]}
                itemPerPage={ITEMS_PER_PAGE[kind]}
                currentPage={page}
                movePagination={setPage}
                event={pageEvent}
              />
            ) : (
              <VoidSpace height={40} />
            )}
          </>
        }
        onScrollEndDrag={({ nativeEvent }) => reloadAfterPull(nativeEvent.contentOffset.y)}
      />
      <FloatingWriteButton
        direction="down"
        onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
      />
    </>
  );
}

const styles = StyleSheet.create({ content: { minHeight: 697 } });
