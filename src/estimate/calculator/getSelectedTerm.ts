import { BUY_TYPES_ENG, type FinancedBuyType } from './buyTypeTables';
import type { EstimateCalculatorState } from './estimateCalculatorSlice';

const USUAL_TERM = 48;

/** The chosen term. It may have been chosen for another car: one that doesn't have it gets its own usual one. */
export function termOf(state: EstimateCalculatorState, buyType: FinancedBuyType): number {
  const { duration } = state[BUY_TYPES_ENG[buyType]];
  const terms = state.selectedCarDuration?.[buyType];
  if (!terms?.length || terms.includes(duration)) return duration;
  return terms.includes(USUAL_TERM) ? USUAL_TERM : terms.at(-1)!;
}
