import { useEffect, useEffectEvent } from 'react';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { CalculationForm, type TabProps } from './CalculationForm';
import { useEstimate } from './useEstimate';
import { CardInstallmentResult } from '../results/CardInstallmentResult';

const buyType = CALCULATOR_BUY_TYPES.ADINSTALLMENT;

/** The tab that is selected at first. It calculates an estimate as soon as it opens. */
export function CardInstallmentTab({ activeTabIndex, idx, carData, onPress }: TabProps) {
  const { reply, requestEstimate } = useEstimate(buyType, carData);
  const requestFirstEstimate = useEffectEvent(() => {
    // A failure shows no message, because the user has not asked for this estimate. The button can request it again.
    requestEstimate().catch(() => undefined);
  });
  useEffect(() => requestFirstEstimate(), []);

  if (activeTabIndex !== idx) return null;
  return (
    <CalculationForm
      buyType={buyType}
      onCalculate={async () => {
        await requestEstimate();
        onPress(buyType);
      }}
    >
      {reply && <CardInstallmentResult info={reply} discount={carData.discount} />}
    </CalculationForm>
  );
}
