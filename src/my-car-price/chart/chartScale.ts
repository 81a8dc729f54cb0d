import { changeToPriceUnit } from '../prices';

/** The distance between the highest and the lowest price label. */
export const CHART_HEIGHT = 210;

/** The distance between the upper edge of the chart and its highest label. */
const TOP_MARGIN = 15;
/** The difference between two labels if the price hardly changes, in won. */
const STEP_OF_CONSTANT_PRICE = 1_000_000;

/** Returns the seven price labels of the chart from top to bottom, in units of 10,000 won. */
export function getPriceLabels(today: number, inThreeYears: number): number[] {
  // The second label is today's price, and the second last is the price in three years. So they are four steps apart.
  const stepsAboveLastPrice = [5, 4, 3, 2, 1, 0, -1];
  const createLabels = (step: number) =>
    stepsAboveLastPrice.map((stepCount) => changeToPriceUnit(inThreeYears + stepCount * step));
  const labels = createLabels((today - inThreeYears) / 4);
  const areAllEqual = labels[0] === labels.at(-1);
  return areAllEqual ? createLabels(STEP_OF_CONSTANT_PRICE) : labels;
}

/** Returns how far below the upper edge of the chart a price is drawn. */
export function getPointY(won: number, labels: number[]): number {
  const highestLabel = labels[0]!;
  const lowestLabel = labels.at(-1)!;
  const priceUnitsPerPoint = (highestLabel - lowestLabel) / CHART_HEIGHT;
  const heightAboveLowestLabel = (won / 10_000 - lowestLabel) / priceUnitsPerPoint;
  const y = CHART_HEIGHT - heightAboveLowestLabel + TOP_MARGIN;
  // A price below the chart is drawn at the lowest label, and a price above the chart at the upper edge.
  const isTooLow = y > CHART_HEIGHT;
  return isTooLow ? CHART_HEIGHT + TOP_MARGIN : Math.max(0, y);
}
