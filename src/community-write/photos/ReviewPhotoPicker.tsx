import { StyleSheet, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { REVIEW_IMAGE } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { AttachedPhoto } from './AttachedPhoto';
import { ImageSwiper } from './ImageSwiper';
import { usePhotoPicker } from './usePhotoPicker';
import { readInsertPosition } from '../body/insertPosition';
import { countEntries } from '../rules/postInProgress';

/** Shows the photos of the review, one at a time. */
function ReviewImageCarousel({ handleSlideClick }: { handleSlideClick?: () => void }) {
  const images = useAppSelector(({ community }) => community.imageData);
  return (
    <ImageSwiper handleSlideClick={handleSlideClick}>
      {Object.entries(images).map(([key, image]) => (
        <AttachedPhoto key={key} image={image} resizeMode="cover" style={styles.slide} />
      ))}
    </ImageSwiper>
  );
}

type Props = {
  /** The title of `ReviewImageScreen`, which lists the photos. */
  title: string;
  placeholder: string;
  minCount: number;
};

/** Shows the photos of a review, and a button that adds more. A review needs `minCount` photos. */
export function ReviewPhotoPicker({ title, placeholder, minCount }: Props) {
  const photoCount = useAppSelector(({ community }) => countEntries(community.imageData));
  const { pickPhotos, permissionDialog } = usePhotoPicker();
  const addPhotos = () => pickPhotos(readInsertPosition());
  const isNoImage = photoCount === 0;
  const hasEnoughPhotos = photoCount >= minCount;
  const textColor = isNoImage ? Colors.base.grey500 : Colors.base.white;
  return (
    <View style={styles.photos}>
      {hasEnoughPhotos ? (
        <>
          <ReviewImageCarousel handleSlideClick={() => navigate(REVIEW_IMAGE, { title })} />
          <EventButton activeOpacity={1} style={styles.more} onPress={addPhotos}>
            <Typography.L12 isBold>사진 추가하기</Typography.L12>
          </EventButton>
        </>
      ) : (
        <View>
          {/* The button covers the photos, and says how many are required. */}
          {!isNoImage && (
            <View aria-hidden style={StyleSheet.absoluteFill}>
              <ReviewImageCarousel />
            </View>
          )}
          <EventButton
            activeOpacity={1}
            style={[styles.box, !isNoImage && styles.dimmed]}
            onPress={addPhotos}
          >
            <Icon name="camera" size={32} color={textColor} />
            <Typography.P13 color={textColor} style={styles.hint}>
              {placeholder}
            </Typography.P13>
          </EventButton>
        </View>
      )}
      {permissionDialog}
    </View>
  );
}

const centered = { alignItems: 'center', justifyContent: 'center', borderRadius: 4 } as const;

const styles = StyleSheet.create({
  photos: { padding: 20, paddingBottom: 24, borderTopWidth: 1, borderColor: Colors.base.grey200 },
  slide: { width: '100%', height: 200 },
  box: { ...centered, height: 200, padding: 16, gap: 8, backgroundColor: Colors.base.grey100 },
  dimmed: { backgroundColor: '#18181880' },
  hint: { textAlign: 'center' },
  more: { ...centered, height: 40, marginTop: 14, backgroundColor: Colors.base.grey150 },
});
