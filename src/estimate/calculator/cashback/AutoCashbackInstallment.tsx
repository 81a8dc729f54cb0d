/*
 * Asks the server which cashback each card company gives for this price and these instalment
 * conditions, and lists the reply as cards. The price arrives as a prop, while the term and the
 * up-front percentage come from the calculator store, where `PurchaseConditions` changes them. A
 * reply goes to two places: the store, and local state together with the inputs it was requested
 * for. The cards are drawn from the local state, and only while those inputs match the current
 * ones.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';

import { CALCULATOR_BUY_TYPES } from '../buyTypeTables';
import { useCalculatorState } from '../calculatorState';
import { PurchaseConditions } from '../conditions/PurchaseConditions';
import { handleInstallmentBenefitListAction } from '../estimateCalculatorSlice';
import { estimateEndEvent } from '../estimateEndEvent';
import { CalculateButton, TabBody, type TabProps } from '../tabs/CalculationForm';
import type { InstallmentBenefitItem } from '../types';
import {
  AutoCashbackBanner,
  BenefitCard,
  BenefitInterestRow,
  BenefitName,
  BenefitResultHeader,
  BenefitRow,
  BenefitTotalRow,
} from './benefitParts';
import { readBenefits, MIN_CASHBACK_PRICE, requestAutoCashbackInstallmentBenefit } from './cashbackApi';

type Props = TabProps & {
  totalPrice: number;
  /** Shows the button at the bottom of the screen that applies for the cashback. */
  showCashbackButton: () => void;
};

/** The instalment tab of a domestic car. It calculates the cashback that each card company pays. */
export function AutoCashbackInstallment({
  activeTabIndex,
  idx,
  carData,
  totalPrice,
  showCashbackButton,
  onPress,
}: Props) {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  // `prepaid` is a whole percentage, such as 30, and `duration` is in months.
  const { duration, prepaid } = useCalculatorState(({ installment }) => installment);
  // `calculated` contains the benefits, and the inputs they are for. If the user changes an input, the benefits are
  // hidden.
  const inputs = [totalPrice, duration, prepaid].join();
  // Undefined until the first request succeeds. For a total of 30000000, 48 months and 30%,
  // `inputs` is "30000000,48,30". If the user picks another term and then goes back to 48, the
  // strings match again and the old result reappears without a request.
  const [calculated, setCalculated] = useState<{ inputs: string; benefits: InstallmentBenefitItem[] }>();

  const logCalculation = () =>
    estimateEndEvent({
      from,
      buy_type: BUY_TYPES_PARAMS.ADINSTALLMENT,
      autocashback: 'Y',
      deposit: prepaid,
      duration,
      brand: carData.brand,
      model: carData.model,
      carGradeId: carData.id_cargrade,
    });

  /** Requests the benefits for the current price and conditions, and then scrolls to them. */
  async function requestBenefits(): Promise<void> {
    // A total equal to the minimum passes. Below it the press has no effect at all, and a result
    // from before stays in the state.
    const isTooCheapForCashback = totalPrice < MIN_CASHBACK_PRICE;
    if (isTooCheapForCashback) return;
    const isFirstCalculation = !calculated;
    // Called before the request, so the button appears even if the request then fails. In that
    // case `calculated` is still undefined, and the next press calls this again.
    if (isFirstCalculation) showCashbackButton();

    // The API takes a fraction, so 30 becomes 0.3. If the request fails, nothing below runs: no
    // event is logged, and the store and the previous result stay as they were.
    const reply = await requestAutoCashbackInstallmentBenefit(totalPrice, duration, prepaid / 100);
    const benefits = readBenefits(reply);
    logCalculation();
    dispatch(handleInstallmentBenefitListAction(benefits));
    // `inputs` is the value from the render in which the button was pressed. If the user changes a
    // condition while the request runs, the reply is stored under the old inputs and stays hidden.
    setCalculated({ inputs, benefits });
    onPress(CALCULATOR_BUY_TYPES.INSTALLMENT); // Scrolls to the result.
  }

  // This comes after the hooks, because React needs the same hooks in each render. It also keeps
  // the result while another tab is active, as long as the parent leaves this component mounted.
  if (activeTabIndex !== idx) return null;
  return (
    <>
      <AutoCashbackBanner />
      <TabBody>
        <PurchaseConditions buyType={CALCULATOR_BUY_TYPES.INSTALLMENT} />
        <BenefitCalculateButton title="할부 혜택 계산하기" handlePressButton={requestBenefits} />
        {calculated?.inputs === inputs && (
          <View style={{ marginTop: 30 }}>
            <BenefitResultHeader />
            {calculated.benefits.map((item) => (
              <InstallmentBenefit key={item.image_url} item={item} />
            ))}
          </View>
        )}
      </TabBody>
    </>
  );
}

const BenefitCalculateButton = ({
  title,
  handlePressButton,
}: {
  title: string;
  handlePressButton: () => Promise<void>;
}) => <CalculateButton title={title} onPress={handlePressButton} />;

/** The cashback and the interest rate of one card company. */
const InstallmentBenefit = ({ item }: { item: InstallmentBenefitItem }) => (
  <BenefitCard logoUrl={item.image_url}>
    <BenefitInterestRow rate={item.interest_rate} />
    <BenefitRow
      title="월 평균 납입금"
      subTitle={item.repayment_type === 'even' ? '원금균등상환' : undefined}
      price={item.monthly_pay}
      isLight
    />
    <BenefitRow title="총 대출 이자" price={item.interest_total} isLight />
    <BenefitName name={item.card_benefit_name} />
    <BenefitRow title="카드사 혜택" price={item.card_company_benefit} />
    <BenefitRow title="카브린 혜택" price={item.kavrin_benefit} />
    <BenefitTotalRow title="혜택 합계" percentage={item.total_percentage} price={item.total_benefit} />
  </BenefitCard>
);
