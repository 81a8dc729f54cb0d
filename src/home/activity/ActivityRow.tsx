import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { COMMENT_DETAIL, COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { AuthorRow } from '@/posts/badges/AuthorRow';
import { PostMetaLine } from '@/posts/badges/PostMetaLine';
import { TopicBadgeRow } from '@/posts/badges/TopicBadge';
import type { Rating, UserBrand, YesNo } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

export type ActivityRowProps = {
  type: number;
  typeName: string;
  contentId: number;
  isContent?: boolean;
  isComment?: boolean;
  isLike?: boolean;
  isHot?: YesNo;
  isCarTag?: YesNo;
  rating?: Rating | null;
  price?: string | number | null;
  stuffName?: string | null;
  nickname?: string;
  likeCount?: number;
  viewCount?: number;
  replyCount?: number;
  created?: string;
  /** The title of the post, or the text of the comment. */
  title?: string;
  /** For a comment: the title of the post to which it belongs. */
  subTitle?: string;
  imageUrl?: string;
  commentId?: number;
  /** For a reply to another comment: the ID of that comment. */
  mainCommentId?: number | null;
  /** The ID of the post's author. Only needed for comments on stock inquiries. */
  contentUserId?: number;
  auth?: string;
  level?: number;
  userBrand?: UserBrand[];
};

/** Opens the post of a row. If the row is a comment, this opens the comment with its replies instead. */
function openPostOrComment(row: ActivityRowProps): void {
  const { type, typeName, contentId, contentUserId } = row;
  if (!row.isComment) {
    navigate(COMMUNITY_DETAIL, { type, typeName, contentId, from: 'myactivity' });
    return;
  }
  // The screen can't show a reply alone. For a reply, open the comment to which it belongs.
  const commentId = row.mainCommentId || row.commentId;
  navigate(COMMENT_DETAIL, { type, contentId, commentId, contentUserId, isFromMyActivity: true });
}

/** A row in the lists of the member's activity: a post or a comment by the member, or a post that the member likes. */
export function ActivityRow(row: ActivityRowProps) {
  const { type, isHot, isCarTag, rating, price, stuffName, nickname, title, replyCount, imageUrl } = row;
  return (
    <EventButton style={styles.row} onPress={() => openPostOrComment(row)}>
      <View style={[styles.top, useIsNarrow() && wrapped]}>
        <TopicBadgeRow {...{ type, isHot, isCarTag, rating, price, stuffName, nickname }} />
        <View>
          <PostMetaLine like={row.likeCount ?? 0} views={row.viewCount} postDate={row.created ?? ''} />
        </View>
      </View>
      <View style={styles.body}>
        <View style={styles.texts}>
          {row.isComment ? (
            <>
              <Typography.D14 numberOfLines={2}>{title}</Typography.D14>
              <Typography.P12 numberOfLines={1} color={Colors.base.grey600}>
                {`게시글 [${row.subTitle ?? ''}]`}
              </Typography.P12>
            </>
          ) : (
            <Typography.D14>
              {title}{' '}
              {!!replyCount && (
                <Typography.D14 isBold color={Colors.primary.red_kavrin}>
                  {replyCount}
                </Typography.D14>
              )}
            </Typography.D14>
          )}
          {row.isLike && (
            <AuthorRow
              isRecall={type === COMMUNITY_TOPIC_TYPE.recall}
              auth={row.auth}
              lv={row.level}
              nickname={nickname}
              userBrand={row.userBrand}
            />
          )}
        </View>
        {!!imageUrl && <CachedImage source={{ uri: imageUrl }} resizeMode="cover" style={styles.thumbnail} />}
      </View>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  row: {
    paddingHorizontal: 20,
    paddingVertical: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey150,
  },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  body: { flexDirection: 'row', marginTop: 10 },
  texts: { flex: 1, gap: 6 },
  thumbnail: { width: 36, height: 36, marginLeft: 12, borderRadius: 2 },
});
