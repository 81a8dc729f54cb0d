import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
  REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE,
  STAR_POINT_DECIMAL,
} from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import {
  OWNER_REVIEW_ITEMS,
  RATED_ITEM_TEXTS,
  TEST_DRIVE_REVIEW_ITEMS,
  type RatedItem,
} from '@/posts/ratedItems';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { CarChoiceRow } from '../fields/CarChoiceRow';
import { useStarRating } from '../fields/postFields';
import { ReviewTextArea } from '../fields/ReviewTextArea';
import { StarPointInput } from '../fields/StarPointInput';
import { TitleRow } from '../fields/textRows';
import { ReviewPhotoPicker } from '../photos/ReviewPhotoPicker';
import { getAveragePoint, getStarField } from '../rules/reviews';

export const OwnerReviewForm = () => (
  <>
    <CarChoiceRow placeholder="리뷰할 차량을 선택해주세요." />
    <TitleRow field="price" title="가격" placeholder="최종 구매가를 알려주세요." isNumberPad />
    <ReviewPhotoPicker
      title="차량 리뷰 작성"
      placeholder="3장 이상 사진을 등록해주세요."
      minCount={REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE}
    />
    <ReviewInputs items={OWNER_REVIEW_ITEMS} isHasMin />
  </>
);

export const TestDriveReviewForm = () => (
  <>
    <CarChoiceRow placeholder="리뷰할 차량을 선택해주세요." />
    <TitleRow field="price" title="프로모션" placeholder="알아보신 할인가를 알려주세요." isNumberPad />
    <ReviewPhotoPicker
      title="시승후기 작성"
      placeholder="내부/외부를 포함하여 3장 이상 사진을 등록해주세요."
      minCount={REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE}
    />
    <ReviewInputs items={TEST_DRIVE_REVIEW_ITEMS} />
  </>
);

type ReviewsProps = { items: readonly RatedItem[]; isHasMin?: boolean };

/**
 * The inputs for a text about the whole car, and for a text and stars for each item, such as the design. With
 * `isHasMin`, each text needs a minimum length.
 */
function ReviewInputs({ items, isHasMin }: ReviewsProps) {
  const isNarrow = useIsNarrow();
  return (
    <>
      <View style={styles.item}>
        <View style={styles.heading}>
          <Typography.H16>총평</Typography.H16>
          <AverageScore items={items} />
        </View>
        <ReviewTextArea field="allReview" label="총평" placeholder={MODERATION_HINT} isHasMin={isHasMin} />
      </View>
      {items.map((item) => {
        const { label, hint } = RATED_ITEM_TEXTS[item];
        return (
          <View key={item} style={styles.item}>
            <View style={[styles.heading, styles.rated, isNarrow && wrapped]}>
              <Typography.H16>{label}</Typography.H16>
              <StarPointInput field={getStarField(item)} label={label} isPointShow isReverse />
            </View>
            <ReviewTextArea field={item} label={label} placeholder={hint} isHasMin={isHasMin} />
          </View>
        );
      })}
    </>
  );
}

/** Shows the average score of all items, and stores it in the post as the score of the whole car. */
function AverageScore({ items }: Pick<ReviewsProps, 'items'>) {
  const average = useAppSelector(({ community }) => {
    const scores = items.map((item) => community.starPointData[getStarField(item)]);
    return getAveragePoint(STAR_POINT_DECIMAL, ...scores);
  });
  const [, setAveragePoint] = useStarRating('averagePoint');
  const storeAverage = useEffectEvent(setAveragePoint);
  useEffect(() => {
    storeAverage(average);
  }, [average]);
  return <Typography.L12 color={Colors.base.grey500}>{`평균 ${average}점`}</Typography.L12>;
}

const styles = StyleSheet.create({
  item: { paddingHorizontal: 20, paddingBottom: 24 },
  heading: { height: 24, flexDirection: 'row', alignItems: 'center', gap: 8 },
  rated: { justifyContent: 'space-between' },
});
