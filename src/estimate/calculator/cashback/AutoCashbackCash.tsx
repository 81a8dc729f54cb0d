/*
 * Shows the cashback benefits for a cash purchase and reports an estimate whenever the tab comes
 * into view. The parent passes in the loading state and the retry function, while the benefits
 * come from the state of this screen's calculator, even if another one covers it. An inactive tab
 * draws nothing but stays mounted, so its hooks keep running.
 */
import { useEffect, useEffectEvent } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { useCalculatorState } from '../calculatorState';
import { estimateEndEvent } from '../estimateEndEvent';
import { TabBody, type TabPosition } from '../tabs/CalculationForm';
import type { CalculatorCarBasicInfo } from '../types';
import {
  AutoCashbackBanner,
  BenefitCard,
  BenefitName,
  BenefitResultHeader,
  BenefitRow,
  BenefitSkeletons,
  BenefitTotalRow,
} from './benefitParts';
import type { CashbackState } from './useLoadCashBenefits';

/** The cash tab of a domestic car. It lists the cashback benefits that `useLoadCashBenefits` has put into the store. */
export function AutoCashbackCash({
  activeTabIndex,
  idx,
  carBasicInfo,
  cashback: { isLoading, retry },
}: TabPosition & { carBasicInfo: CalculatorCarBasicInfo; cashback: CashbackState }) {
  const { from } = useRouteParams();
  const benefits = useCalculatorState(({ cashBenefitList }) => cashBenefitList);
  const isActive = activeTabIndex === idx;
  // The hook has to be on the left of `&&`. On the right it would be skipped while the tab is
  // inactive, and React needs the same hooks in each render.
  const isVisible = useIsScreenFocused() && isActive;

  // As an effect event, this reads the current car and `from` without making them dependencies, so
  // a change of either sends no further report.
  const reportEstimate = useEffectEvent(() => {
    const { brand, model, id_cargrade: carGradeId } = carBasicInfo;
    estimateEndEvent({ from, action: '견적계산 완료', autocashback: 'N', brand, model, carGradeId });
  });
  // Leaving the screen or the tab and coming back makes `isVisible` true again, which reports once
  // more.
  useEffect(() => {
    if (isVisible) reportEstimate();
  }, [isVisible]);

  // This return must stay below the hooks, for the same reason.
  if (!isActive) return null;
  // The placeholders, the failure and the cards don't exclude each other: benefits that are in the
  // store are shown in any case.
  return (
    <>
      <AutoCashbackBanner />
      <TabBody>
        <BenefitResultHeader />
        {isLoading && <BenefitSkeletons />}
        {retry && <LoadFailure text="혜택을 불러오지 못했습니다." onRetry={retry} />}
        {benefits.map((item) => (
          <BenefitCard key={item.image_url} logoUrl={item.image_url}>
            <BenefitName name={item.card_benefit_name} />
            <BenefitRow
              title="카드사 혜택"
              percentage={item.card_company_percentage}
              price={item.card_company_benefit}
            />
            <BenefitRow title="카브린 혜택" percentage={item.kavrin_percentage} price={item.kavrin_benefit} />
            <BenefitTotalRow
              title="혜택 합계"
              percentage={item.total_percentage}
              price={item.total_benefit}
            />
          </BenefitCard>
        ))}
      </TabBody>
    </>
  );
}
