import { changeToPriceUnit } from '../prices';

/** The distance between the highest and the lowest price label. */
export const CHART_HEIGHT = 210;

/** The distance between the upper edge of the chart and its highest label. */
const TOP_MARGIN = 15;
/** The difference between two labels if the price hardly changes, in won. */
const STEP_OF_CONSTANT_PRICE = 1_000_000;

/**
 * Returns the seven price labels of the chart from top to bottom, in units of 10,000 won. The second last label is the
 * last price, usually that in three years. The second label is the first price, usually today's, unless both prices are
 * nearly the same.
 */
export function getPriceLabels(firstPrice: number, lastPrice: number): number[] {
  // For example, the prices 3,000 and 1,000 are four steps of 500 apart: 3500, 3000, 2500, 2000, 1500, 1000, 500.
  const stepsAboveLastPrice = [5, 4, 3, 2, 1, 0, -1];
  const createLabels = (step: number) =>
    stepsAboveLastPrice.map((stepCount) => changeToPriceUnit(lastPrice + stepCount * step));
  const labels = createLabels((firstPrice - lastPrice) / 4);
  const areAllEqual = labels[0] === labels.at(-1);
  return areAllEqual ? createLabels(STEP_OF_CONSTANT_PRICE) : labels;
}

/** Returns where in the chart a price is drawn, as the distance from the upper edge. */
export function getPointY(won: number, labels: number[]): number {
  const highestLabel = labels[0]!;
  const lowestLabel = labels.at(-1)!;
  const priceInLabelUnit = won / 10_000;
  const priceDifferencePerPoint = (highestLabel - lowestLabel) / CHART_HEIGHT;
  const heightAboveLowestLabel = (priceInLabelUnit - lowestLabel) / priceDifferencePerPoint;
  const y = CHART_HEIGHT - heightAboveLowestLabel + TOP_MARGIN;
  // A price near the lowest label, or below it, is drawn exactly at that label.
  if (y > CHART_HEIGHT) return CHART_HEIGHT + TOP_MARGIN;
  // A price above the chart is drawn at the upper edge.
  return Math.max(0, y);
}
