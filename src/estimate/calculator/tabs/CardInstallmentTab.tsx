import { useEffect, useEffectEvent } from 'react';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { CalculationForm, type TabProps } from './CalculationForm';
import { useEstimate } from './useEstimate';
import { CardInstallmentResult } from '../results/CardInstallmentResult';

const buyType = CALCULATOR_BUY_TYPES.ADINSTALLMENT;

/** Nobody has asked for the first one, and the button is there. */
const stayWithoutEstimate = () => undefined;

/** The first tab. It shows an estimate without being asked. */
export function CardInstallmentTab({ activeTabIndex, idx, carData, onPress }: TabProps) {
  const { reply, estimateNow } = useEstimate(buyType, carData);
  const startUnasked = useEffectEvent(() => void estimateNow().catch(stayWithoutEstimate));
  useEffect(() => startUnasked(), []);

  if (activeTabIndex !== idx) return null;
  return (
    <CalculationForm
      buyType={buyType}
      onCalculate={async () => {
        await estimateNow();
        onPress(buyType);
      }}
    >
      {reply && <CardInstallmentResult info={reply} discount={carData.discount} />}
    </CalculationForm>
  );
}
