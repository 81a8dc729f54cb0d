import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
  REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE,
  STAR_POINT_DECIMAL,
} from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { REVIEW_IMAGE } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';
import { OWNER_ITEMS, RATED_ITEMS, TEST_DRIVE_ITEMS, type RatedItem } from '@/posts/ratedItems';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { bind, CarRow } from './formRows';
import { ReviewTextArea } from '../fields/ReviewTextArea';
import { StarPointInput } from '../fields/StarPointInput';
import { ReviewImageCarousel, ReviewPhotoPicker } from '../photos/ReviewPhotoPicker';
import { countOf } from '../rules/postInProgress';
import { getAveragePoint, starFieldOf } from '../rules/reviews';
import type { FormProps } from '../screen/useWriteForm';

export const OwnerReviewForm = (form: FormProps) => (
  <ReviewForm
    form={form}
    items={OWNER_ITEMS}
    price={{ title: '가격', placeholder: '최종 구매가를 알려주세요.' }}
    photos={{
      title: '차량 리뷰 작성',
      hint: '3장 이상 사진을 등록해주세요.',
      required: REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE,
    }}
    isHasMin
  />
);

export const TestDriveReviewForm = (form: FormProps) => (
  <ReviewForm
    form={form}
    items={TEST_DRIVE_ITEMS}
    price={{ title: '프로모션', placeholder: '알아보신 할인가를 알려주세요.' }}
    photos={{
      title: '시승후기 작성',
      hint: '내부/외부를 포함하여 3장 이상 사진을 등록해주세요.',
      required: REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE,
    }}
  />
);

type Props = {
  form: FormProps;
  items: readonly RatedItem[];
  price: { title: string; placeholder: string };
  /** `title` is that of the screen that lists them. */
  photos: { title: string; hint: string; required: number };
  isHasMin?: boolean;
};

function ReviewForm({ form, items, price, photos, isHasMin }: Props) {
  const { imageData, starPointData, handleStarPointChange } = form;
  const isNarrow = useIsNarrow();
  const photoCount = countOf(imageData);
  const average = getAveragePoint(
    STAR_POINT_DECIMAL,
    ...items.map((item) => starPointData[starFieldOf(item)]),
  );

  const storeAverage = useEffectEvent((value: number) =>
    handleStarPointChange({ target: 'averagePoint', value }),
  );
  useEffect(() => {
    storeAverage(average);
  }, [average]);

  return (
    <>
      <CarRow form={form} placeholder="리뷰할 차량을 선택해주세요." />
      <TitleInput {...price} isNumberPad {...bind(form, 'price')} />
      <View style={styles.photos}>
        {photoCount >= photos.required && (
          <ReviewImageCarousel
            imageData={imageData}
            handleSlideClick={() => navigate(REVIEW_IMAGE, { title: photos.title })}
          />
        )}
        <ReviewPhotoPicker
          isNoImage={photoCount === 0}
          isImageLessThanRequired={photoCount > 0 && photoCount < photos.required}
          placeholder={photos.hint}
          imageData={imageData}
          handleImageGalleryShow={form.handleImageGalleryShow}
        />
      </View>
      <View style={styles.item}>
        <View style={styles.heading}>
          <Typography.H16>총평</Typography.H16>
          <Typography.L12 color={Colors.base.grey500}>{`평균 ${average}점`}</Typography.L12>
        </View>
        <ReviewTextArea
          label="총평"
          placeholder={MODERATION_HINT}
          isHasMin={isHasMin}
          {...bind(form, 'allReview')}
        />
      </View>
      {items.map((item) => {
        const { label, hint } = RATED_ITEMS[item];
        const target = starFieldOf(item);
        return (
          <View key={item} style={styles.item}>
            <View style={[styles.heading, styles.rated, isNarrow && wrapped]}>
              <Typography.H16>{label}</Typography.H16>
              <StarPointInput
                label={label}
                target={target}
                value={starPointData[target]}
                isPointShow
                isReverse
                handleClick={handleStarPointChange}
              />
            </View>
            <ReviewTextArea label={label} placeholder={hint} isHasMin={isHasMin} {...bind(form, item)} />
          </View>
        );
      })}
    </>
  );
}

const styles = StyleSheet.create({
  photos: { padding: 20, paddingBottom: 24, borderTopWidth: 1, borderColor: Colors.base.grey200 },
  item: { paddingHorizontal: 20, paddingBottom: 24 },
  heading: { height: 24, flexDirection: 'row', alignItems: 'center', gap: 8 },
  rated: { justifyContent: 'space-between' },
});
