import { use, useState } from 'react';
import { StyleSheet, View, type LayoutRectangle } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { getPriceLabels, getPointY } from './chartScale';
import PriceChartPlot, { CHART_HEIGHT } from './PriceChartPlot';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { FORECAST_PERIODS } from '../prices';

const PERIODS = [{ period: '현재', field: 'priceAvg' }, ...FORECAST_PERIODS] as const;
/** The position and size of a label until its layout is known. */
const UNMEASURED: LayoutRectangle = { x: 0, y: 0, width: 1, height: 1 };
const LABEL_GAP = 5;
const PERIOD_ROW_HEIGHT = 30;

/**
 * Draws today's price and its forecast as a line. Each point is above the label of its period, such as "1년 후", so the
 * labels are measured first.
 */
export function PriceChart() {
  const { currentCar, priceConverter } = use(MyCarPriceContext);
  const [labelWidth, setLabelWidth] = useState(UNMEASURED.width);
  const [lineWidth, setLineWidth] = useState(UNMEASURED.width);
  const [periodFrames, setPeriodFrames] = useState(PERIODS.map(() => UNMEASURED));

  const isNarrow = useIsNarrow();
  // The server may not know the prices of some periods. These periods have no point.
  const knownPrices = PERIODS.map(({ period, field }, index) => ({
    period,
    won: currentCar[field],
    frame: periodFrames[index]!,
  })).filter(({ won }) => Number.isFinite(won));
  const canDrawLine = knownPrices.length >= 2;
  if (currentCar.priceAvg === 0 || !canDrawLine) return null;

  const labels = getPriceLabels(knownPrices[0]!.won, knownPrices.at(-1)!.won);
  const points = knownPrices.map(({ period, won, frame }) => ({
    x: frame.x + frame.width / 2 + labelWidth + LABEL_GAP,
    y: getPointY(won, labels),
    name: `${period} ${priceConverter(won)}`,
  }));

  return (
    <View testID="price-chart" style={[styles.chart, isNarrow && styles.wideChart]}>
      {/* Prices and lines have separate columns, so that all lines begin at the same position. */}
      <View style={styles.grid}>
        <View style={styles.labels} onLayout={({ nativeEvent }) => setLabelWidth(nativeEvent.layout.width)}>
          {labels.map((label, index) => (
            <View key={index} style={styles.row}>
              <Typography.L11 color={Colors.base.grey500}>{addComma(label)}만원</Typography.L11>
            </View>
          ))}
        </View>
        <View style={styles.lines} onLayout={({ nativeEvent }) => setLineWidth(nativeEvent.layout.width)}>
          {labels.map((_, index) => (
            <View key={index} style={styles.row}>
              <View style={styles.line} />
            </View>
          ))}
          {/* With a new width, the labels move, but browsers don't call their `onLayout`. So the `key` mounts them again. */}
          <View key={lineWidth} style={styles.periods}>
            {PERIODS.map(({ period }, index) => (
              <Typography.L11
                key={period}
                color={index === 0 ? Colors.primary.red_kavrin : Colors.base.grey600}
                onLayout={({ nativeEvent: { layout } }) =>
                  setPeriodFrames((frames) =>
                    frames.map((frame, frameIndex) => (frameIndex === index ? layout : frame)),
                  )
                }
              >
                {period}
              </Typography.L11>
            ))}
          </View>
        </View>
      </View>
      <PriceChartPlot points={points} />
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { height: CHART_HEIGHT + 60, marginHorizontal: 20 },
  wideChart: { marginHorizontal: 8 },
  grid: { ...StyleSheet.absoluteFill, flexDirection: 'row', gap: LABEL_GAP },
  labels: { paddingBottom: PERIOD_ROW_HEIGHT },
  lines: { flex: 1 },
  row: { flex: 1, justifyContent: 'center' },
  line: { height: 1, backgroundColor: Colors.base.grey150 },
  periods: {
    height: PERIOD_ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-around',
  },
});
