import { BUY_TYPES_ENG, type FinancedBuyType } from './buyTypeTables';
import type { EstimateCalculatorState } from './estimateCalculatorSlice';

const DEFAULT_TERM = 48;

/**
 * Returns the term that the user has selected, in months. The user may have selected it for an earlier car, and this
 * car may not be offered with that term. Then this returns 48 months, or else the last term that this car has.
 */
export function getSelectedTerm(state: EstimateCalculatorState, buyType: FinancedBuyType): number {
  const { duration } = state[BUY_TYPES_ENG[buyType]];
  const terms = state.selectedCarDuration?.[buyType];
  if (!terms?.length || terms.includes(duration)) return duration;
  return terms.includes(DEFAULT_TERM) ? DEFAULT_TERM : terms.at(-1)!;
}
