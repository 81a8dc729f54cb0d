import { useEffect, useEffectEvent } from 'react';

import { BUY_TYPES } from '@/core/config/constants';

import { CalculationForm, type TabProps } from './tabParts';
import { showCalculationError, useEstimate } from './useEstimate';
import { CardInstallmentResult } from '../results/CardInstallmentResult';

const buyType = BUY_TYPES.ADINSTALLMENT;

/** The first tab. It shows an estimate without being asked. */
export function CardInstallmentTab({ activeTabIndex, idx, carData, onPress }: TabProps) {
  const { reply, estimateNow } = useEstimate(buyType, carData);
  const startAtCreation = useEffectEvent(() => void estimateNow());
  useEffect(() => startAtCreation(), []);

  if (activeTabIndex !== idx) return null;
  return (
    <CalculationForm
      buyType={buyType}
      onCalculate={async () => {
        if (await estimateNow()) onPress(buyType);
        else showCalculationError();
      }}
    >
      {reply && <CardInstallmentResult info={reply} discount={carData.discount} />}
    </CalculationForm>
  );
}
