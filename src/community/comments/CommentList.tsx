import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { COMMENTS_PER_PAGE } from '@/posts/communityDetailApi';
import { flattenComments } from '@/posts/postFacts';
import type { CommentPage, CommunityComment } from '@/posts/types';
import { Icon } from '@/ui/icons/Icon';
import { LongList } from '@/ui/lists/LongList';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { Typography } from '@/ui/text/Typography';

import { CommentItem, type CommentHandlers } from './CommentItem';

export const COMMENTS_FAILED = '댓글을 불러오지 못했습니다.';

type ListProps = CommentHandlers & {
  /** Opens the screen with the comment and its replies. */
  handleCommentDetailClick?: (commentId: number) => void;
  /** Runs after a tap on the reply button. If this is missing, the button calls `handleCommentDetailClick`. */
  handleReplyPress?: () => void;
};

type Props = ListProps & {
  commentData?: Partial<CommentPage>;
  /** If this is missing, the list has no page links. */
  handleCommentPageMove?: (page: number) => void;
};

/** One page of comments, each with its replies below it. */
export function CommentList({ commentData, handleCommentPageMove, ...rest }: Props) {
  if (!commentData?.infos?.length) return null;
  const { infos, total_comment_count: total = 0, current_page = 1 } = commentData;
  const rows = infos.flatMap((mainComment) => {
    const commentAndReplies = flattenComments([mainComment]);
    return commentAndReplies.map((comment) => (
      <CommentRow
        key={comment.id_comment_info}
        {...rest}
        comment={comment}
        mainCommentId={mainComment.id_comment_info}
      />
    ));
  });
  return (
    <LongList key={current_page} rows={rows}>
      {handleCommentPageMove && total >= COMMENTS_PER_PAGE && (
        <PageNavigator
          totalItem={total}
          currentPage={current_page}
          itemPerPage={COMMENTS_PER_PAGE}
          movePagination={handleCommentPageMove}
        />
      )}
    </LongList>
  );
}

/** For a reply, `mainCommentId` is the comment that it answers. For any other comment, it is the comment's own ID. */
type RowProps = ListProps & { comment: CommunityComment; mainCommentId: number };

/** A comment or a reply. `memo` prevents that all rows render again when the user likes one comment. */
const CommentRow = memo(function CommentRow({
  comment,
  mainCommentId,
  handleCommentDetailClick,
  handleReplyPress,
  ...handlers
}: RowProps) {
  const isReply = comment.id_comment_info !== mainCommentId;
  const style = [styles.row, isReply && styles.reply];
  const openThread = handleCommentDetailClick && (() => handleCommentDetailClick(mainCommentId));
  const content = (
    <>
      {isReply && <Icon name="reply" size={18} color={Colors.base.grey400} accessibilityLabel="대댓글" />}
      {comment.report_delete_yn === 'Y' ? (
        <Typography.D14 color={Colors.base.grey500} style={styles.hidden}>
          신고에 의해 숨김 처리된 댓글입니다.
        </Typography.D14>
      ) : (
        <CommentItem
          {...handlers}
          comment={comment}
          onReply={isReply ? undefined : (handleReplyPress ?? openThread)}
          onTextPress={openThread}
        />
      )}
    </>
  );
  if (!openThread) return <View style={style}>{content}</View>;
  // The row can be tapped, but is no button for screen readers: they could not find the buttons inside it. Users of a
  // screen reader open the thread with the reply button.
  return (
    <Pressable accessible={false} tabIndex={-1} style={style} onPress={openThread}>
      {content}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 8,
    paddingTop: 14,
    paddingBottom: 10,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
  reply: { backgroundColor: Colors.base.grey100 },
  hidden: { marginBottom: 4 },
});
