import { changeToPriceUnit } from '../prices';

/** From the top price label down to the bottom one. */
export const CHART_HEIGHT = 210;

/** Where the top label lies. */
const TOP = 15;
/** In won, for a price that hardly moves: its labels would all read the same. */
const FLAT_STEP = 1_000_000;

/** Seven prices in units of 10,000 won. Today's is the second, that in three years the last but one. */
export function priceLabelsOf(today: number, inThreeYears: number): number[] {
  const labelsBy = (step: number) =>
    [5, 4, 3, 2, 1, 0, -1].map((steps) => changeToPriceUnit(inThreeYears + steps * step));
  const labels = labelsBy((today - inThreeYears) / 4);
  return labels[0] === labels.at(-1) ? labelsBy(FLAT_STEP) : labels;
}

/** How far down an amount lies among the labels. One beyond them stays at the chart's edge. */
export function yOf(won: number, labels: number[]): number {
  const bottom = labels.at(-1)!;
  const scale = (labels[0]! - bottom) / CHART_HEIGHT;
  const y = CHART_HEIGHT - (won / 10_000 - bottom) / scale + TOP;
  return y > CHART_HEIGHT ? CHART_HEIGHT + TOP : Math.max(0, y);
}
