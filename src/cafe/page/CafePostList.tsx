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
  onDataInit: () => void;
};

/**
 * The posts of a cafe, below the cafe's info block. The user turns the pages of the list. In the app, the server can
 * switch on an endless list instead. `onDataInit` loads the cafe and the first page of its posts.
 */
export function CafePostList({ ref, forumId, onScroll, onDataInit }: Props) {
  const dispatch = useAppDispatch();
  const cafe = useAppSelector(({ forum }) => forum.forumInfoData);
  const notice = useAppSelector(({ forum }) => forum.forumNoticeData);
  // While the cafe or its notice is loading, the store still contains the old data, maybe those of another cafe.
  const hasInfo = useAppSelector(
    ({ forum }) =>
      forum.isForumNoticeDataFetched && !forum.isForumNoticeDataFetching && !forum.isForumInfoDataFetching,
  );
  const isAppending = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailInfiniteFetching);
  const isEndless = useAppSelector(hasEndlessPostList);
  const pages = useAppSelector(({ newCommunity }) => newCommunity.forumDetailPageData);
  const { current = 1, total = 0 } = pages;
  const posts = useVisiblePosts(isEndless);
  /** The page that the user has turned to, until its posts are shown. */
  const requestedPage = useRef<number>(undefined);
  useLoadingOverlay(isAppending);

  const hasFailed = useAppSelector(({ forum, newCommunity }) =>
    [forum.forumInfoErrorData, forum.forumNoticeErrorData, newCommunity.forumDetailErrorData].some(
      (error) => !isEmpty(error),
    ),
  );

  const isInfoShown = cafe.id === forumId && hasInfo;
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
    // Another post may be open below this cafe. The new post must open above the cafe, so that "back" returns to the
    // cafe.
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

  /** After the user has turned the page, the list scrolls past the info block to the first post. */
  function scrollToFirstPost(infoBlockHeight: number): void {
    const hasTurnedPage = requestedPage.current !== undefined;
    if (hasTurnedPage && posts!.length > 1) {
      ref.current?.scrollToOffset({ offset: infoBlockHeight, animated: true });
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
        <View onLayout={({ nativeEvent }) => scrollToFirstPost(nativeEvent.layout.height)}>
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

/** Returns the posts that the user has not blocked. Undefined while they load. */
function useVisiblePosts(isEndless: boolean): CommunityPostSummary[] | undefined {
  'use no memo'; // The remote flag can change without a change of props or state, so read it in every render.
  const loaded = useAppSelector(({ newCommunity }) => newCommunity.forumDetailList);
  const isFetched = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);
  const isFiltered = !isEndless || getRemoteBooleanValue('block_user_feature');
  // The third argument makes the hook read the blocked IDs again for every new list. The user may block an author in a
  // post, and return to this list before the server has confirmed that.
  const { filteredPostList } = useBlockedPostFilterByPage(isFetched, loaded, loaded);

  if (!isFetched) return undefined;
  return isFiltered ? filteredPostList : loaded;
}
