/*
 * Shows the best comments as cards with a numbered badge, or a hint if `commentData` is missing or
 * has no `infos`. The parent's handlers go through to each `CommentItem`, but a reply calls
 * `handleCommentDetailClick` with the comment's ID.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { CommentPage } from '@/posts/types';
import { Typography } from '@/ui/text/Typography';

import { CommentItem, type CommentHandlers } from './CommentItem';

type Props = CommentHandlers & {
  commentData?: Partial<CommentPage>;
  handleCommentDetailClick: (commentId: number) => void;
};

/**
 * Numbers start at 1, so the comment at index 0 gets "BEST 1". The ranking is the order of
 * `infos`; nothing is sorted here.
 */
const BestCommentBadge = ({ number }: { number: number }) => (
  <View style={styles.badge}>
    <Typography.L10 isBold color={Colors.base.white}>{`BEST ${number}`}</Typography.L10>
  </View>
);

/** The best comments of a post. If there are none yet, a text explains how a comment becomes one of them. */
export const BestCommentList = ({ commentData, handleCommentDetailClick, ...handlers }: Props) => (
  <View style={styles.box}>
    {commentData?.infos?.length ? (
      commentData.infos.map((comment, index) => (
        <View key={comment.id_comment_info} style={styles.card}>
          <BestCommentBadge number={index + 1} />
          <CommentItem
            {...handlers}
            comment={comment}
            onReply={() => handleCommentDetailClick(comment.id_comment_info)}
          />
        </View>
      ))
    ) : (
      <Typography.L12 color={Colors.base.grey600} style={styles.hint}>
        좋아요 5개를 받으면 베스트 댓글로 선정 (선착순 3명)
      </Typography.L12>
    )}
  </View>
);

/**
 * The badge is positioned outside the card's layout, and its negative offsets let it stick out
 * over the top left corner. The `gap` and the padding of 20 leave room for the 6 points above each
 * card.
 */
const styles = StyleSheet.create({
  box: {
    gap: 20,
    padding: 20,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.grey100,
  },
  card: {
    padding: 16,
    paddingBottom: 10,
    borderRadius: 8,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.06)',
  },
  badge: {
    position: 'absolute',
    top: -6,
    left: -2,
    height: 16,
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: 2,
    backgroundColor: Colors.primary.red_kavrin,
  },
  hint: { textAlign: 'center' },
});
