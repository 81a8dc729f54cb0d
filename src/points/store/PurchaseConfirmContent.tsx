import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { Accent } from '../Accent';
import { getPictureSource } from '../pictureSource';
import { formatPoints } from '../pointVariables';

type Props = {
  productName: string;
  productPrice: number;
  thumbnailImage: string;
  isBuying?: boolean;
  /** Says why the last purchase has failed. */
  failure?: string;
};

/** Asks whether the member wants to buy the product. Stays open during the purchase, and shows why it has failed. */
export function PurchaseConfirmContent({
  productName,
  productPrice,
  thumbnailImage,
  isBuying,
  failure,
}: Props) {
  return (
    <View style={styles.content}>
      <Typography.P16 style={styles.name}>{productName}</Typography.P16>
      <Typography.H20>
        <Accent>{formatPoints(productPrice)}</Accent>로 구매하시겠어요?
      </Typography.H20>
      <View style={styles.frame}>
        <CachedImage source={getPictureSource(thumbnailImage)} style={styles.picture} />
        {isBuying && <LoadingSpinner label="구매 중" size="large" style={styles.busy} />}
      </View>
      <Typography.L13 color={Colors.primary.red_kavrin}>상품 구매 후에는 취소할 수 없어요.</Typography.L13>
      {!!failure && (
        <Typography.P14 isBold role="alert" style={styles.failure}>
          {failure}
        </Typography.P14>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingTop: 8, gap: 4 },
  name: { textAlign: 'center' },
  frame: { marginVertical: 16 },
  picture: { width: 120, height: 120, borderRadius: 12 },
  failure: { marginTop: 8, textAlign: 'center' },
  busy: { ...StyleSheet.absoluteFill, backgroundColor: '#ffffffb3' },
});
