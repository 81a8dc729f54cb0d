import { useRoute } from '@react-navigation/native';
import { useState } from 'react';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';

import { BUY_TYPES_ENG, type FinancedBuyType } from '../buyTypeTables';
import { calculatorOf, useCalculator } from '../calculatorState';
import { optionIdsOf, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import { termOf } from '../getSelectedTerm';
import type { CalculatorCarBasicInfo, CalculatorReply } from '../types';
import { calculate } from './calculateEstimate';

/** All that an estimate rests on. */
const inputsOf = (state: EstimateCalculatorState, buyType: FinancedBuyType) =>
  JSON.stringify([
    state.selectedIdCarGrade,
    optionIdsOf(state),
    { ...state[BUY_TYPES_ENG[buyType]], duration: termOf(state, buyType) },
  ]);

/**
 * A tab's last estimate. It is gone as soon as an option or a condition is another than it was worked out for, and stays
 * when a newer calculation fails.
 */
export function useEstimate(buyType: FinancedBuyType, carData: CalculatorCarBasicInfo) {
  const { from } = useRouteParams();
  const { key } = useRoute();
  const inputs = useCalculator((calculator) => inputsOf(calculator, buyType));
  const [estimate, setEstimate] = useState<{ inputs: string; reply: CalculatorReply }>();

  async function estimateNow(): Promise<CalculatorReply> {
    const readInputs = () => inputsOf(calculatorOf(key, getStore().getState()), buyType);
    const asked = readInputs();
    const reply = await calculate({ buyType, from, carData });
    // A slow reply must not take the place of a newer one.
    if (asked === readInputs()) setEstimate({ inputs: asked, reply });
    return reply;
  }

  return { reply: estimate?.inputs === inputs ? estimate.reply : undefined, estimateNow };
}
