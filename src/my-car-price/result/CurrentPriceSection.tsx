/*
 * Renders the top part of the result from the current car in the context: the average price in
 * large type, and below it two chips with the new price and the residual value. The info button
 * opens a popup and changes nothing in the section. The amounts are formatted by the converter
 * from the context, and the percentage by `getResidualPercent`.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Popup } from '@/ui/overlays/Popup';
import { Typography } from '@/ui/text/Typography';

import { MyCarPriceContext } from '../MyCarPriceContext';
import { getResidualPercent } from '../prices';

/** Says which companies provide the prices and the details of the cars. */
const showPriceSources = () =>
  Popup.show({
    title: '내 차 현재 시세',
    description: '*차량 시세정보 출처 : 현대캐피탈 주식회사\n*차량 제원정보 출처 : 주식회사 씨엘엠앤에스',
    rightButtonTitle: '확인',
  });

/** Shows today's price of the car, its price when it was new, and today's price as a percentage of that. */
export function CurrentPriceSection() {
  const { currentCar, priceConverter } = use(MyCarPriceContext);
  // The fallback of `getResidualPercent` covers a car without prices: if either one is 0, as in
  // the placeholder car, the chip reads 0%. With 25,000,000 of 35,000,000 won it reads 71.4%.
  const { priceAvg, newCarPrice } = currentCar;
  // The text consists of an amount and a unit, such as "12,300 만원".
  const [amount, unit] = priceConverter(priceAvg).split(' ');

  // The split removes the space between amount and unit, so the JSX puts it back. The unit is
  // nested in the amount's text, which keeps both on one line of text in different sizes.
  return (
    <View style={styles.section}>
      <View style={styles.label}>
        <Typography.L13 color={Colors.base.grey600}>현재 시세</Typography.L13>
        <EventButton aria-label="시세 정보 출처" hitSlop={hitSlop10} onPress={showPriceSources}>
          <Icon name="info" size={16} color={Colors.base.grey500} />
        </EventButton>
      </View>
      <Typography.H32 style={styles.amount}>
        {amount} <Typography.H22>{unit}</Typography.H22>
      </Typography.H32>
      <View style={styles.chips}>
        <View style={[styles.chip, { backgroundColor: Colors.base.grey100 }]}>
          <Typography.L13 isBold color={Colors.base.grey800}>
            출고가 {priceConverter(newCarPrice)}
          </Typography.L13>
        </View>
        <View style={[styles.chip, { backgroundColor: '#ef33331a' }]}>
          <Typography.L13 isBold color={Colors.primary.red_kavrin}>
            잔존가치 {getResidualPercent(priceAvg, newCarPrice)}%
          </Typography.L13>
        </View>
      </View>
    </View>
  );
}

/**
 * `flexWrap` moves the second chip to a new line if both don't fit side by side.
 */
const styles = StyleSheet.create({
  section: { paddingTop: 30, paddingBottom: 24, paddingHorizontal: 20 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  amount: { marginTop: 4, fontSize: 40, lineHeight: 50 },
  chips: { marginTop: 20, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: { paddingVertical: 8, paddingHorizontal: 12, borderRadius: 4 },
});
