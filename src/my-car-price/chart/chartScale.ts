import { changeToPriceUnit } from '../prices';

/** The distance between the highest and the lowest price label. */
export const CHART_HEIGHT = 210;

/** The distance between the upper edge of the chart and its highest label. */
const TOP_MARGIN = 15;
/**
 * The difference between two labels, in won, if the price hardly changes. With a smaller difference, all labels would
 * show the same amount.
 */
const MIN_STEP = 1_000_000;

/**
 * Returns the seven price labels from top to bottom, in units of 10,000 won. Today's price is the second label, and the
 * price in three years the second last.
 */
export function getPriceLabels(today: number, inThreeYears: number): number[] {
  // The numbers say how many steps a label is above the price in three years.
  const createLabels = (step: number) =>
    [5, 4, 3, 2, 1, 0, -1].map((stepCount) => changeToPriceUnit(inThreeYears + stepCount * step));
  const labels = createLabels((today - inThreeYears) / 4);
  const areAllEqual = labels[0] === labels.at(-1);
  return areAllEqual ? createLabels(MIN_STEP) : labels;
}

/**
 * Returns how far below the chart's upper edge a price is drawn. A price beyond the labels is drawn at the nearest
 * edge.
 */
export function getPointY(won: number, labels: number[]): number {
  const highestLabel = labels[0]!;
  const lowestLabel = labels.at(-1)!;
  const priceUnitsPerPoint = (highestLabel - lowestLabel) / CHART_HEIGHT;
  const heightAboveLowestLabel = (won / 10_000 - lowestLabel) / priceUnitsPerPoint;
  const y = CHART_HEIGHT - heightAboveLowestLabel + TOP_MARGIN;
  return y > CHART_HEIGHT ? CHART_HEIGHT + TOP_MARGIN : Math.max(0, y);
}
