/*
 * Puts one tall picture into a scrolling area and wraps that in a bottom sheet with a single
 * confirm button. The sheet is opened through the handle that it attaches to the caller's ref.
 */
import type { Ref } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';

import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { CachedImage } from '@/ui/pictures/images';

import { getPictureSource } from '../pictureSource';

/** Explains how points are earned and spent, in one long picture. */
function PointNoticeImage() {
  // The hook renders again when the window size changes, so the area stays at 80% of the height
  // after a rotation.
  const { height } = useWindowDimensions();
  return (
    <ScrollView
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
      style={[styles.area, { height: height * 0.8 }]}
      contentContainerStyle={styles.centered}
    >
      <CachedImage
        accessibilityLabel="카브린 포인트. 모아서 상품으로 바꿔요. 이렇게 모아요. 회원 가입: 가입하면 바로 받아요. 친구 초대: 친구도 함께 받아요. 글쓰기: 글을 쓰면 받아요. 룰렛: 하루 한 번 무료. 이렇게 써요. 포인트몰에서 상품 고르기, 포인트로 구매하기, 다음 주 화요일에 발송. 꼭 확인해 주세요. 구매한 상품은 취소할 수 없어요. 화요일이 휴일이면 다음 영업일에 보내요."
        source={getPictureSource('point/point_text_new.png')}
        resizeMode="contain"
        style={styles.picture}
      />
    </ScrollView>
  );
}

export const PointNoticeSheet = ({ ref }: { ref: Ref<BottomSheetHandle> }) => (
  <BottomSheet
    ref={ref}
    accessibilityLabel="카브린 포인트 안내"
    contents={() => <PointNoticeImage />}
    rightButtonText="확인"
  />
);

/**
 * At its full width of 320 the picture is 1000 high. In a window 800 high the area is only 640, so
 * the rest must be scrolled.
 */
const styles = StyleSheet.create({
  area: { width: '100%', marginTop: 50 },
  centered: { alignItems: 'center' },
  picture: { width: '100%', maxWidth: 320, aspectRatio: 320 / 1000 },
});
