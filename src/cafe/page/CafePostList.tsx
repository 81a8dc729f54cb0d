import { useRef, type RefObject } from 'react';
import { View, type FlatList, type FlatListProps } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { pushUnlessFocused } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';
import {
  handleForumDetailInfiniteListLoadAction,
  handleForumDetailListLoadAction,
} from '@/posts/communitySearchSlice';
import { CommunityListSkeleton } from '@/posts/lists/CommunityListSkeleton';
import { EmptyListMessage, RowDivider } from '@/posts/lists/listParts';
import type { PostItem } from '@/posts/lists/postItemParts';
import { PostListRow } from '@/posts/lists/PostListRow';
import { useBlockedPostFilterByPage } from '@/posts/lists/useBlockedPostFilter';
import type { CommunityPostSummary } from '@/posts/types';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { PagedList } from '@/ui/lists/PagedList';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { CafeInfoHeader } from './CafeInfoHeader';
import { hasEndlessPostList } from '../reloadCafe';

type Props = Pick<FlatListProps<CommunityPostSummary>, 'onScroll'> & {
  ref: RefObject<FlatList<CommunityPostSummary> | null>;
  forumId: number;
  /** Loads the cafe and its posts again. */
  onDataInit: () => void;
};

/** The posts of a cafe, with information about the cafe above them. */
export function CafePostList({ ref, forumId, onScroll, onDataInit }: Props) {
  const dispatch = useAppDispatch();
  const cafe = useAppSelector(({ forum }) => forum.forumInfoData);
  const notice = useAppSelector(({ forum }) => forum.forumNoticeData);
  // The list waits for the answer about the notice, because the posts would move down if it appeared later. If that
  // request fails, the posts appear without a notice.
  const isInfoLoading = useAppSelector(
    ({ forum }) => forum.isForumNoticeDataFetching || forum.isForumInfoDataFetching,
  );
  const isAppending = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailInfiniteFetching);
  // An endless list loads more posts at its end. Other lists have page numbers below them.
  const isEndless = useAppSelector(hasEndlessPostList);
  const pages = useAppSelector(({ newCommunity }) => newCommunity.forumDetailPageData);
  const { current = 1, total = 0 } = pages;
  const posts = useUnblockedPosts(isEndless);
  /** The page number that the user has tapped. Undefined again when the posts of that page are visible. */
  const requestedPage = useRef<number>(undefined);
  useLoadingOverlay(isAppending);

  const hasFailed = useAppSelector(({ forum, newCommunity }) =>
    [forum.forumInfoErrorData, newCommunity.forumDetailErrorData].some((error) => !isEmpty(error)),
  );

  const isInfoShown = cafe.id === forumId && !isInfoLoading;
  if (!isInfoShown || !posts) {
    const retry = () => {
      const hasOnlyPageFailed = isInfoShown && requestedPage.current;
      if (hasOnlyPageFailed) turnToPage(requestedPage.current!);
      else onDataInit();
    };
    return (
      <LoadingOrFailure
        query={{ isError: hasFailed, refetch: retry }}
        failureText="카페를 불러오지 못했습니다."
        placeholder={<CommunityListSkeleton />}
      />
    );
  }

  function openPost({ type, id_contents }: PostItem): void {
    // The open screens may be: post, cafe. The new post must open on top (post, cafe, post), so that the back button
    // returns to the cafe.
    pushUnlessFocused(COMMUNITY_DETAIL, { type, contentId: id_contents, from: 'forum' });
    const action = '카페 게시글 상세 클릭';
    sendLogEvent(
      { airbridge: 'cafe_detail_post_click', braze: 'cafe_detail_post_click' },
      { airbridge: { action, screen: 'cafe' }, braze: { action, cafeId: forumId } },
    );
  }

  function turnToPage(page: number): void {
    requestedPage.current = page;
    dispatch(handleForumDetailListLoadAction({ id_forum: forumId, page }));
  }

  /** If the user has just tapped a page number, scrolls past the information about the cafe to the first post. */
  function scrollToPostsAfterPageChange(headerHeight: number): void {
    const hasTurnedPage = requestedPage.current !== undefined;
    if (hasTurnedPage && posts!.length > 1) {
      ref.current?.scrollToOffset({ offset: headerHeight, animated: true });
    }
    requestedPage.current = undefined;
  }

  return (
    <PagedList
      ref={ref}
      data={posts}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <PostListRow item={item} onPressItem={() => openPost(item)} />}
      ItemSeparatorComponent={RowDivider}
      ListHeaderComponent={
        <View onLayout={({ nativeEvent }) => scrollToPostsAfterPageChange(nativeEvent.layout.height)}>
          <CafeInfoHeader item={{ ...cafe, id: forumId }} noticeItem={notice} onNavigateToDetail={openPost} />
        </View>
      }
      ListEmptyComponent={<EmptyListMessage>게시글이 없습니다.</EmptyListMessage>}
      ListFooterComponent={
        isEndless ? undefined : (
          <>
            {posts.length > 0 && <RowDivider />}
            <PageNavigator
              totalItem={pages.contents_total}
              currentPage={current}
              movePagination={turnToPage}
            />
          </>
        )
      }
      hasMore={isEndless && current < total}
      onLoadMore={() =>
        dispatch(handleForumDetailInfiniteListLoadAction({ id_forum: forumId, page: current + 1 }))
      }
      onEndReachedThreshold={0.5}
      isRefreshing={isAppending}
      onRefresh={onDataInit}
      onScroll={onScroll}
      removeClippedSubviews={!isWeb}
    />
  );
}

/** Returns the posts of the cafe, without blocked posts and the posts of blocked users. Undefined while they load. */
function useUnblockedPosts(isEndlessList: boolean): CommunityPostSummary[] | undefined {
  // React must not cache the result of `getRemoteBooleanValue`, because it can change at any time.
  'use no memo';
  const loadedPosts = useAppSelector(({ newCommunity }) => newCommunity.forumDetailList);
  const isFetched = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);
  // Lists with page numbers always hide the posts of blocked users. For endless lists, a server setting decides.
  const isFilterOn = !isEndlessList || getRemoteBooleanValue('block_user_feature');
  // The user may have blocked another user meanwhile. So the filter reads the blocked IDs again when new posts
  // have loaded.
  const rereadWhenChanged = loadedPosts;
  const { filteredPostList } = useBlockedPostFilterByPage(isFetched, loadedPosts, rereadWhenChanged);

  if (!isFetched) return undefined;
  return isFilterOn ? filteredPostList : loadedPosts;
}
