import { useEffect, useEffectEvent, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useTimers } from '@/core/useTimers';

import {
  CALCULATOR_BUY_TYPES,
  CALCULATOR_BUY_TYPES_KOR,
  PAY_TYPE_WORDS,
  type CalculatorBuyType,
} from './buyTypeTables';
import { useCalculator } from './calculatorState';
import type { CalculatorCarBasicInfo, CarDurationTable } from './types';

const { ADINSTALLMENT, INSTALLMENT, CASH } = CALCULATOR_BUY_TYPES;

function listBuyTypes({ brand, model }: CalculatorCarBasicInfo, durations: CarDurationTable | null) {
  const hasNoCashback = brand === '현대' && model === 'CASPER';
  return Object.values(CALCULATOR_BUY_TYPES).filter(
    (buyType) => durations?.[buyType] && !(hasNoCashback && (buyType === INSTALLMENT || buyType === CASH)),
  );
}

/** The buy types that the car is offered with, and the one that is shown. */
export function useCalculatorTabs(
  car: CalculatorCarBasicInfo,
  onChange: (buyType: CalculatorBuyType) => void,
) {
  const navigation = useScreenNavigation<'EstimateCalculator'>();
  const { payType, from } = useRouteParams<'EstimateCalculator'>();
  const durations = useCalculator(({ selectedCarDuration }) => selectedCarDuration);
  const buyTypes = listBuyTypes(car, durations);
  const named = Object.values(CALCULATOR_BUY_TYPES).find(
    (key) => PAY_TYPE_WORDS[key].toUpperCase() === String(payType).toUpperCase(),
  );
  // Not a position: the tabs are those of the car before until this one's terms have come.
  const [chosen, setChosen] = useState<CalculatorBuyType>(ADINSTALLMENT);
  const current = buyTypes.includes(chosen) ? chosen : ADINSTALLMENT;
  const timers = useTimers({ routeUpdate: 0 });

  function choose(buyType: CalculatorBuyType): void {
    if (buyType === current) return;
    setChosen(buyType);
    logAction('estimate_tab_click', `${CALCULATOR_BUY_TYPES_KOR[buyType]} 탭`);
    onChange(buyType);
    timers.set('routeUpdate', () => navigation.setParams({ payType: PAY_TYPE_WORDS[buyType] }));
  }

  const pushed = from === 'push' && buyTypes.find((key) => key === named && key !== ADINSTALLMENT);
  const choosePushed = useEffectEvent(choose);
  useEffect(() => {
    if (!pushed) return undefined;
    // As a tap would: once the tab view stands.
    const tap = setTimeout(() => choosePushed(pushed), 0);
    return () => clearTimeout(tap);
  }, [pushed]);

  return { buyTypes, current, choose };
}
