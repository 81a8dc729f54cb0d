import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { ImageEntry, Keyed } from '@/posts/mixedContent';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { AttachedPhoto } from './AttachedPhoto';
import { ImageSwiper } from './ImageSwiper';

type CarouselProps = { imageData: Keyed<ImageEntry>; handleSlideClick?: () => void };

export const ReviewImageCarousel = ({ imageData, handleSlideClick }: CarouselProps) => (
  <ImageSwiper handleSlideClick={handleSlideClick}>
    {Object.entries(imageData).map(([key, image]) => (
      <AttachedPhoto key={key} image={image} resizeMode="cover" style={styles.slide} />
    ))}
  </ImageSwiper>
);

type Props = Pick<CarouselProps, 'imageData'> & {
  isNoImage: boolean;
  isImageLessThanRequired: boolean;
  placeholder: string;
  handleImageGalleryShow: () => void;
};

/** Asks for a review's photos until there are enough, and then offers to add more. */
export function ReviewPhotoPicker({
  isNoImage,
  isImageLessThanRequired,
  placeholder,
  imageData,
  handleImageGalleryShow,
}: Props) {
  if (!isNoImage && !isImageLessThanRequired) {
    return (
      <EventButton activeOpacity={1} style={styles.more} onPress={() => handleImageGalleryShow()}>
        <Typography.L12 isBold>사진 추가하기</Typography.L12>
      </EventButton>
    );
  }
  const ink = isNoImage ? Colors.base.grey500 : Colors.base.white;
  return (
    <View>
      {!isNoImage && (
        <View aria-hidden style={StyleSheet.absoluteFill}>
          <ReviewImageCarousel imageData={imageData} />
        </View>
      )}
      <EventButton
        activeOpacity={1}
        style={[styles.box, !isNoImage && styles.dimmed]}
        onPress={() => handleImageGalleryShow()}
      >
        <Icon name="camera" size={32} color={ink} />
        <Typography.P13 color={ink} style={styles.hint}>
          {placeholder}
        </Typography.P13>
      </EventButton>
    </View>
  );
}

const centered = { alignItems: 'center', justifyContent: 'center', borderRadius: 4 } as const;

const styles = StyleSheet.create({
  slide: { width: '100%', height: 200 },
  box: { ...centered, height: 200, padding: 16, gap: 8, backgroundColor: Colors.base.grey100 },
  dimmed: { backgroundColor: '#18181880' },
  hint: { textAlign: 'center' },
  more: { ...centered, height: 40, marginTop: 14, backgroundColor: Colors.base.grey150 },
});
