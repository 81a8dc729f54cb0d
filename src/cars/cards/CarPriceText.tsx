import { StyleSheet, View } from 'react-native';

import { convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { Typography } from '@/ui/text/Typography';

import { getSaleStateDisplay } from './saleStates';

type Props = {
  statusNum?: number;
  price?: number;
  discount?: number;
  /** The discount rate, in per cent. */
  percentage?: number | string | null;
};

/** The price of a car on a card. The sale state decides if the discount is subtracted. */
export function CarPriceText({ statusNum, price = 0, discount = 0, percentage }: Props) {
  const { shownPrice, isGreyed } = getSaleStateDisplay(statusNum);
  const color = isGreyed ? Colors.base.grey500 : Colors.primary.red_kavrin;
  const won = shownPrice === 'discounted' ? price - discount : price;
  return (
    <View style={styles.row}>
      <Typography.L14 isBold color={color}>
        {shownPrice === 'undecided' ? '미정' : `${convertNumToKrw(won)}만원`}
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
