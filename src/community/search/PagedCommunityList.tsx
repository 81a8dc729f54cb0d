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

/** A list that is let go further below its top than this loads its page again. */
const RELOAD_PULL = 170;

const { actions } = newCommunitySlice;

/** Found posts are read anew to follow what is done to one of them. */
const LISTS = {
  searchPost: {
    load: actions.handleSearchPostListLoadAction,
    readAnew: (search: CafePostSearch) =>
      searchCommunity(search).then(actions.handleSearchPostListSuccessAction),
    flag: 'isSearchPostFetching',
    kind: 'post',
  },
  searchCafePost: {
    load: actions.handleSearchCafePostListLoadAction,
    readAnew: (search: CafePostSearch) =>
      searchCafePost(search).then(actions.handleSearchCafePostListSuccessAction),
    flag: 'isSearchCafePostFetching',
    kind: 'post',
  },
  searchForum: {
    load: actions.handleSearchForumListLoadAction,
    readAnew: undefined,
    flag: 'isSearchForumFetching',
    kind: 'forum',
  },
} as const;

const PAGE_LENGTH = { post: 20, forum: 30 };

type ItemOf<Key> = Key extends 'searchForum' ? CafeListItem : CommunityPostSummary;

type Props<Key> = {
  stateKey: Key;
  /** Without them nothing is drawn. */
  rows: readonly ItemOf<Key>[] | null | undefined;
  /** The search. For another one, give the list another key. */
  payload: Partial<CafePostSearch>;
  renderItem: (item: ItemOf<Key>) => ReactElement;
  hasDivider?: boolean;
  emptyMessage: string;
  pageEvent: (page: number) => EventDescriptor;
};

/** One of the searches of the `newCommunity` slice, page by page. */
export function PagedCommunityList<Key extends keyof typeof LISTS>({
  stateKey,
  rows,
  payload,
  renderItem,
  hasDivider,
  emptyMessage,
  pageEvent,
}: Props<Key>) {
  const { load, readAnew, flag, kind } = LISTS[stateKey];
  const dispatch = useAppDispatch();
  const isFetching = useAppSelector(({ newCommunity }) => newCommunity[flag]);
  const pageCount = useAppSelector(({ newCommunity }) => newCommunity[`${stateKey}PageData`].total);
  const hasFailed = useAppSelector(({ newCommunity }) => !isEmpty(newCommunity[`${stateKey}ErrorData`]));
  const list = useRef<FlatList<ItemOf<Key>>>(null);
  const [page, setPage] = useState(1);
  // The chosen page may have gone with its posts.
  const lastPage = Math.max(pageCount ?? page, 1);
  if (!isFetching && !hasFailed && !rows?.length && lastPage < page) setPage(lastPage);

  const query = { ...payload, page } as CafePostSearch;
  const loadPage = () => void dispatch(load(query));
  const loadNewPage = useEffectEvent(loadPage);
  // Before the paint: the slice still holds the rows of the search before.
  useLayoutEffect(() => loadNewPage(), [page]);

  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  const followed = useRef(postChange);
  const follow = useEffectEvent(async (isWanted: () => boolean) => {
    // Nobody has asked for it: where it fails, the rows stay until the next search.
    const found = await readAnew?.(query).catch(() => undefined);
    if (found && isWanted()) dispatch(found);
  });
  useEffect(() => {
    if (postChange === followed.current) return undefined;
    followed.current = postChange;
    let isWanted = true;
    void follow(() => isWanted);
    return () => {
      isWanted = false;
    };
  }, [postChange, page]);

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
                totalItem={pageCount * PAGE_LENGTH[kind]}
                itemPerPage={PAGE_LENGTH[kind]}
                currentPage={page}
                movePagination={setPage}
                event={pageEvent}
              />
            ) : (
              <VoidSpace height={40} />
            )}
          </>
        }
        onScrollEndDrag={({ nativeEvent }) => nativeEvent.contentOffset.y < -RELOAD_PULL && loadPage()}
      />
      <FloatingWriteButton
        direction="down"
        onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
      />
    </>
  );
}

const styles = StyleSheet.create({ content: { minHeight: 697 } });
