import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { PlainTopTabView } from '@/ui/tabs/TopTabView';

import { BUY_TYPES, BUY_TYPES_KOR, type CalculatorBuyType } from './buyTypeTables';
import type { TabPlace } from './tabs/tabParts';

type Props = {
  buyTypes: CalculatorBuyType[];
  current: CalculatorBuyType;
  onChoose: (buyType: CalculatorBuyType) => void;
  renderTab: (buyType: CalculatorBuyType, place: TabPlace) => ReactNode;
};

const BAR_HEIGHT = 40;

/** The tabs, as high as the one that is shown. The pager of phones has no height of its own, so it is told. */
export function CalculatorTabView({ buyTypes, current, onChoose, renderTab }: Props) {
  const [pageHeight, setPageHeight] = useState(0);
  const activeTabIndex = buyTypes.indexOf(current);
  if (buyTypes.length === 0) return null;
  return (
    <View style={!isWeb && { height: BAR_HEIGHT + pageHeight }}>
      <PlainTopTabView
        routes={buyTypes.map((buyType, idx) => ({
          key: String(buyType),
          title: BUY_TYPES_KOR[buyType],
          buyType,
          idx,
        }))}
        currentIndex={activeTabIndex}
        onIndexChange={(index) => onChoose(buyTypes[index] ?? current)}
        fontSize="small"
        tabHeight={BAR_HEIGHT}
        isBlueIndicator={current === BUY_TYPES.ADINSTALLMENT}
        renderScene={({ route: { buyType, idx } }) =>
          isWeb ? (
            renderTab(buyType, { activeTabIndex, idx })
          ) : (
            <View
              style={styles.measured}
              onLayout={({ nativeEvent }) => buyType === current && setPageHeight(nativeEvent.layout.height)}
            >
              {renderTab(buyType, { activeTabIndex, idx })}
            </View>
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  measured: { position: 'absolute', top: 0, left: 0, right: 0 },
});
