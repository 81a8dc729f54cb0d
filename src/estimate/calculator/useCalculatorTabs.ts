import { useEffect, useEffectEvent, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useTimers } from '@/core/useTimers';

import {
  CALCULATOR_BUY_TYPES,
  CALCULATOR_BUY_TYPES_KOR,
  PAY_TYPE_ROUTE_PARAMS,
  type CalculatorBuyType,
} from './buyTypeTables';
import { useCalculatorState } from './calculatorState';
import type { CalculatorCarBasicInfo, CarDurationTable } from './types';

const { ADINSTALLMENT, INSTALLMENT, CASH } = CALCULATOR_BUY_TYPES;

/** Returns the buy type for the route parameter `payType`, such as "lease" or "LEASE". */
const findBuyTypeOfRoute = (payType: unknown) =>
  Object.values(CALCULATOR_BUY_TYPES).find(
    (buyType) => PAY_TYPE_ROUTE_PARAMS[buyType].toUpperCase() === String(payType).toUpperCase(),
  );

/** Returns the buy types that the car is offered with. Each of them gets a tab. */
function listOfferedBuyTypes({ brand, model }: CalculatorCarBasicInfo, durations: CarDurationTable | null) {
  const hasNoCashback = brand === '현대' && model === 'CASPER';
  return Object.values(CALCULATOR_BUY_TYPES).filter((buyType) => {
    // For a domestic car, the tabs for instalments and cash only show the auto-cashback.
    const isCashbackTab = buyType === INSTALLMENT || buyType === CASH;
    if (hasNoCashback && isCashbackTab) return false;
    // Undefined or null if the car is not offered with this buy type.
    return durations?.[buyType];
  });
}

/** Returns the calculator's tabs, each of which is a buy type. `current` is the selected one. */
export function useCalculatorTabs(
  car: CalculatorCarBasicInfo,
  onChange: (buyType: CalculatorBuyType) => void,
) {
  const navigation = useScreenNavigation<'EstimateCalculator'>();
  const { payType, from } = useRouteParams<'EstimateCalculator'>();
  const durations = useCalculatorState(({ selectedCarDuration }) => selectedCarDuration);
  const buyTypes = listOfferedBuyTypes(car, durations);
  const buyTypeOfRoute = findBuyTypeOfRoute(payType);
  // The state is a buy type and not an index: when the terms of the car load, tabs appear or disappear, and the indexes
  // change.
  const [selected, setSelected] = useState<CalculatorBuyType>(ADINSTALLMENT);
  const current = buyTypes.includes(selected) ? selected : ADINSTALLMENT;
  const timers = useTimers({ routeUpdate: 0 });

  /** Selects a tab, and writes its name into the route parameter `payType`. */
  function selectTab(buyType: CalculatorBuyType): void {
    if (buyType === current) return;
    setSelected(buyType);
    logAction('estimate_tab_click', `${CALCULATOR_BUY_TYPES_KOR[buyType]} 탭`);
    onChange(buyType);
    timers.set('routeUpdate', () => navigation.setParams({ payType: PAY_TYPE_ROUTE_PARAMS[buyType] }));
  }

  // A push notification can open the calculator at a certain tab. The first tab (`ADINSTALLMENT`) is selected already.
  const isOpenedByPush = from === 'push';
  const pushedBuyType =
    isOpenedByPush && buyTypes.find((buyType) => buyType === buyTypeOfRoute && buyType !== ADINSTALLMENT);
  const selectPushedTab = useEffectEvent(selectTab);
  useEffect(() => {
    if (!pushedBuyType) return undefined;
    // Wait until the tabs have rendered, as if the user had tapped the tab.
    const selection = setTimeout(() => selectPushedTab(pushedBuyType), 0);
    return () => clearTimeout(selection);
  }, [pushedBuyType]);

  return { buyTypes, current, selectTab };
}
