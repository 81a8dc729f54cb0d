/*
 * Renders a card with one row for each entry of `FORECAST_PERIODS`, and below it a note that
 * prices can vary. An entry pairs a label with the name of a price field, and that field is read
 * from the current car. The same value feeds both the converted price and the percentage, whose
 * base is the car's `newCarPrice`. The car and the converter come from the context, so the table
 * takes no props.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { autoWidth, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { MyCarPriceContext } from '../MyCarPriceContext';
import { FORECAST_PERIODS, getForecastPercent } from '../prices';

/** Lists the forecast prices, each with its share of the new car's price. */
export function PriceForecastTable() {
  // `currentCar` is read without a check, so the context must hold a car before this table
  // renders.
  const { currentCar, priceConverter } = use(MyCarPriceContext);
  const isNarrow = useIsNarrow();

  return (
    <View style={styles.section}>
      <View style={styles.card}>
        {FORECAST_PERIODS.map(({ period, field }) => (
          <View key={field} accessible style={[styles.row, isNarrow && wrapped]}>
            <Typography.L14 color={Colors.base.grey700} style={[styles.period, isNarrow && autoWidth]}>
              {period}
            </Typography.L14>
            <Typography.L14 isBold>{priceConverter(currentCar[field])}</Typography.L14>
            <Typography.L14 isBold color={Colors.primary.red_kavrin} style={styles.share}>
              {getForecastPercent(currentCar[field], currentCar.newCarPrice)}%
            </Typography.L14>
          </View>
        ))}
      </View>
      <View style={styles.note}>
        <Icon name="info" size={16} color={Colors.base.grey500} />
        <Typography.P11 color={Colors.base.grey600} style={styles.noteText}>
          출고가, 주행거리 및 사고 유무 등에 따라 시세는 변동될 수 있습니다.
        </Typography.P11>
      </View>
    </View>
  );
}

/**
 * The period takes the free width and so pushes the price and the share to the right edge. The
 * minimum width of the share keeps the prices in line when one percentage has fewer digits than
 * another.
 */
const styles = StyleSheet.create({
  section: { padding: 20 },
  card: {
    gap: 22,
    padding: 20,
    borderRadius: 4,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 12px rgba(0, 0, 0, 0.1)',
  },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  period: { flex: 1 },
  share: { minWidth: 28, marginLeft: 18, textAlign: 'right' },
  note: { marginTop: 14, flexDirection: 'row', gap: 4 },
  noteText: { flex: 1 },
});
