import { useRoute } from '@react-navigation/native';
import { useState } from 'react';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';

import { BUY_TYPES_ENG, type FinancedBuyType } from '../buyTypeTables';
import { getCalculatorState, useCalculatorState } from '../calculatorState';
import { joinOptionIds, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import { getSelectedTerm } from '../getSelectedTerm';
import type { CalculatorCarBasicInfo, CalculatorReply } from '../types';
import { fetchEstimate } from './fetchEstimate';

/** Returns all inputs of an estimate as one text, so that they can be compared. */
const serializeInputs = (state: EstimateCalculatorState, buyType: FinancedBuyType) =>
  JSON.stringify([
    state.selectedIdCarGrade,
    joinOptionIds(state),
    { ...state[BUY_TYPES_ENG[buyType]], duration: getSelectedTerm(state, buyType) },
  ]);

/**
 * Requests the estimates of a tab. `reply` is the last estimate. It is undefined if the user has changed an option or a
 * condition after that estimate.
 */
export function useEstimate(buyType: FinancedBuyType, carData: CalculatorCarBasicInfo) {
  const { from } = useRouteParams();
  const { key } = useRoute();
  const inputs = useCalculatorState((calculator) => serializeInputs(calculator, buyType));
  const [estimate, setEstimate] = useState<{ inputs: string; reply: CalculatorReply }>();

  /** Requests an estimate for the current inputs of the calculator. */
  async function requestEstimate(): Promise<CalculatorReply> {
    // Read the inputs from the store. The variable `inputs` would not show what the user changes during the request.
    const readInputs = () => serializeInputs(getCalculatorState(key, getStore().getState()), buyType);
    const requestedInputs = readInputs();
    const reply = await fetchEstimate({ buyType, from, carData });
    // If the user has changed the inputs meanwhile, this reply is outdated. Don't show it.
    if (requestedInputs === readInputs()) setEstimate({ inputs: requestedInputs, reply });
    return reply;
  }

  return { reply: estimate?.inputs === inputs ? estimate.reply : undefined, requestEstimate };
}
