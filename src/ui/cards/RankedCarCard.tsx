import { StyleSheet, View } from 'react-native';

import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

/** The sale states of cars that the user can't buy here. The card shows their prices in grey. */
const NOT_FOR_SALE: readonly number[] = [
  CAR_STATUS_TYPE.soldoutBeforeDiscontinued,
  CAR_STATUS_TYPE.temporarilyStopSelling,
  CAR_STATUS_TYPE.manufacturerSales,
];

type PriceProps = {
  /** One of `CAR_STATUS_TYPE`. */
  state: number;
  /** In per cent, such as "3.5". */
  discount: string | null;
  /** In units of 10,000 won, such as "3,500". Undefined if it is unknown. */
  price: string | undefined;
};

type Props = Partial<Pick<PriceProps, 'state'>> &
  Omit<PriceProps, 'state'> & {
    /** Shows `itemIndex` in large figures, as the rank of the car. */
    isRankingNumber?: boolean;
    /** The position in the list, from 1. */
    itemIndex: number;
    imageUrl: string;
    modelInfo: string;
    gradeInfo: string;
    /** Called when the user presses the card. */
    onPressCarViewMore: () => void;
  };

/** A small card with the name, price and picture of a car, for lists that scroll horizontally. */
export function RankedCarCard({
  isRankingNumber,
  state = CAR_STATUS_TYPE.sale,
  itemIndex,
  imageUrl,
  modelInfo,
  gradeInfo,
  discount,
  price,
  onPressCarViewMore,
}: Props) {
  return (
    <EventButton style={styles.card} activeOpacity={1} onPress={onPressCarViewMore}>
      {isRankingNumber && (
        <Typography.H52 color={Colors.base.grey200} style={styles.rank}>
          {itemIndex}
        </Typography.H52>
      )}
      <Typography.P13 isBold numberOfLines={2} style={styles.model}>
        {modelInfo}
      </Typography.P13>
      <Typography.P11 numberOfLines={1} color={Colors.base.grey800}>
        {gradeInfo}
      </Typography.P11>
      <Price state={state} discount={discount} price={price} />
      {Boolean(imageUrl) && (
        <CachedImage source={{ uri: imageUrl }} resizeMode="contain" style={styles.picture} />
      )}
    </EventButton>
  );
}

/** The discount in red, and after it the price. The price is grey if the user can't buy the car here. */
function Price({ state, discount, price }: PriceProps) {
  if (state === CAR_STATUS_TYPE.releasingSoon) {
    // The text means that the price is not decided yet.
    return (
      <Typography.L14 color={Colors.base.grey400} style={styles.price}>
        미정
      </Typography.L14>
    );
  }
  const isGreyedOut = NOT_FOR_SALE.includes(state);
  const color = isGreyedOut ? Colors.base.grey400 : Colors.base.black;
  return (
    <View style={[styles.price, styles.priceRow]}>
      {!isGreyedOut && !!discount && discount !== '0.0' && (
        <Typography.L14 color={Colors.primary.red_kavrin}>{discount}%</Typography.L14>
      )}
      {price !== undefined && (
        <>
          <Typography.L14 color={color} style={!isGreyedOut && styles.afterDiscount}>
            {price}
          </Typography.L14>
          <Typography.L10 color={color} style={styles.unit}>
            {' 만원'}
          </Typography.L10>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The shadow looks like a thin border. It separates the picture at the right from the next card.
  card: {
    width: 180,
    height: 128,
    marginRight: 16,
    paddingTop: 10,
    paddingHorizontal: 12,
    borderRadius: 8,
    boxShadow: `inset 0 0 0 1px ${Colors.base.grey250}`,
  },
  rank: {
    position: 'absolute',
    right: 0,
    bottom: 34,
    fontSize: 60,
    letterSpacing: -0.5,
    textAlign: 'right',
    zIndex: -1,
  },
  model: { alignSelf: 'flex-start', width: 150, marginBottom: 2 },
  price: { marginTop: 2 },
  priceRow: { flexDirection: 'row', alignItems: 'center' },
  afterDiscount: { marginLeft: 3 },
  unit: { lineHeight: 18 },
  picture: { position: 'absolute', right: 0, bottom: 0, width: 100, height: 60 },
});
