import { useState } from 'react';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppSelector } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import { BUY_TYPES_ENG } from '../buyTypeTables';
import { optionIdsOf, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo, CalculatorReply, FinancedBuyType } from '../types';
import { calculate } from './calculations';

export const showCalculationError = () => Toast.show('에러가 발생했습니다');

/** All that an estimate rests on. */
const inputsOf = (state: EstimateCalculatorState, buyType: FinancedBuyType) =>
  JSON.stringify([state.selectedIdCarGrade, optionIdsOf(state), state[BUY_TYPES_ENG[buyType]]]);

/** A tab's last estimate. It is gone as soon as an option or a condition is another than it was worked out for. */
export function useEstimate(buyType: FinancedBuyType, carData: CalculatorCarBasicInfo) {
  const { from } = useRouteParams();
  const inputs = useAppSelector((state) => inputsOf(state.estimateCalculator, buyType));
  const [estimate, setEstimate] = useState<{ inputs: string; reply: CalculatorReply }>();

  async function estimateNow(): Promise<CalculatorReply | undefined> {
    const readInputs = () => inputsOf(getStore().getState().estimateCalculator, buyType);
    const asked = readInputs();
    const reply = await calculate({ buyType, from, carData });
    // A slow reply must not take the place of a newer one.
    if (reply && asked === readInputs()) setEstimate({ inputs: asked, reply });
    return reply;
  }

  return { reply: estimate?.inputs === inputs ? estimate.reply : undefined, estimateNow };
}
