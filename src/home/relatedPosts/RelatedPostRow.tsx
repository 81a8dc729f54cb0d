/*
 * Draws one post as a pressable row: badges and counts on top, then the title, reply count and
 * author, with a picture if there is one. A press opens the post's detail screen, and all data
 * comes from `item`.
 */
import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { AuthorRow } from '@/posts/badges/AuthorRow';
import { PostMetaLine } from '@/posts/badges/PostMetaLine';
import { TopicBadgeRow } from '@/posts/badges/TopicBadge';
import type { GradeReviewItem } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow, useMaxLines, wrapped } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

/** A post in the list of posts about one car. */
export function RelatedPostRow({ item }: { item: GradeReviewItem }) {
  const { type, nickname } = item;
  // `from` has the same value that `RelatedPostHeader` passes to the login and the editor.
  const openPost = () =>
    navigate(COMMUNITY_DETAIL, {
      type,
      typeName: item.type_name,
      contentId: item.id_contents,
      from: 'interest_car_community',
    });
  // `useIsNarrow` and `useMaxLines` are hooks called inside the JSX, so they must stay outside
  // conditional parts to run in the same order on every render. A post with an empty title shows
  // its contents instead. The `!!` matters: a bare 0 replies would be rendered as text outside a
  // text component, which React Native rejects.
  return (
    <EventButton style={styles.row} onPress={openPost}>
      <View style={[styles.top, useIsNarrow() && wrapped]}>
        <TopicBadgeRow
          isHot={item.is_hot}
          isCarTag={item.is_car_tag}
          type={type}
          rating={item.rating}
          price={item.price}
          stuffName={item.stuff_name}
          nickname={nickname}
        />
        <PostMetaLine like={item.like_cnt} views={item.view_cnt} postDate={item.created} />
      </View>
      <View style={styles.body}>
        <View style={styles.column}>
          <View style={styles.titleLine}>
            <Typography.P14 numberOfLines={useMaxLines(1)} style={styles.title}>
              {item.title || item.contents}
            </Typography.P14>
            {!!item.reply_cnt && (
              <Typography.P14 isBold color={Colors.primary.red_kavrin}>
                {item.reply_cnt}
              </Typography.P14>
            )}
          </View>
          <AuthorRow
            isRecall={type === COMMUNITY_TOPIC_TYPE.recall}
            lv={item.user_level}
            nickname={nickname}
            userBrand={item.user_brand}
          />
        </View>
        {!!item.image_url && (
          <CachedImage source={{ uri: item.image_url }} resizeMode="cover" style={styles.picture} />
        )}
      </View>
    </EventButton>
  );
}

/**
 * `flexShrink` lets a long title give way to the reply count beside it. The column takes the width
 * that the picture leaves, which is all but 36 + 12 = 48.
 */
const styles = StyleSheet.create({
  row: {
    paddingVertical: 16,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey300,
  },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  body: { flexDirection: 'row', alignItems: 'center', marginTop: 8 },
  column: { flex: 1, gap: 8 },
  titleLine: { flexDirection: 'row', gap: 4 },
  title: { flexShrink: 1 },
  picture: { width: 36, height: 36, marginLeft: 12, borderRadius: 2 },
});
