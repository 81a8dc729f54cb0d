/*
 * Shows the price of a car and, next to it, the discount rate. The sale state selects the text: a
 * fixed word for an undecided price, the full price, or the price after the discount. It also
 * selects the colour, and a greyed price never shows a rate.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { Typography } from '@/ui/text/Typography';

import { formatPrice, subtractDiscount, type Price } from '../priceRange';
import { getSaleStateDisplay } from './saleStates';

type Props = {
  statusNum?: number;
  price?: Price;
  discount?: Price;
  /** The discount rate, in per cent. */
  percentage?: number | string | null;
};

/** The price of a car on a card. The sale state decides if the discount is subtracted. */
export function CarPriceText({ statusNum, price, discount, percentage }: Props) {
  const { shownPrice, isGreyed } = getSaleStateDisplay(statusNum);
  const color = isGreyed ? Colors.base.grey500 : Colors.primary.red_kavrin;
  // An undecided price also takes the plain branch here, but its value is not used, because the
  // text below is then 미정.
  const won = shownPrice === 'discounted' ? subtractDiscount(price, discount) : price;
  return (
    <View style={styles.row}>
      <Typography.L14 isBold color={color}>
        {shownPrice === 'undecided' ? '미정' : formatPrice(won)}
      </Typography.L14>
      {!isGreyed && !isEmpty(percentage) && (
        <Typography.L11 isBold color={color}>
          {percentage}%할인
        </Typography.L11>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 4 },
});
