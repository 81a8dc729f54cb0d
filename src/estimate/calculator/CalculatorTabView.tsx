import type { ReactNode } from 'react';

import { PlainTopTabView } from '@/ui/tabs/TopTabView';

import { CALCULATOR_BUY_TYPES, CALCULATOR_BUY_TYPES_KOR, type CalculatorBuyType } from './buyTypeTables';
import type { TabPlace } from './tabs/tabParts';

type Props = {
  buyTypes: CalculatorBuyType[];
  current: CalculatorBuyType;
  onChoose: (buyType: CalculatorBuyType) => void;
  renderTab: (buyType: CalculatorBuyType, place: TabPlace) => ReactNode;
};

/** The tabs, as high as the one that is shown: the others are empty. */
export function CalculatorTabView({ buyTypes, current, onChoose, renderTab }: Props) {
  const activeTabIndex = buyTypes.indexOf(current);
  if (buyTypes.length === 0) return null;
  return (
    <PlainTopTabView
      routes={buyTypes.map((buyType, idx) => ({
        key: String(buyType),
        title: CALCULATOR_BUY_TYPES_KOR[buyType],
        buyType,
        idx,
      }))}
      currentIndex={activeTabIndex}
      onIndexChange={(index) => onChoose(buyTypes[index] ?? current)}
      fontSize="small"
      isBlueIndicator={current === CALCULATOR_BUY_TYPES.ADINSTALLMENT}
      renderScene={({ route: { buyType, idx } }) => renderTab(buyType, { activeTabIndex, idx })}
    />
  );
}
