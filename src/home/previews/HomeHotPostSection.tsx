/*
 * Loads a preview of the hot community posts, drops those that the user has blocked, and shows the
 * rest as rows that open the post. The title opens the full list in the community tab. The loaded
 * value has three states: null shows the failure section, a value that isn't there yet shows grey
 * placeholder rows, and a list shows the posts. Each tap navigates first and then logs an event
 * under the same event name.
 */
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import { COMMUNITY, COMMUNITY_DETAIL, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { useBlockedPostFilterByPage } from '@/posts/lists/useBlockedPostFilter';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { TitledSection } from '@/ui/layout/TitledSection';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { ElapsedTime } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

import { useFetchHotPostPreviewList } from '../homePreviewHooks';
import { SectionFailure } from '../SectionFailure';
import type { HotPostPreviewItem } from '../types';

const TITLE = 'HOT글';
const EVENT = 'home_community_hot_click';

/**
 * The parameters are nested: the outer `screen` picks the tab, and the inner one picks the screen
 * in it, which receives `tabType` and `from`.
 */
function openHotPostList(): void {
  const params = { tabType: 'hot', from: 'home_hot' };
  openTab({ screen: TAB_COMMUNITY, params: { screen: COMMUNITY, params } });
  logAction(EVENT, 'HOT글 리스트');
}

/**
 * The detail screen gets both `type` and `id_contents`, the same pair that identifies a row in the
 * list.
 */
function openPost({ type, type_name, id_contents }: HotPostPreviewItem): void {
  navigate(COMMUNITY_DETAIL, { type, typeName: type_name, contentId: id_contents, from: 'home' });
  logAction(EVENT, 'HOT글');
}

/** The section of the home screen with the most popular posts of the community. */
export function HomeHotPostSection() {
  const loadedPosts = useFetchHotPostPreviewList();
  // Removes blocked posts. When the last argument changes, the hook reads again what the user has blocked.
  const { filteredPostList: posts } = useBlockedPostFilterByPage(true, loadedPosts, loadedPosts);
  // React needs the same hooks in each render, so this call must stay above the early returns.
  const isNarrow = useIsNarrow();
  // This check reads the unfiltered value and comes first, so a failed load can't end in the
  // endless placeholder below.
  if (loadedPosts === null) return <SectionFailure title={TITLE} />;
  if (!posts) return <HomeHotPostSkeleton />;
  // The key joins both fields, for example `13/9`, so equal numbers in two types don't collide.
  // The conditions for the icon and the comment count are real booleans: a bare 0 or '' directly
  // inside a `View` is an error in React Native. On narrow screens the later styles win, and the
  // title may take two lines.
  return (
    <TitledSection title={TITLE} isTitlePressable handleTitlePress={openHotPostList}>
      {posts.map((post, index) => (
        <EventButton
          key={`${post.type}/${post.id_contents}`}
          style={[styles.row, index > 0 && styles.lineAbove, isNarrow && [stacked, styles.tallRow]]}
          onPress={() => openPost(post)}
        >
          <View style={[styles.post, isNarrow && styles.wrappedPost]}>
            <Typography.L11 isBold color={Colors.base.grey500} style={styles.topic}>
              {post.type_name}
            </Typography.L11>
            <Typography.P13 numberOfLines={isNarrow ? 2 : 1} style={styles.title}>
              {post.title}
            </Typography.P13>
            {Boolean(post.image?.length) && <Icon name="ico_image" size={16} accessibilityLabel="사진" />}
            {post.reply_cnt > 0 && (
              <Typography.L12 color={Colors.primary.red_kavrin}>{post.reply_cnt}</Typography.L12>
            )}
          </View>
          <Typography.L10 color={Colors.base.grey500} style={styles.time}>
            <ElapsedTime since={post.created} />
          </Typography.L10>
        </EventButton>
      ))}
    </TitledSection>
  );
}

/**
 * Seven rows of 44 reserve a height of 308 before the posts arrive. The title has no press handler
 * here, so it becomes a button only with the loaded list.
 */
function HomeHotPostSkeleton() {
  return (
    <TitledSection title={TITLE}>
      <View aria-busy>
        {Array.from({ length: 7 }, (_, row) => (
          <View key={row} style={[styles.row, styles.lineBelow]}>
            <View style={styles.post}>
              <Skeleton width={39} height={11} />
              <Skeleton width={132} height={13} />
            </View>
            <Skeleton width={34} height={11} />
          </View>
        ))}
      </View>
    </TitledSection>
  );
}

/**
 * `row` sets only the colour of the line, and `lineAbove` or `lineBelow` gives it a width. `title`
 * may shrink, so a long title is cut off and leaves room for the icon and the comment count.
 * `wrappedPost` must come after `post` in the style array to undo its `flex: 1`.
 */
const styles = StyleSheet.create({
  row: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderColor: Colors.base.grey150,
  },
  lineAbove: { borderTopWidth: 1 },
  lineBelow: { borderBottomWidth: 1 },
  post: { flex: 1, paddingRight: 10, flexDirection: 'row', alignItems: 'center', gap: 4 },
  tallRow: { paddingVertical: 12 },
  wrappedPost: { flex: 0, flexWrap: 'wrap' },
  topic: { marginRight: 4 },
  title: { flexShrink: 1 },
  time: { minWidth: '12%', textAlign: 'right' },
});
