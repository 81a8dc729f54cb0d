import { useEffect, useEffectEvent, type ReactNode } from 'react';

import { CALCULATOR_BUY_TYPES, type FinancedBuyType } from '../buyTypeTables';
import { useCalculator } from '../calculatorState';
import { CapitalResultTabs } from '../results/CapitalResultTabs';
import { LeaseResult, RentResult } from '../results/contractResults';
import type { CalculatorReply, CalculatorResult } from '../types';
import { CalculationForm, type TabProps } from './CalculationForm';
import { useEstimate } from './useEstimate';

/** `showFabButton` asks the screen for its consultation button. */
type Props = TabProps & { showFabButton: (isShown: boolean) => void };

type OfferTabProps = Props & {
  buyType: FinancedBuyType;
  renderResult: (report: CalculatorResult) => ReactNode;
};

/** A tab that asks the finance companies for their offers when its button is pressed. */
function OfferTab({
  activeTabIndex,
  idx,
  carData,
  onPress,
  showFabButton,
  buyType,
  renderResult,
}: OfferTabProps) {
  const { reply, estimateNow } = useEstimate(buyType, carData);
  const reportOf = (body?: CalculatorReply) =>
    buyType === CALCULATOR_BUY_TYPES.INSTALLMENT ? body : body?.data;
  const result = reportOf(reply);
  const isActive = activeTabIndex === idx;

  const showButton = useEffectEvent(() => showFabButton(true));
  useEffect(() => {
    if (isActive && result) showButton();
  }, [isActive, result]);

  async function start(): Promise<void> {
    const newest = await estimateNow();
    onPress(buyType);
    if (!reportOf(newest)) throw new Error('The reply holds no estimate.');
  }

  if (!isActive) return null;
  return (
    <CalculationForm buyType={buyType} onCalculate={start}>
      {result && renderResult(result)}
    </CalculationForm>
  );
}

/** For imported cars. Domestic ones have the auto-cashback in its place. */
export function InstallmentTab({
  handleIsJasaSet,
  ...props
}: Props & { handleIsJasaSet: (isJasa: boolean) => void }) {
  const { isImported, selectedCarBrand, selectedCarDiscount } = useCalculator((calculator) => calculator);
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.INSTALLMENT}
      renderResult={(report) => (
        <CapitalResultTabs
          isImported={isImported}
          report={report}
          carBrand={selectedCarBrand}
          originDiscount={selectedCarDiscount}
          handleIsJasaSet={handleIsJasaSet}
        />
      )}
    />
  );
}

function usePricedCar() {
  const state = useCalculator((calculator) => calculator);
  return {
    carBrand: state.selectedCarBrand,
    price: state.selectedCarPrice,
    optionPrice: state.totalOptionPrice,
  };
}

export function LeaseTab(props: Props) {
  const car = usePricedCar();
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.LEASE}
      renderResult={(report) => <LeaseResult {...car} report={report} />}
    />
  );
}

export function RentTab(props: Props) {
  const car = usePricedCar();
  return (
    <OfferTab
      {...props}
      buyType={CALCULATOR_BUY_TYPES.RENT}
      renderResult={(report) => <RentResult {...car} report={report} />}
    />
  );
}
