import { useEffect, useEffectEvent, useState } from 'react';

import { BUY_TYPES } from '@/core/config/constants';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { CardInstallmentResult } from '../results/CardInstallmentResult';
import type { CalculatorResult } from '../types';
import { calculate } from './calculations';
import { CalculationForm, type TabProps } from './tabParts';

const buyType = BUY_TYPES.ADINSTALLMENT;

/** The first tab. It shows an estimate without being asked. */
export function CardInstallmentTab({ activeTabIndex, idx, carData, onPress }: TabProps) {
  const { from } = useRouteParams();
  const [result, setResult] = useState<CalculatorResult>();

  const start = () => void calculate({ buyType, from, carData }).then((reply) => reply && setResult(reply));
  const startAtCreation = useEffectEvent(start);
  useEffect(() => startAtCreation(), []);

  if (activeTabIndex !== idx) return null;
  return (
    <CalculationForm
      buyType={buyType}
      onCalculate={() => {
        start();
        onPress(buyType);
      }}
    >
      {result && <CardInstallmentResult info={result} discount={carData.discount} />}
    </CalculationForm>
  );
}
