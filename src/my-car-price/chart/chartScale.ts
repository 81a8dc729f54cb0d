import { changeToPriceUnit } from '../prices';

/** The distance between the highest and the lowest price label. */
export const CHART_HEIGHT = 210;

/** The distance between the upper edge of the chart and its highest label. */
const TOP_MARGIN = 15;
/** If the price hardly changes, the labels have this difference, in won. Otherwise all would show the same amount. */
const MIN_STEP = 1_000_000;

/**
 * Returns the seven price labels from top to bottom, in units of 10,000 won. Today's price is the second label, and the
 * price in three years the second last.
 */
export function getPriceLabels(today: number, inThreeYears: number): number[] {
  const createLabels = (step: number) =>
    [5, 4, 3, 2, 1, 0, -1].map((steps) => changeToPriceUnit(inThreeYears + steps * step));
  const labels = createLabels((today - inThreeYears) / 4);
  const areAllEqual = labels[0] === labels.at(-1);
  return areAllEqual ? createLabels(MIN_STEP) : labels;
}

/**
 * Returns the distance of a price from the chart's upper edge. A price beyond the labels is placed at the nearest edge.
 */
export function getPointY(won: number, labels: number[]): number {
  const bottom = labels.at(-1)!;
  const unitsPerPoint = (labels[0]! - bottom) / CHART_HEIGHT;
  const y = CHART_HEIGHT - (won / 10_000 - bottom) / unitsPerPoint + TOP_MARGIN;
  return y > CHART_HEIGHT ? CHART_HEIGHT + TOP_MARGIN : Math.max(0, y);
}
