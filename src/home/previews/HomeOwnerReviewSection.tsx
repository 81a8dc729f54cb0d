/*
 * Shows reviews by car owners side by side, each with a picture, a title and its number of
 * comments. The hook's value decides the view: null means a failure, undefined means that loading
 * goes on, and a list is rendered. A tap on a review opens it in the community detail screen, and
 * a tap on the title opens the review tab of the community. Both taps log under one event name
 * with different actions.
 */
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import { COMMUNITY, COMMUNITY_DETAIL, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton, SkeletonImage } from '@/ui/layout/Placeholders';
import { TitledSection } from '@/ui/layout/TitledSection';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { useFetchOwnerReviewPreViewList } from '../homePreviewHooks';
import { SectionFailure } from '../SectionFailure';
import type { OwnerReviewPreviewItem } from '../types';

/**
 * The failure, loading and loaded views all spread these props, so the heading stays in place when
 * one replaces another.
 */
const SECTION_PROPS = { title: '오너들의 리뷰!', marginTop: 0 };
const EVENT = 'home_owner_review_click';

function openReviewList(): void {
  const params = { tabType: 'ownerReview', from: 'home_owner_review' };
  openTab({ screen: TAB_COMMUNITY, params: { screen: COMMUNITY, params } });
  logAction(EVENT, '리뷰 게시글');
}

/**
 * The type name is a fixed text here, and `id_review` serves as the content id of the detail
 * screen.
 */
function openReview({ type, id_review }: OwnerReviewPreviewItem): void {
  navigate(COMMUNITY_DETAIL, { type, typeName: '오너의 리뷰', contentId: id_review, from: 'home' });
  logAction(EVENT, '오너들의 리뷰');
}

/** The section of the home screen with reviews by car owners. */
export function HomeOwnerReviewSection() {
  const reviews = useFetchOwnerReviewPreViewList();
  // Null must be tested before the general check below, which is also true for null and would show
  // the placeholder after a failure.
  if (reviews === null) return <SectionFailure {...SECTION_PROPS} />;
  if (!reviews) return <HomeOwnerReviewSkeleton />;
  // An empty list still shows the title, so the user can open the review tab from here.
  return (
    <TitledSection {...SECTION_PROPS} isTitlePressable handleTitlePress={openReviewList}>
      <View style={styles.row}>
        {reviews.map((review) => (
          <EventButton
            key={review.id_review}
            style={[styles.item, styles.review]}
            onPress={() => openReview(review)}
          >
            <CachedImage source={{ uri: review.image_url }} resizeMode="cover" style={styles.picture} />
            <Typography.P12>
              {review.title}{' '}
              {review.reply_cnt > 0 && (
                <Typography.P12 color={Colors.primary.red_kavrin}>{review.reply_cnt}</Typography.P12>
              )}
            </Typography.P12>
          </EventButton>
        ))}
      </View>
    </TitledSection>
  );
}

function HomeOwnerReviewSkeleton() {
  // The placeholder needs its width as a number, so it is computed from the screen. With a screen
  // width of 360, each of the two columns gets (360 - 60) / 2 = 150.
  const width = (useScreenSize().width - 60) / 2;
  return (
    <TitledSection {...SECTION_PROPS}>
      <View aria-busy style={styles.row}>
        {[0, 1].map((column) => (
          <View key={column} style={styles.item}>
            <SkeletonImage width={width} height={130} />
            <Skeleton width={100} height={14} />
          </View>
        ))}
      </View>
    </TitledSection>
  );
}

/**
 * Two reviews of 48% leave 4% of the row, which `space-between` puts between them. In the
 * placeholder, 130 + 8 + 14 = 152 is less than `minHeight`, so that its items also take 164.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  // The height includes a title of two lines. So the content below doesn't move when the reviews are loaded.
  item: { minHeight: 164, gap: 8 },
  review: { width: '48%' },
  picture: { width: '100%', height: 120, borderRadius: 4, backgroundColor: Colors.base.grey100 },
});
