import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getPictureSource } from '../pictureSource';
import { PointBanners, useBannerHeight } from '../wallet/PointBanners';

type Props = { thumbnailImage?: string; productName?: string; pressBanner?: () => void };

/** The receipt for a product that the member has just bought. */
export default function PointConfirmDoneScreen({ thumbnailImage, productName, pressBanner }: Props) {
  const bannerHeight = useBannerHeight();
  return (
    <View style={styles.content}>
      <Typography.P16 style={styles.centered}>{productName}</Typography.P16>
      <Typography.H20 color={Colors.primary.red_kavrin}>구매 완료!</Typography.H20>
      <View>
        <CachedImage source={getPictureSource('point/Point_Sparkle.png')} style={styles.sparkle} />
        {!!thumbnailImage && <CachedImage source={getPictureSource(thumbnailImage)} style={styles.picture} />}
      </View>
      <Typography.P12 color={Colors.base.grey600} style={[styles.centered, styles.note]}>
        {
          '상품은 신청 완료 후 차주 화요일에 일괄 발송되며\n화요일이 휴일인 경우, 다음 영업일에 발송해드립니다.'
        }
      </Typography.P12>
      <PointBanners bannerHeight={bannerHeight} pressBanner={pressBanner} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', alignItems: 'center', paddingTop: 8, backgroundColor: Colors.base.white },
  centered: { marginBottom: 4, textAlign: 'center' },
  sparkle: { width: 288, height: 180 },
  picture: { position: 'absolute', top: 41, alignSelf: 'center', width: 120, height: 120, borderRadius: 12 },
  note: { marginBottom: 20 },
});
