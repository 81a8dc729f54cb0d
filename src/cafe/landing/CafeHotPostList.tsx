import { StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { HIDDEN_POST, PostThumbnail, PostTitleLine } from '@/posts/lists/postItemParts';
import type { CommunityPostSummary } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton } from '@/ui/layout/Placeholders';
import { autoHeight, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { SectionHeading } from './SectionHeading';

const POST_CLICK_EVENTS = [airbridgeEvent('popular_cafe_post_click', { action: '카페 인기글 게시글 클릭' })];
const THUMBNAIL = { width: 54, height: 54 };
const PLACEHOLDER_COUNT = 5;

/** The most popular posts of all cafes. While `posts` is undefined, the list shows placeholders. */
export function CafeHotPostList({ posts }: { posts: CommunityPostSummary[] | undefined }) {
  const isNarrow = useIsNarrow();
  return (
    <View style={styles.block}>
      <SectionHeading title="카페 인기글" />
      {!posts && <HotPostPlaceholders />}
      {posts?.map((post, index) => (
        <EventButton
          key={post.id_contents}
          events={POST_CLICK_EVENTS}
          style={[styles.row, index > 0 && styles.rule, isNarrow && autoHeight]}
          onPress={() =>
            navigate(COMMUNITY_DETAIL, { type: post.type, contentId: post.id_contents, from: 'popular' })
          }
        >
          {post.report_delete_yn === 'Y' ? (
            <Typography.P14 color={Colors.base.grey400}>{HIDDEN_POST}</Typography.P14>
          ) : (
            <HotPostContent post={post} />
          )}
        </EventButton>
      ))}
    </View>
  );
}

/** Grey boxes in the size of the rows that are loading. */
const HotPostPlaceholders = () => (
  <View accessible role="progressbar" aria-label="불러오는 중">
    {Array.from({ length: PLACEHOLDER_COUNT }, (_, index) => (
      <View key={index} style={[styles.row, index > 0 && styles.rule]}>
        <View style={styles.loadingTexts}>
          <Skeleton width={170} height={16} />
          <Skeleton width={80} height={12} />
        </View>
        <Skeleton {...THUMBNAIL} />
      </View>
    ))}
  </View>
);

/** The title of a post, the name of its cafe, and its first picture. */
const HotPostContent = ({ post }: { post: CommunityPostSummary }) => (
  <>
    <View style={styles.texts}>
      <PostTitleLine item={post} />
      <Typography.L12 color={Colors.base.grey600} numberOfLines={1}>
        {post.forum?.title}
      </Typography.L12>
    </View>
    {!!post.image?.[0] && (
      <PostThumbnail uri={post.image[0]} count={post.image_count ?? 0} size={THUMBNAIL} />
    )}
  </>
);

const styles = StyleSheet.create({
  block: { paddingBottom: 26 },
  row: { height: 74, flexDirection: 'row', alignItems: 'center', columnGap: 10, marginHorizontal: 20 },
  rule: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  texts: { flex: 1, gap: 2 },
  loadingTexts: { flex: 1, gap: 8 },
});
