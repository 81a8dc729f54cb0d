import { StyleSheet, View } from 'react-native';

import { CAR_STATUS_TYPE as STATE, type CarStatus } from '@/core/config/constants';
import { convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { Typography } from '@/ui/text/Typography';

import type { CarListItem } from './types';

const { black, grey500: grey } = Colors.base;
const { red_kavrin: red } = Colors.primary;

type PriceRule = { shownPrice: 'undecided' | 'list' | 'discounted'; color: string };

const ON_SALE: PriceRule = { shownPrice: 'discounted', color: black };
const ENDED: PriceRule = { shownPrice: 'list', color: grey };

/**
 * What a row shows in each sale state. A state without a rule shows no price. Cards have other rules: see
 * `saleStates.ts`.
 */
const PRICE_RULES: Record<number, PriceRule | null | undefined> = {
  [STATE.releasingSoon]: { shownPrice: 'undecided', color: grey },
  [STATE.preOrder]: { shownPrice: 'list', color: black },
  [STATE.sale]: ON_SALE,
  [STATE.needingToWait]: ON_SALE,
  [STATE.soldoutBeforeDiscontinued]: ENDED,
  [STATE.discontinued]: ENDED,
  [STATE.temporarilyStopSelling]: ENDED,
  [STATE.carryOverDiscount]: null,
  [STATE.manufacturerSales]: ENDED,
  [STATE.smallQuantity]: ON_SALE,
  [STATE.discontinedOldModel]: ENDED,
} satisfies Record<CarStatus, PriceRule | null>;

type Props = { item: CarListItem; isMonthlyPrice?: boolean };

/** The price of a car in a list: the monthly payment, or the whole price. */
export function CarListPrice({ item, isMonthlyPrice }: Props) {
  if (isMonthlyPrice) {
    return (
      <View style={styles.row}>
        <PriceText prefix="월 " won={item.monthly_price} color={red} />
      </View>
    );
  }
  // The sale state decides if the row shows the price before or after the discount.
  const rule = PRICE_RULES[item.state];
  if (!rule) return null;

  const { shownPrice, color } = rule;
  const isDiscounted = shownPrice === 'discounted';
  const hasDiscountRate = Boolean(Number(item.discount_rate));
  // Some responses name the discounted price `discount_price`, and others `discounted_price`.
  const discountedPrice = isEmpty(item.discount_price) ? item.discounted_price : item.discount_price;
  return (
    <View style={styles.row}>
      {isDiscounted && hasDiscountRate && (
        <Typography.L14 isBold color={red}>
          {item.discount_rate}%
        </Typography.L14>
      )}
      {shownPrice === 'undecided' ? (
        <Typography.L14 isBold color={color}>
          미정
        </Typography.L14>
      ) : (
        <PriceText won={isDiscounted ? discountedPrice : item.price} color={color} />
      )}
    </View>
  );
}

type PriceTextProps = { prefix?: string; won: CarListItem['price']; color: string };

function PriceText({ prefix, won, color }: PriceTextProps) {
  if (isEmpty(won)) return null;
  return (
    <Typography.L12 color={color}>
      {prefix}
      <Typography.L14 isBold color={color}>
        {convertNumToKrw(Number(won))}
      </Typography.L14>
      {' 만원'}
    </Typography.L12>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 3, marginTop: 4 },
});
