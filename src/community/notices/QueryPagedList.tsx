import type { UseQueryResult } from '@tanstack/react-query';
import { useRef, type ReactElement } from 'react';
import type { FlatList } from 'react-native';

import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import { EmptyListMessage, RowDivider } from '@/posts/lists/listParts';
import { useBlockedPostFilterByPage } from '@/posts/lists/useBlockedPostFilter';
import { useRefetch } from '@/posts/lists/useRefetch';
import type { CommunityPostSummary, PagedReply } from '@/posts/types';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { PagedList } from '@/ui/lists/PagedList';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

type Props = {
  renderItem: (item: CommunityPostSummary) => ReactElement;
  /** The query that loads the current page. */
  query: Pick<UseQueryResult<PagedReply<CommunityPostSummary>>, 'data' | 'isError' | 'isLoading' | 'refetch'>;
  page: number;
  onChangePage: (page: number) => void;
  /** Pass "down" for users who can't write here. The floating button then only scrolls to the top. */
  floatingButtonMode?: 'down';
  onPressWriteButton: () => void;
};

/** One page of a list of posts, with links to the other pages below it. Blocked posts are left out. */
export function QueryPagedList({
  renderItem,
  query,
  page,
  onChangePage,
  floatingButtonMode,
  onPressWriteButton,
}: Props) {
  const { data: reply, isError, isLoading, refetch } = query;
  const list = useRef<FlatList<CommunityPostSummary>>(null);
  const { direction, onScroll } = useScrollDirection();
  const { isRefetching, onRefetch } = useRefetch(refetch);
  // The second `reply` identifies the page, so that the blocked posts are read again for each page.
  const { isFiltered, filteredPostList: rows = [] } = useBlockedPostFilterByPage(true, reply?.data, reply);
  const isLoaded = reply !== undefined && isFiltered;

  useLoadingOverlay(isLoading);

  const scrollToTop = () => list.current?.scrollToOffset({ offset: 0, animated: true });

  function movePage(newPage: number): void {
    onChangePage(newPage);
    scrollToTop();
  }

  return (
    <>
      <PagedList
        ref={list}
        data={rows}
        renderItem={({ item }) => renderItem(item)}
        keyExtractor={({ id_contents }) => String(id_contents)}
        ItemSeparatorComponent={RowDivider}
        ListEmptyComponent={isLoaded ? <EmptyListMessage>게시글이 없습니다.</EmptyListMessage> : undefined}
        ListFooterComponent={
          <>
            {rows.length > 0 && <RowDivider />}
            {isError && !reply && (
              <LoadFailure text="게시글을 불러오지 못했습니다." onRetry={() => void refetch()} />
            )}
            <PageNavigator
              totalItem={reply?.page?.contents_total}
              currentPage={reply?.page?.current ?? page}
              movePagination={movePage}
            />
          </>
        }
        isRefreshing={isRefetching}
        // Pulling the list down reloads the first page. On any other page, it opens the first one.
        onRefresh={() => (page === 1 ? void onRefetch() : onChangePage(1))}
        onScroll={onScroll}
      />
      <FloatingWriteButton
        direction={floatingButtonMode ?? direction}
        onPressScrollTop={scrollToTop}
        onPressWriteButton={onPressWriteButton}
      />
    </>
  );
}
