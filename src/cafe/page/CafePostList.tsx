import { useRef, type RefObject } from 'react';
import { View, type FlatList, type FlatListProps } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { pushOnce } from '@/core/navigation/navigation';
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
import { hasEndlessPosts } from '../reloadCafe';

type Props = Pick<FlatListProps<CommunityPostSummary>, 'onScroll'> & {
  ref: RefObject<FlatList<CommunityPostSummary> | null>;
  forumId: number;
  onDataInit: () => void;
};

/** The cafe's info block over its posts. They come page by page, or endlessly where the service switches that on. */
export function CafePostList({ ref, forumId, onScroll, onDataInit }: Props) {
  const dispatch = useAppDispatch();
  const cafe = useAppSelector(({ forum }) => forum.forumInfoData);
  const notice = useAppSelector(({ forum }) => forum.forumNoticeData);
  // During a load the record and the notice that are held are outdated, or those of the cafe before.
  const hasInfo = useAppSelector(
    ({ forum }) =>
      forum.isForumNoticeDataFetched && !forum.isForumNoticeDataFetching && !forum.isForumInfoDataFetching,
  );
  const isAppending = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailInfiniteFetching);
  const isEndless = useAppSelector(hasEndlessPosts);
  // The page is that of the posts which are held, whoever has asked for them.
  const pages = useAppSelector(({ newCommunity }) => newCommunity.forumDetailPageData);
  const { current = 1, total = 0 } = pages;
  const posts = useShownPosts(isEndless);
  /** Until it is there. */
  const chosenPage = useRef<number>(undefined);
  useLoadingOverlay(isAppending);

  const hasFailed = useAppSelector(({ forum, newCommunity }) =>
    [forum.forumInfoErrorData, forum.forumNoticeErrorData, newCommunity.forumDetailErrorData].some(
      (error) => !isEmpty(error),
    ),
  );

  const isInfoShown = cafe.id === forumId && hasInfo;
  if (!isInfoShown || !posts) {
    const retry = () => (isInfoShown && chosenPage.current ? choosePage(chosenPage.current) : onDataInit());
    return (
      <LoadingOrFailure
        query={{ isError: hasFailed, refetch: retry }}
        failureText="카페를 불러오지 못했습니다."
        placeholder={<CommunityListSkeleton />}
      />
    );
  }

  function openPost({ type, id_contents }: PostItem): void {
    // Another post may have led to the cafe.
    pushOnce(COMMUNITY_DETAIL, { type, contentId: id_contents, from: 'forum' });
    const action = '카페 게시글 상세 클릭';
    sendLogEvent(
      { airbridge: 'cafe_detail_post_click', braze: 'cafe_detail_post_click' },
      { airbridge: { action, screen: 'cafe' }, braze: { action, cafeId: forumId } },
    );
  }

  function choosePage(page: number): void {
    chosenPage.current = page;
    dispatch(handleForumDetailListLoadAction({ id_forum: forumId, page }));
  }

  /** A chosen page opens at its first post, below the info block. */
  function skipInfoBlock(offset: number): void {
    if (chosenPage.current && posts!.length > 1) ref.current?.scrollToOffset({ offset, animated: true });
    chosenPage.current = undefined;
  }

  return (
    <PagedList
      ref={ref}
      data={posts}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <PostListRow item={item} onPressItem={() => openPost(item)} />}
      ItemSeparatorComponent={RowDivider}
      ListHeaderComponent={
        <View onLayout={({ nativeEvent }) => skipInfoBlock(nativeEvent.layout.height)}>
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
              movePagination={choosePage}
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

/** The posts without those that the reader has blocked. Nothing while they load. */
function useShownPosts(isEndless: boolean): CommunityPostSummary[] | undefined {
  'use no memo'; // The remote flag is no state of React's: it must be read at every render.
  const loaded = useAppSelector(({ newCommunity }) => newCommunity.forumDetailList);
  const isFetched = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);
  const isFiltered = !isEndless || getRemoteBooleanValue('block_user_feature');
  // The blocks are read for every new list: whoever blocks an author may be back here before the answer.
  const { filteredPostList } = useBlockedPostFilterByPage(isFetched, loaded, loaded);

  if (!isFetched) return undefined;
  return isFiltered ? filteredPostList : loaded;
}
