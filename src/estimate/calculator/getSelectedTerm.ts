import { BUY_TYPES_ENG, type FinancedBuyType } from './buyTypeTables';
import type { EstimateCalculatorState } from './estimateCalculatorSlice';

const DEFAULT_TERM = 48;

/** Returns the selected term in months. */
export function getSelectedTerm(state: EstimateCalculatorState, buyType: FinancedBuyType): number {
  const { duration } = state[BUY_TYPES_ENG[buyType]];
  const terms = state.selectedCarDuration?.[buyType];
  if (!terms?.length || terms.includes(duration)) return duration;
  // The user has selected the term for an earlier car, and this car is not offered with it.
  return terms.includes(DEFAULT_TERM) ? DEFAULT_TERM : terms.at(-1)!;
}
