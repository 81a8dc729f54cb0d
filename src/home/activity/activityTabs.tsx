import type { UseQueryResult } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { StyleSheet, type ScrollViewInstance } from 'react-native';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';
import { Typography } from '@/ui/text/Typography';

import { ActivityRow, type ActivityRowProps } from './ActivityRow';
import { useFetchMyComments, useFetchMyContents, useFetchMyLikes } from '../myPage/myPageQueries';
import type { ActivityPage, ActivityTotal, OwnComment, OwnPost } from '../myPage/types';

const ActivityEmpty = ({ text }: { text: string }) => (
  <Typography.P13 color={Colors.base.grey500} style={styles.empty}>
    {text}
  </Typography.P13>
);

type ListProps<Item> = {
  query: Pick<UseQueryResult<ActivityPage<Item>>, 'data' | 'isLoading' | 'isError' | 'refetch'>;
  /** The field of the reply that contains the number of all items. */
  totalField: ActivityTotal;
  emptyText: string;
  /** Converts an item of the server's reply into the props of its row. */
  toRow: (item: Item) => ActivityRowProps;
  onPageChange: (page: number) => void;
};

/** One page of a list, with buttons to open other pages. */
function ActivityList<Item>({ query, totalField, emptyText, toRow, onPageChange }: ListProps<Item>) {
  const { data, isLoading } = query;
  const list = useRef<ScrollViewInstance>(null);
  useLoadingOverlay(isLoading);

  function showPage(page: number): void {
    onPageChange(page);
    setScrollToTop(list);
  }

  if (!data) return <LoadingOrFailure query={query} failureText="내역을 불러오지 못했습니다." />;
  if (data.infos.length === 0) return <ActivityEmpty text={emptyText} />;
  return (
    <ScrollToTopScrollView scrollRef={list}>
      {data.infos.map(toRow).map((row) => (
        <ActivityRow key={row.commentId ?? row.contentId} {...row} />
      ))}
      <PageNavigator totalItem={data[totalField]} currentPage={data.current_page} movePagination={showPage} />
    </ScrollToTopScrollView>
  );
}

/** The props that the rows of posts and of comments have in common. */
const toPostOrCommentRowProps = (item: OwnPost | OwnComment) => ({
  type: item.type,
  typeName: item.type_name,
  contentId: item.id_contents,
  price: item.price,
  likeCount: item.like_cnt,
  replyCount: item.reply_cnt,
  created: item.created,
});

const toPostRowProps = (post: OwnPost): ActivityRowProps => ({
  ...toPostOrCommentRowProps(post),
  isHot: post.is_hot,
  isCarTag: post.is_car_tag,
  rating: post.rating,
  stuffName: post.stuff_name,
  nickname: post.nick_name,
  viewCount: post.view_cnt,
  title: post.title,
  imageUrl: post.image?.[0],
});

/** The posts that the member has written. */
export function MyContentsTab() {
  const [page, setPage] = useState(1);
  return (
    <ActivityList
      query={useFetchMyContents(page)}
      totalField="total_article_count"
      emptyText="작성한 글이 없습니다."
      toRow={(post) => ({ ...toPostRowProps(post), isContent: true })}
      onPageChange={setPage}
    />
  );
}

export function MyCommentsTab() {
  const [page, setPage] = useState(1);
  const userId = useAppSelector((state) => state.auth.userId) ?? undefined;
  return (
    <ActivityList
      query={useFetchMyComments(page)}
      totalField="total_comment_count"
      emptyText="작성한 댓글이 없습니다."
      toRow={(comment) => ({
        ...toPostOrCommentRowProps(comment),
        isComment: true,
        title: comment.comment,
        subTitle: comment.title,
        imageUrl: comment.image_url,
        commentId: comment.id_comment_info,
        mainCommentId: comment.upper_comment_info_id,
        // The author of the post. Only the author can comment on a stock inquiry, so it must be this member.
        contentUserId: comment.type === COMMUNITY_TOPIC_TYPE.contentsStock ? userId : undefined,
      })}
      onPageChange={setPage}
    />
  );
}

/** The posts that the member likes. */
export function MyLikesTab() {
  const [page, setPage] = useState(1);
  return (
    <ActivityList
      query={useFetchMyLikes(page)}
      totalField="total_likes_count"
      emptyText="좋아요한 글이 없습니다."
      toRow={(post) => ({
        ...toPostRowProps(post),
        isLike: true,
        auth: post.auth,
        level: post.lv,
        userBrand: post.user_brand || undefined,
      })}
      onPageChange={setPage}
    />
  );
}

const styles = StyleSheet.create({ empty: { marginTop: 42, textAlign: 'center' } });
