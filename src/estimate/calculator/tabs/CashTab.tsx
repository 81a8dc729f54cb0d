import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { BUY_TYPES } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { PriceBreakdown, type BreakdownAmounts } from '../results/PriceBreakdown';
import { ResultSection } from '../results/resultParts';
import type { CalculatorResult } from '../types';
import { calculateCash } from './calculations';
import type { TabPlace } from './tabParts';

/** For imported cars. It asks once, for the tax of the car without options. */
export function CashTab({ activeTabIndex, idx, discount }: TabPlace & { discount: number }) {
  const { selectedCarPrice, totalOptionPrice } = useAppSelector((state) => state.estimateCalculator);
  const [result, setResult] = useState<CalculatorResult>();

  useEffect(() => {
    void calculateCash().then(setResult);
  }, []);

  if (activeTabIndex !== idx || !result) return null;
  return (
    <CashResult
      brand={result.brand}
      price={selectedCarPrice}
      optionPrice={totalOptionPrice}
      discount={discount}
      tax={result.register_tax}
    />
  );
}

const CashResult = (props: BreakdownAmounts & { brand?: string }) => (
  <View style={{ paddingHorizontal: 20 }}>
    <ResultSection>
      {/* No offers stand above it here, so the heading's own gap is enough. */}
      <View style={{ marginTop: -24 }}>
        <PriceBreakdown {...props} buyType={BUY_TYPES.CASH} />
      </View>
    </ResultSection>
  </View>
);
