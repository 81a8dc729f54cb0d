/*
 * Renders one comment from top to bottom: heading, text, photo, link card and buttons, where the
 * middle three appear only if the comment has them. `CommentItem` hands its whole props on to the
 * heading and the buttons, which pick what they need. Nothing here holds state or changes the
 * comment. Likes and the menu go to the handlers with the IDs of the comment and its author, while
 * a tap on the photo navigates directly.
 */
import { StyleSheet, View } from 'react-native';

import { AUTH_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { IMAGE_SLIDER } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { UserInfoRow } from '@/posts/badges/UserInfoRow';
import type { CommunityComment, YesNo } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10, hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { TitledPostText } from '../post/body/blocks';
import { LinkCard } from '../post/body/LinkCard';
import { getLikeButtonLabel, LikeButtonContent } from '../post/LikeButtonContent';

const GREY = Colors.base.grey600;

export type CommentHandlers = {
  /**
   * With `null`, no comment counts as the user's own, because the comparison with `id_user` is
   * strict.
   */
  myUserId: number | null;
  /** The user ID of the post's author. */
  contentUserId?: number;
  /**
   * `likeYn` is the state before the tap, not the wanted one: 'Y' means that the comment is
   * already liked.
   */
  handleCommentLikePress: (commentId: number, likeYn: YesNo, authorId: number) => void;
  handleMoreButtonClick: (commentId: number, authorId: number) => void;
};

type Props = CommentHandlers & {
  /**
   * The source of all that is shown, including the like state and the counts. A new count or like
   * appears only when the parent passes a changed comment.
   */
  comment: CommunityComment;
  /** If this is missing, the comment has no reply button. */
  onReply?: () => void;
  onTextPress?: () => void;
};

/** A comment, a reply or a best comment, without background and margins. */
export function CommentItem(props: Props) {
  // Empty strings count as missing, so a comment with only a photo shows no empty text block.
  // `onTextPress` covers the text alone; the photo, the link and the buttons have their own
  // reactions.
  const { comment: text, image_url, link, link_title, link_image } = props.comment;
  return (
    <View style={styles.item}>
      <CommentHeading {...props} />
      {!!text && <TitledPostText content={text} onPress={props.onTextPress} />}
      {!!image_url && (
        <EventButton
          aria-label="댓글 사진 크게 보기"
          hitSlop={hitSlop20}
          style={styles.photo}
          onPress={() => navigate(IMAGE_SLIDER, { imageList: [image_url] })}
        >
          <CachedImage source={{ uri: image_url }} resizeMode="cover" style={styles.photo} />
        </EventButton>
      )}
      {!!link && <LinkCard link={link} title={link_title} image={link_image} />}
      <CommentButtons {...props} />
    </View>
  );
}

/** Says who has written the comment, and when. */
function CommentHeading({ comment, myUserId, contentUserId }: Props) {
  const { id_user, nickname, user_brand, auth, user_level, created } = comment;
  // The user's own label takes precedence over the author mark. If `id_user`, `myUserId` and
  // `contentUserId` are all 7, only the own label appears. If `myUserId` is 8 instead, the author
  // mark appears.
  const isMine = id_user === myUserId;
  return (
    <View style={[styles.line, useIsNarrow() && wrapped]}>
      <UserInfoRow nickname={nickname} userBrands={user_brand?.map(({ image }) => image)} />
      {auth === AUTH_TYPE.NORMAL && <Typography.L12 color={GREY}>{`Lv.${user_level ?? ''}`}</Typography.L12>}
      {!isMine && id_user === contentUserId && (
        <Icon name="author_mark" size={20} accessibilityLabel="글쓴이" />
      )}
      {isMine && <Typography.L11 color={Colors.primary.red_kavrin}>내 댓글</Typography.L11>}
      <Typography.L12 color={Colors.base.grey500} style={styles.end}>
        <ElapsedTime since={created} />
      </Typography.L12>
    </View>
  );
}

/** The like button, the reply button and the menu button. */
function CommentButtons({ comment, onReply, handleCommentLikePress, handleMoreButtonClick }: Props) {
  const { id_comment_info: id, id_user, like_yn, like_cnt, reply_cnt } = comment;
  // The screen reader label and the visible content both use this object, so they can't disagree.
  // For the reply button, a count of 3 shows "3", while 0 or a missing count shows the invitation
  // to write instead. `useIsNarrow()` is a hook, so keep it as the first operand of `&&`, where it
  // runs on every render.
  const like = { isLiked: like_yn === 'Y', count: like_cnt };
  return (
    <View style={[styles.line, styles.controls, useIsNarrow() && [wrapped, styles.closeControls]]}>
      <EventButton
        aria-label={getLikeButtonLabel('댓글', like)}
        hitSlop={hitSlop10}
        style={styles.line}
        onPress={() => handleCommentLikePress(id, like_yn, id_user)}
      >
        <LikeButtonContent {...like} />
      </EventButton>
      {onReply && (
        <EventButton
          aria-label={reply_cnt ? `대댓글 ${reply_cnt}개, 댓글 달기` : '댓글 달기'}
          hitSlop={hitSlop10}
          style={styles.line}
          onPress={onReply}
        >
          <Icon name="comment" size={16} color={GREY} />
          <Typography.L12 color={GREY}>{reply_cnt || '댓글 달기'}</Typography.L12>
        </EventButton>
      )}
      <EventButton
        aria-label="댓글 메뉴"
        hitSlop={hitSlop20}
        style={[styles.more, styles.end]}
        onPress={() => handleMoreButtonClick(id, id_user)}
      >
        <Icon name="more" size={18} color={Colors.base.grey500} />
      </EventButton>
    </View>
  );
}

/**
 * Later entries in a style array win: `controls` raises the gap of `line` from 4 to 20, and
 * `closeControls` lowers it to 8 between buttons on narrow screens. `end` takes up the free space
 * on its left, which pushes the time and the menu button to the right edge.
 */
const styles = StyleSheet.create({
  item: { flexGrow: 1, flexShrink: 1, gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 20 },
  controls: { gap: 20 },
  closeControls: { columnGap: 8 },
  end: { flexShrink: 0, marginLeft: 'auto' },
  photo: { width: 66, height: 66, borderRadius: 4 },
  more: { width: 24, height: 24, alignItems: 'flex-end', justifyContent: 'center' },
});
