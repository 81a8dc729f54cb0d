/*
 * Renders the tab bar of the calculator and hands each buy type that the car is offered with to
 * `renderTab` for its content. The parent holds the selection: `current` comes in, and a change of
 * tab goes out through `onSelect`. Without buy types it renders nothing.
 */
import type { ReactNode } from 'react';

import { PlainTopTabView } from '@/ui/tabs/TopTabView';

import { CALCULATOR_BUY_TYPES, CALCULATOR_BUY_TYPES_KOR, type CalculatorBuyType } from './buyTypeTables';
import type { TabPosition } from './tabs/CalculationForm';

type Props = {
  buyTypes: CalculatorBuyType[];
  current: CalculatorBuyType;
  onSelect: (buyType: CalculatorBuyType) => void;
  renderTab: (buyType: CalculatorBuyType, position: TabPosition) => ReactNode;
};

const { ADINSTALLMENT, INSTALLMENT, CASH } = CALCULATOR_BUY_TYPES;

const createTabRoute = (key: CalculatorBuyType) => ({ key, title: CALCULATOR_BUY_TYPES_KOR[key] });

export const ESTIMATE_CACULATOR_ROUTES = Object.values(CALCULATOR_BUY_TYPES).map(createTabRoute);
export const ESTIMATE_CACULATOR_ELECTRIC_ROUTES = [ADINSTALLMENT, INSTALLMENT, CASH].map(createTabRoute);

/** The tabs of the calculator, one for each buy type that the car is offered with. */
export function CalculatorTabView({ buyTypes, current, onSelect, renderTab }: Props) {
  const activeTabIndex = buyTypes.indexOf(current);
  if (buyTypes.length === 0) return null;
  // The filter keeps the order of the route table, but `currentIndex` and `onIndexChange` count
  // positions in `buyTypes`. So `buyTypes` must list its entries in the order of the table,
  // without duplicates.
  const tabs = ESTIMATE_CACULATOR_ROUTES.filter(({ key }) => buyTypes.includes(key));
  return (
    <PlainTopTabView
      routes={tabs.map(({ key: buyType, title }, idx) => ({ key: String(buyType), title, buyType, idx }))}
      currentIndex={activeTabIndex}
      onIndexChange={(index) => onSelect(buyTypes[index] ?? current)}
      fontSize="small"
      isBlueIndicator={current === ADINSTALLMENT}
      renderScene={({ route: { buyType, idx } }) => renderTab(buyType, { activeTabIndex, idx })}
    />
  );
}
