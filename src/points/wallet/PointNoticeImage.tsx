import type { Ref } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';

import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { CachedImage } from '@/ui/pictures/images';

import { hostPicture } from '../hostPicture';

/** How points are earned and spent, as one long picture. */
function PointNoticeImage() {
  const { height } = useWindowDimensions();
  return (
    <ScrollView
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
      style={[styles.area, { height: height * 0.8 }]}
      contentContainerStyle={styles.centered}
    >
      <CachedImage
        accessibilityLabel="카브린 포인트 안내"
        source={hostPicture('point/point_text_new.png')}
        resizeMode="contain"
        style={styles.picture}
      />
    </ScrollView>
  );
}

export const PointNoticeSheet = ({ ref }: { ref: Ref<BottomSheetHandle> }) => (
  <BottomSheet ref={ref} contents={() => <PointNoticeImage />} rightButtonText="확인" />
);

const styles = StyleSheet.create({
  area: { width: '100%', marginTop: 50 },
  centered: { alignItems: 'center' },
  picture: { width: '100%', maxWidth: 320, aspectRatio: 320 / 1000 },
});
