import { useEffect, useEffectEvent } from 'react';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { CalculationForm, type TabProps } from './CalculationForm';
import { useEstimate } from './useEstimate';
import { CardInstallmentResult } from '../results/CardInstallmentResult';

const buyType = CALCULATOR_BUY_TYPES.ADINSTALLMENT;

/** The tab for card instalments. It is selected at first, so it calculates an estimate without a tap on its button. */
export function CardInstallmentTab({ activeTabIndex, idx, carData, onPress }: TabProps) {
  const { reply, requestEstimate } = useEstimate(buyType, carData);
  const requestFirstEstimate = useEffectEvent(() => {
    // The user has not asked for this estimate, so a failure shows no message.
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
