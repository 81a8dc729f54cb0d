import { useEffect, useEffectEvent, type ReactNode } from 'react';

import { CALCULATOR_BUY_TYPES, type FinancedBuyType } from '../buyTypeTables';
import { useCalculatorState } from '../calculatorState';
import { getOptionPrice } from '../estimateCalculatorSlice';
import { CapitalResultTabs } from '../results/CapitalResultTabs';
import { LeaseResult, RentResult } from '../results/contractResults';
import type { CalculatorReply, CalculatorResult } from '../types';
import { CalculationForm, type TabProps } from './CalculationForm';
import { useEstimate } from './useEstimate';

type Props = TabProps & {
  /** Shows or hides the consultation button at the bottom of the screen. */
  showConsultationButton: (isShown: boolean) => void;
};

type OfferTabProps = Props & {
  buyType: FinancedBuyType;
  renderResult: (result: CalculatorResult) => ReactNode;
};

/** A tab whose button requests the offers of finance companies. */
function OfferTab({
  activeTabIndex,
  idx,
  carData,
  onPress,
  showConsultationButton,
  buyType,
  renderResult,
}: OfferTabProps) {
  const { reply, requestEstimate } = useEstimate(buyType, carData);
  // The reply for an instalment is the result itself. The reply for a lease or a rent contains the result.
  const getResult = (body?: CalculatorReply) =>
    buyType === CALCULATOR_BUY_TYPES.INSTALLMENT ? body : body?.data;
  const result = getResult(reply);
  const isActive = activeTabIndex === idx;

  // The consultation button is hidden whenever the user changes the tab. Show it again if this tab has a result.
  const showButton = useEffectEvent(() => showConsultationButton(true));
  useEffect(() => {
    if (isActive && result) showButton();
  }, [isActive, result]);

  async function requestOffers(): Promise<void> {
    const newReply = await requestEstimate();
    onPress(buyType); // Scrolls to the result.
    // `CalculateButton` catches this error, and shows a message.
    if (!getResult(newReply)) throw new Error('The reply holds no estimate.');
  }

  if (!isActive) return null;
  return (
    <CalculationForm buyType={buyType} onCalculate={requestOffers}>
      {result && renderResult(result)}
    </CalculationForm>
  );
}

/** The instalment tab of an imported car. Domestic cars have `AutoCashbackInstallment` instead. */
export function InstallmentTab({
  onIsJasaChange,
  ...props
}: Props & { onIsJasaChange: (isJasa: boolean) => void }) {
  const { isImported, selectedCarBrand, selectedCarDiscount } = useCalculatorState(
    (calculator) => calculator,
  );
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.INSTALLMENT}
      renderResult={(result) => (
        <CapitalResultTabs
          isImported={isImported}
          result={result}
          carBrand={selectedCarBrand}
          carDiscount={selectedCarDiscount}
          onIsJasaChange={onIsJasaChange}
        />
      )}
    />
  );
}

/** Returns the brand and the prices of the car in the calculator. */
function useCalculatorCar() {
  const state = useCalculatorState((calculator) => calculator);
  return {
    carBrand: state.selectedCarBrand,
    price: state.selectedCarPrice,
    optionPrice: getOptionPrice(state),
  };
}

export function LeaseTab(props: Props) {
  const car = useCalculatorCar();
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.LEASE}
      renderResult={(result) => <LeaseResult {...car} result={result} />}
    />
  );
}

export function RentTab(props: Props) {
  const car = useCalculatorCar();
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.RENT}
      renderResult={(result) => <RentResult {...car} result={result} />}
    />
  );
}
