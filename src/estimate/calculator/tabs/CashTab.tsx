/*
 * Loads the registration tax of a cash purchase and shows it in a price breakdown. The option IDs
 * from the calculator's state and the car grade go to `fetchCashEstimate`, and its reply supplies
 * the tax and the brand. The price and the discount come straight from the props. Depending on the
 * tab and the query, the screen shows nothing, a skeleton, a failure with a retry, or the result.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';

import { sameForEveryone } from '@/core/api/query';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { Skeleton } from '@/ui/layout/Placeholders';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { neverRefetched } from '../calculatorApi';
import { useCalculatorState } from '../calculatorState';
import { getOptionPrice, joinOptionIds } from '../estimateCalculatorSlice';
import type { TabPosition } from './CalculationForm';
import { fetchCashEstimate } from './fetchEstimate';
import { PriceBreakdown, type BreakdownAmounts } from '../results/PriceBreakdown';
import { ResultSection } from '../results/resultParts';

type Props = TabPosition & { idCarGrade: number; price: number; discount: number };

/** The cash tab of an imported car. It only has to load the tax, because the prices are known already. */
export function CashTab({ activeTabIndex, idx, idCarGrade, price, discount }: Props) {
  const optionPrice = useCalculatorState(getOptionPrice);
  const optionIds = useCalculatorState(joinOptionIds);
  // The key holds the option IDs as one text, the same text that the request sends, so a changed
  // selection gets its own estimate. A changed price also leads to a new entry.
  const {
    data: result,
    isFetching,
    refetch,
  } = useQuery({
    queryKey: ['cash-estimate', idCarGrade, price, optionIds],
    queryFn: () => fetchCashEstimate(idCarGrade, optionIds),
    ...sameForEveryone,
    ...neverRefetched,
  });

  // Must stay below the hooks, because React needs the same hooks in each render.
  if (activeTabIndex !== idx) return null;
  // Checked before `result`: during a retry after a failure there is still no result, and the
  // failure would stay on the screen instead of the skeleton.
  if (isFetching) return <CashSkeleton />;
  if (!result) return <LoadFailure text="견적을 불러오지 못했습니다." onRetry={() => void refetch()} />;
  return (
    <CashResult
      brand={result.brand}
      price={price}
      optionPrice={optionPrice}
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
      {/* Removes the top margin of the breakdown. Other tabs need it, because they show offers above the breakdown. */}
      <View style={{ marginTop: -24 }}>
        <PriceBreakdown {...props} buyType={CALCULATOR_BUY_TYPES.CASH} />
      </View>
    </ResultSection>
  </View>
);
