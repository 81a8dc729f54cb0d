import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';

import { sameForEveryone } from '@/core/api/query';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { Skeleton } from '@/ui/layout/Placeholders';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { askedOnce } from '../calculatorApi';
import { useCalculator } from '../calculatorState';
import { optionIdsOf } from '../estimateCalculatorSlice';
import { calculateCash } from './calculateEstimate';
import type { TabPlace } from './CalculationForm';
import { PriceBreakdown, type BreakdownAmounts } from '../results/PriceBreakdown';
import { ResultSection } from '../results/resultParts';

type Props = TabPlace & { idCarGrade: number; price: number; discount: number };

/** For imported cars. What it asks for is the tax, which rises with the price and the options. */
export function CashTab({ activeTabIndex, idx, idCarGrade, price, discount }: Props) {
  const totalOptionPrice = useCalculator((calculator) => calculator.totalOptionPrice);
  const optionIds = useCalculator(optionIdsOf);
  const {
    data: result,
    isFetching,
    refetch,
  } = useQuery({
    queryKey: ['cash-estimate', idCarGrade, price, optionIds],
    queryFn: () => calculateCash(idCarGrade, optionIds),
    ...sameForEveryone,
    ...askedOnce,
  });

  if (activeTabIndex !== idx) return null;
  if (isFetching) return <CashSkeleton />;
  if (!result) return <LoadFailure text="견적을 불러오지 못했습니다." onRetry={() => void refetch()} />;
  return (
    <CashResult
      brand={result.brand}
      price={price}
      optionPrice={totalOptionPrice}
      discount={discount}
      tax={result.register_tax}
    />
  );
}

const CashSkeleton = () => (
  <View aria-busy style={{ padding: 20, gap: 24 }}>
    {[150, 220, 220, 220].map((width, row) => (
      <Skeleton key={row} width={width} height={20} />
    ))}
  </View>
);

const CashResult = (props: BreakdownAmounts & { brand?: string }) => (
  <View style={{ paddingHorizontal: 20 }}>
    <ResultSection>
      {/* No offers stand above it here, so the heading's own gap is enough. */}
      <View style={{ marginTop: -24 }}>
        <PriceBreakdown {...props} buyType={CALCULATOR_BUY_TYPES.CASH} />
      </View>
    </ResultSection>
  </View>
);
