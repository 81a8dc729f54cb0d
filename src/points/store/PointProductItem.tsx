import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { isYes } from '@/core/api/isYes';
import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton } from '@/ui/layout/Placeholders';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getPictureSource } from '../pictureSource';
import { showSoldOutToast } from '../pointQueries';
import type { StoreProduct } from '../types';

type Props = {
  item: StoreProduct;
  /** The ID of the selected product. */
  beforeId: number | undefined;
  /** Selects the product. The grid then checks whether it can be bought. */
  pressItem: (id: number) => void;
  /** Checks again whether the selected product can be bought. */
  refetch: () => unknown;
};

/** Shows a product in the grid. A press selects the product. */
export function PointProductItem({ item, beforeId, pressItem, refetch }: Props) {
  const { id, brand, name, productPrice, productThumbnail, remainQuantity = 0 } = item;
  const isSoldOut = isYes(item.isSoldOut);
  const price = isEmpty(productPrice) ? '-' : addComma(productPrice);
  const color = isSoldOut ? Colors.base.grey300 : Colors.base.grey900;

  /** Selects the product. If it is selected already, checks again whether the member can buy it. */
  function selectProductOrCheckAgain(): void {
    logAction('exchange_click', id);
    const isSelected = id === beforeId;
    if (isSoldOut) showSoldOutToast();
    else if (isSelected) refetch();
    else pressItem(id);
  }

  return (
    <EventButton preventSerialClicksThrottle={2000} style={styles.tile} onPress={selectProductOrCheckAgain}>
      <View style={styles.frame}>
        <CachedImage source={getPictureSource(productThumbnail)} resizeMode="cover" style={styles.picture} />
        {isSoldOut && (
          <CachedImage
            accessibilityLabel="품절"
            source={getPictureSource('point/SoldOut.png')}
            style={styles.picture}
          />
        )}
        {remainQuantity > 0 && (
          <View style={styles.remaining}>
            <Typography.L11 color={Colors.base.white} style={styles.count}>
              {`잔여수량 : ${remainQuantity}`}
            </Typography.L11>
          </View>
        )}
      </View>
      <Typography.L12 color={color} numberOfLines={1}>
        {brand}
      </Typography.L12>
      <Typography.D14 color={color} numberOfLines={2}>
        {name}
      </Typography.D14>
      <Typography.H16 color={color}>{`${price} P`}</Typography.H16>
    </EventButton>
  );
}

export const ProductsSkeleton = () => (
  <View accessible role="progressbar" aria-label="상품 불러오는 중" style={styles.skeleton}>
    {[1, 2, 3, 4].map((tile) => (
      <View key={tile} style={styles.tile}>
        <View style={styles.frame} />
        <Skeleton width={60} height={12} />
        <Skeleton width={110} height={14} />
        <Skeleton width={80} height={16} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  skeleton: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  tile: { width: '48.75%', marginBottom: 24, gap: 3 },
  frame: {
    width: '100%',
    aspectRatio: 1,
    marginBottom: 7,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey100,
  },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  count: { textAlign: 'center' },
  remaining: {
    position: 'absolute',
    bottom: 12,
    alignSelf: 'center',
    paddingVertical: 3,
    paddingHorizontal: 10,
    borderRadius: 11,
    backgroundColor: '#181818a6',
  },
});
