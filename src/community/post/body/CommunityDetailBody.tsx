/*
 * Puts together the scrollable content of a post: heading, topic body, more photos for a best
 * shot, HOT posts, and then the children. The topic selects a component from `BODIES`, and each of
 * these takes the same props, so this code needs no branches per topic. The heading has two forms,
 * depending on `useForumEnabled`. Loaded HOT posts and the like count come from hooks keyed by the
 * post's id rather than from props.
 */
import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE as TOPIC, type TopicExcept } from '@/core/config/constants';
import { checkDecimal } from '@/core/format';
import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { AuthorRow } from '@/posts/badges/AuthorRow';
import { PostMetaLine } from '@/posts/badges/PostMetaLine';
import { TopicBadgeRow } from '@/posts/badges/TopicBadge';
import { PostCard } from '@/posts/lists/PostCard';
import { isBestShot, isCarTagged } from '@/posts/postFacts';
import { getTabIdxTopicType, useForumEnabled } from '@/posts/postRules';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { BestshotGrid } from './BestshotGrid';
import type { BodyProps } from './boxes';
import { ContentsStockBody } from './ContentsStockBody';
import { FreeTopicBody, PurchasingQuestionBody } from './FreeTopicBody';
import { RecallNoticeBody } from './RecallNoticeBody';
import * as reviews from './reviewBodies';
import { RelatedArticleList } from '../../related/RelatedArticleList';
import type { BodyHandlers } from '../usePostActions';
import { useShownLike, useListBelowPost, type ShownPost } from '../useShownPost';

/**
 * Every body accepts this one type, even if it ignores some of the handlers. A new body must be
 * able to work with these props, or the `satisfies` check on `BODIES` fails to compile.
 */
type Props = BodyProps & BodyHandlers;

/** The component for each topic. The server sends notices and the partner's posts as free topics. */
const BODIES: Record<number, ComponentType<Props> | undefined> = {
  [TOPIC.freeTopic]: FreeTopicBody,
  [TOPIC.purchasingQuestion]: PurchasingQuestionBody,
  [TOPIC.contentsStock]: ContentsStockBody,
  [TOPIC.testDriveReview]: reviews.TestDriveReviewBody,
  [TOPIC.ownerReview]: reviews.OwnerReviewBody,
  [TOPIC.shortReview]: reviews.ShortReviewBody,
  [TOPIC.productReview]: reviews.ProductReviewBody,
  [TOPIC.showroomReview]: reviews.ShowroomReviewBody,
  [TOPIC.serviceCenterReview]: reviews.ServiceCenterReviewBody,
  [TOPIC.carIssue]: reviews.CarIssueBody,
  [TOPIC.recall]: RecallNoticeBody,
} satisfies Record<TopicExcept<'noti' | 'partner'>, ComponentType<Props>>;

/** The scrollable content of a post's screen. The comments are its `children`. */
export function CommunityDetailBody({ children, ...props }: Props & { children: ReactNode }) {
  // `children` is already split off here, so the topic body receives the post and the handlers but
  // not the comments.
  const { post, handleRelatedArticleClick, handleRelatedArticleMoreButtonClick } = props;
  // The number of HOT posts is remote configuration. It limits the loaded list and is also passed
  // on as `count`, and zero switches the section off.
  const hotCount = useRemoteVariables().variables.community.detail.hotArticle.items;
  const { list, hasFailed } = useListBelowPost('communityDetailHotData', post.id_contents);
  const hotPosts = list?.slice(0, hotCount);
  // While the posts load, `hotPosts` is undefined. The list is already shown then, with placeholders.
  const hasNoHotPosts = hotPosts?.length === 0;
  // With a count of 3, an undefined list shows the section, while an empty list or a failed load
  // hides it. The check for zero is needed separately: until the list has loaded, `hotPosts` is
  // undefined and not empty, so the section would otherwise appear first and then vanish.
  const showsHotPosts = !hasFailed && hotCount > 0 && !hasNoHotPosts;
  // The key is not simply `post.type`: `getTabIdxTopicType` also looks at the post. A topic that
  // has no entry gives undefined, and then the area stays empty at its minimum height.
  const Body = BODIES[getTabIdxTopicType(post.type, post)];
  return (
    <>
      <View style={styles.heading}>
        <PostHeading post={post} />
      </View>
      <View style={styles.topic}>{Body && <Body {...props} />}</View>
      {isBestShot(post) && (
        <View style={styles.photos}>
          <Typography.H18 role="heading">이런 사진은 어때요?</Typography.H18>
          <BestshotGrid contentId={post.id_contents} />
        </View>
      )}
      {showsHotPosts && (
        <>
          <SectionDivider />
          <RelatedArticleList
            relatedArticleData={hotPosts}
            count={hotCount}
            iconType="HOT"
            tabType="hot"
            listTitle="놓치기 아까운 HOT글"
            handleRelatedArticleClick={handleRelatedArticleClick}
            handleRelatedArticleMoreButtonClick={handleRelatedArticleMoreButtonClick}
          />
          <SectionDivider />
        </>
      )}
      {children}
    </>
  );
}

/** The title of the post, with its author, topic and number of likes. */
function PostHeading({ post }: BodyProps) {
  const isForumEnabled = useForumEnabled();
  // This is the same source that the like button below the post uses, so both show the same
  // number. In the card, `like_cnt` comes after the spread and therefore replaces the count stored
  // in the post.
  const { count } = useShownLike(post.id_contents);
  if (!isForumEnabled) return <HeadingWithoutCafe post={post} likeCount={count} />;
  return <PostCard item={{ ...post, like_cnt: count }} isForumNameVisible={false} isReadOnly />;
}

/** Returns the rating that the badge beside the topic shows. */
function getBadgeRating({ type, review_item, rating, car_rating }: ShownPost) {
  if (type === TOPIC.contentsStock) return null; // A stock inquiry has no rating.
  // In these two topics, the author rates several items. The first item is the total rating.
  const hasReviewItems = type === TOPIC.testDriveReview || type === TOPIC.ownerReview;
  // For a test drive with item ratings 4.5 and 3, the badge gets 4.5. In other topics a missing
  // rating or the number 0 falls through to `car_rating`, because `||` is used and not `??`.
  return checkDecimal(hasReviewItems ? review_item?.[0]?.rating : rating || car_rating);
}

/** The heading that is shown if the app's cafes are switched off. */
function HeadingWithoutCafe({ post, likeCount }: BodyProps & { likeCount?: number }) {
  // Spread into both the badge row and the author row, so its key names must match the props of
  // both components.
  const author = { auth: post.auth, nickname: post.nick_name, notice: post.notice };
  // `useIsNarrow` is called inside the style array below. It is a hook, so no early return may be
  // placed before this point.
  return (
    <View style={styles.classic}>
      <View style={[styles.badges, useIsNarrow() && wrapped]}>
        <TopicBadgeRow
          {...author}
          type={post.type}
          isHot={post.is_hot}
          isCarTag={isCarTagged(post) ? 'Y' : 'N'}
          rating={getBadgeRating(post)}
          price={post.price}
          stuffName={post.carstuff_category}
          topicTag={post.topic_tag}
          topicCategory={post.topic_category}
        />
        <PostMetaLine like={likeCount} views={post.view_cnt} postDate={post.created} />
      </View>
      {!!post.title && <Typography.H24 role="heading">{post.title}</Typography.H24>}
      <AuthorRow {...author} isRecall={post.type === TOPIC.recall} lv={post.lv} userBrand={post.user_brand} />
    </View>
  );
}

/**
 * `photos` has a side padding of 20, which `BestshotGrid` counts in its `HORIZONTAL_SPACE` of 48.
 * If one changes, the other must follow, or the gap between the columns changes.
 */
const styles = StyleSheet.create({
  heading: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey250 },
  classic: { gap: 12, padding: 20 },
  badges: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  topic: { minHeight: 96, paddingTop: 24, paddingBottom: 32 },
  photos: { paddingHorizontal: 20, paddingBottom: 24 },
});
