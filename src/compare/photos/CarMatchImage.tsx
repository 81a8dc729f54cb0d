import { StyleSheet, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { IMAGE_SLIDER, IMAGE_VIEW_MORE } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { CompareSection } from '../rows/CompareSection';
import type { CarCompareImages, SectionProps } from '../types';
import { PhotoButton } from './PhotoButton';

export function CarMatchImage({ pair }: SectionProps) {
  return (
    <CompareSection title="이미지">
      <ImagePreviewPair firstPreviewImages={pair[0].images_info} secondPreviewImages={pair[1].images_info} />
    </CompareSection>
  );
}

/** `idx` is the photo's index among all photos of the car. Without an `imageUri`, an empty box is shown. */
type Preview = { imageUri?: string; idx: number };

/**
 * Chooses the photos of a car that the comparison shows: a large one of the exterior, and two small ones. The small
 * ones show the interior if there are photos of it.
 */
function getPreviewProps({ exterior_images, interior_images }: CarCompareImages) {
  const exteriorImages = exterior_images ?? [];
  const interiorImages = interior_images ?? [];
  const hasInteriorImages = interiorImages.length > 0;
  const smallImages = hasInteriorImages ? interiorImages : exteriorImages;
  // In `totalImage`, the photos of the interior come after those of the exterior.
  const startIndex = hasInteriorImages ? exteriorImages.length : 0;
  return {
    totalImage: [...exteriorImages, ...interiorImages],
    mainImage: { imageUri: exteriorImages[0], idx: 0 },
    // The small photos are the second and the third photo of their list.
    subImages: [1, 2].map((index) => ({ imageUri: smallImages[index], idx: startIndex + index })),
    onPressViewMore: () => navigate(IMAGE_VIEW_MORE, { interiorImages, exteriorImages }),
  };
}

type PairProps = { firstPreviewImages: CarCompareImages; secondPreviewImages: CarCompareImages };

const ImagePreviewPair = ({ firstPreviewImages, secondPreviewImages }: PairProps) => (
  <View style={styles.spread}>
    <ImagePreviewColumn screenPosition="right" {...getPreviewProps(firstPreviewImages)} />
    <ImagePreviewColumn screenPosition="left" {...getPreviewProps(secondPreviewImages)} />
  </View>
);

/** `screenPosition` says where the other car is: "right" for the first car, which is on the left side of the screen. */
type ColumnProps = ReturnType<typeof getPreviewProps> & { screenPosition: 'left' | 'right' };

/** The chosen photos of one car, and a button that opens all of its photos. */
function ImagePreviewColumn({
  screenPosition,
  totalImage,
  mainImage,
  subImages,
  onPressViewMore,
}: ColumnProps) {
  const width = useScreenSize(true).width / 2;
  const car = screenPosition === 'right' ? '첫 번째 차량' : '두 번째 차량';

  const renderPreview = ({ imageUri, idx }: Preview, availableWidth: number, height: number) => (
    <PhotoButton
      key={idx}
      uri={imageUri}
      label={`${car} 사진 ${idx + 1}`}
      style={{ width: availableWidth - 4, height, borderRadius: 4, backgroundColor: Colors.base.grey100 }}
      onPress={() => navigate(IMAGE_SLIDER, { initialIndex: idx, imageList: totalImage })}
    />
  );

  return (
    <View style={[styles[screenPosition], { width }]}>
      {renderPreview(mainImage, width, 155)}
      <View style={[styles.spread, styles.smallOnes]}>
        {subImages.map((preview) => renderPreview(preview, width / 2, 71))}
      </View>
      <EventButton style={styles.more} onPress={onPressViewMore}>
        <Typography.L14 isBold>더보기</Typography.L14>
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  spread: { flexDirection: 'row', justifyContent: 'space-between' },
  right: { paddingRight: 4 },
  left: { paddingLeft: 4 },
  smallOnes: { marginTop: 4 },
  more: {
    height: 42,
    marginTop: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey150,
  },
});
