import { StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { stacked, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { HIDDEN_POST, PostCounter, PostThumbnail, PostAuthor, type PostItem } from './postItemParts';
import { TagList } from '../badges/TagList';

/** The space around the cafe's name in which a tap also opens the cafe. */
const FORUM_HIT_SLOP = { top: 12, bottom: 16, left: 20, right: 20 };

type Props = {
  item: PostItem;
  listClickEvents?: EventDescriptor[];
  forumClickEvents?: EventDescriptor[];
  onPressItem?: () => void;
  onPressForumName?: () => void;
  isNoticeList?: boolean;
  isForumNameVisible?: boolean;
  isNicknameVisible?: boolean;
  isTagVisible?: boolean;
  /** True if the card is the heading of the post's own screen. */
  isReadOnly?: boolean;
};

/** Shows a post in a list, or as the heading of the post's own screen. `PostListRow` is the smaller form for lists. */
export function PostCard(props: Props) {
  const { item, listClickEvents, onPressItem, isReadOnly } = props;
  const content = (
    <>
      {item.report_delete_yn === 'Y' ? (
        <Typography.H24 color={Colors.base.grey400}>{HIDDEN_POST}</Typography.H24>
      ) : (
        <PostCardBody {...props} />
      )}
      <PostStatusLine {...props} />
    </>
  );
  // If a tap does nothing, the card must not be a button, because screen readers would announce one.
  const isPressable = !!onPressItem || !!listClickEvents?.length;
  if (!isPressable) return <View style={styles.card}>{content}</View>;
  return (
    <EventButton
      events={listClickEvents}
      activeOpacity={isReadOnly ? 1 : 0.5}
      style={styles.card}
      onPress={onPressItem}
    >
      {content}
    </EventButton>
  );
}

/** Shows the tags, the title and the author of a post, with its first picture on the right. */
function PostCardBody({
  item,
  isNoticeList,
  isNicknameVisible = true,
  isTagVisible = true,
  isReadOnly,
}: Props) {
  const { tag, title, image } = item;
  return (
    <View style={[styles.body, useIsNarrow() && stacked]}>
      <View style={styles.column}>
        {isTagVisible && !isEmpty(tag) && <TagList tagList={tag} styles={styles.tags} />}
        {isNoticeList && <Typography.P14>{title}</Typography.P14>}
        {!isNoticeList && !!title && (
          <Typography.H24 role={isReadOnly ? 'heading' : undefined} style={styles.title}>
            {title}
          </Typography.H24>
        )}
        {isNicknameVisible && <PostAuthor item={item} />}
      </View>
      {!isReadOnly && !!image?.[0] && <PostThumbnail uri={image[0]} count={image.length} />}
    </View>
  );
}

/** Shows the cafe and the age of the post on the left, and its views, likes and comments on the right. */
function PostStatusLine({ item, forumClickEvents, onPressForumName, isForumNameVisible = true }: Props) {
  const forumAndTime = (
    <>
      {isForumNameVisible && !!item.forum?.title && (
        <Typography.L12 color={Colors.base.grey600} numberOfLines={1} style={styles.forum}>
          {`${item.forum.title} · `}
        </Typography.L12>
      )}
      <Typography.L12 color={Colors.base.grey400}>
        <ElapsedTime since={item.created} />
      </Typography.L12>
    </>
  );
  return (
    <View style={[styles.status, useIsNarrow() && wrapped]}>
      {onPressForumName ? (
        <EventButton
          accessibilityRole="link"
          events={forumClickEvents}
          hitSlop={FORUM_HIT_SLOP}
          style={styles.origin}
          onPress={onPressForumName}
        >
          {forumAndTime}
        </EventButton>
      ) : (
        <View style={styles.origin}>{forumAndTime}</View>
      )}
      <View style={styles.counters}>
        <PostCounter icon="view" count={item.view_cnt} />
        <PostCounter icon="like" count={item.like_cnt} />
        <PostCounter icon="comment" count={item.reply_cnt} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingTop: 20, paddingHorizontal: 20, paddingBottom: 16, backgroundColor: Colors.base.white },
  body: { flexDirection: 'row', columnGap: 10 },
  column: { flex: 1 },
  tags: { marginBottom: 6 },
  title: { marginVertical: 8 },
  status: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 24,
    marginTop: 12,
  },
  origin: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 2 },
  forum: { flexShrink: 1 },
  counters: { flexDirection: 'row', gap: 10 },
});
