import { useState, type ReactElement } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { SectionDivider } from '@/ui/layout/SectionDivider';

import { AutoCashbackButton, ConsultationButton } from './bottomButtons';
import { CALCULATOR_BUY_TYPES, type CalculatorBuyType } from './buyTypeTables';
import { useCalculator } from './calculatorState';
import { CalculatorTabView } from './CalculatorTabView';
import { AutoCashbackCash } from './cashback/AutoCashbackCash';
import { AutoCashbackInstallment } from './cashback/AutoCashbackInstallment';
import type { CashbackData } from './cashback/useLoadCashBenefits';
import { handleIsJasaSetAction, totalPriceOf } from './estimateCalculatorSlice';
import { EstimateCarHeader } from './EstimateCarHeader';
import { OptionPicker } from './OptionPicker';
import type { TabPlace } from './tabs/CalculationForm';
import { CardInstallmentTab } from './tabs/CardInstallmentTab';
import { CashTab } from './tabs/CashTab';
import { InstallmentTab, LeaseTab, RentTab } from './tabs/offerTabs';
import type { CalculatorCarBasicInfo, CalculatorCarOption } from './types';
import { useCalculatorTabs } from './useCalculatorTabs';
import { useScrollToResult } from './useScrollToResult';

type Props = {
  car: CalculatorCarBasicInfo;
  options: CalculatorCarOption[];
  cashback: CashbackData;
  loadTerms: () => void;
};

const { ADINSTALLMENT, INSTALLMENT, RENT, LEASE, CASH } = CALCULATOR_BUY_TYPES;

/** A car with its options, a tab for each way to buy it, and the button that the shown tab leads on with. */
export function CarEstimate({ car, options, cashback, loadTerms }: Props) {
  const dispatch = useAppDispatch();
  const totalPrice = useCalculator(totalPriceOf);
  const haveTermsFailed = useCalculator(({ hasCarDurationFailed }) => hasCarDurationFailed);
  const [isConsultationShown, setConsultationShown] = useState(false);
  const [isCashbackShown, setCashbackShown] = useState(false);
  const { scrollRef, measureAnchor, scrollToResult } = useScrollToResult();
  const { buyTypes, current, choose } = useCalculatorTabs(car, (buyType) => {
    setConsultationShown(false);
    if (buyType === CASH) scrollToResult(CASH);
  });
  const isImported = car.is_imported === 'Y';

  function showOffers(buyType: CalculatorBuyType): void {
    scrollToResult(buyType);
    setConsultationShown(true);
  }

  function renderTab(buyType: CalculatorBuyType, place: TabPlace): ReactElement {
    const tab = { ...place, carData: car, onPress: scrollToResult };
    const offerTab = { ...tab, onPress: showOffers, showFabButton: setConsultationShown };
    switch (buyType) {
      case ADINSTALLMENT:
        return <CardInstallmentTab {...tab} />;
      case INSTALLMENT:
        return isImported ? (
          <InstallmentTab
            {...offerTab}
            handleIsJasaSet={(isJasa) => void dispatch(handleIsJasaSetAction(isJasa))}
          />
        ) : (
          <AutoCashbackInstallment
            {...tab}
            totalPrice={totalPrice}
            handleCashbackButton={() => setCashbackShown(true)}
          />
        );
      case RENT:
        return <RentTab {...offerTab} />;
      case LEASE:
        return <LeaseTab {...offerTab} />;
      case CASH:
        return isImported ? (
          <CashTab {...place} idCarGrade={car.id_cargrade} price={car.price} discount={car.discount} />
        ) : (
          <AutoCashbackCash {...place} carBasicInfo={car} cashback={cashback} />
        );
    }
  }

  const leadsToConsultation =
    current === CASH ? isImported : isConsultationShown || current === ADINSTALLMENT;
  const leadsToCashback = !isImported && (current === CASH || (current === INSTALLMENT && isCashbackShown));
  return (
    <View style={styles.screen}>
      <ScrollView ref={scrollRef}>
        <View onLayout={measureAnchor}>
          <EstimateCarHeader car={car} />
          <OptionPicker options={options} discountedCarPrice={car.price - car.discount} />
          <View style={styles.bar}>
            <SectionDivider />
          </View>
          {haveTermsFailed && (
            <View style={styles.failure}>
              <LoadFailureLine text="렌트와 리스 조건을 불러오지 못했습니다." onRetry={loadTerms} />
            </View>
          )}
        </View>
        <CalculatorTabView buyTypes={buyTypes} current={current} onChoose={choose} renderTab={renderTab} />
      </ScrollView>
      {leadsToConsultation && <ConsultationButton car={car} buyType={current} />}
      {leadsToCashback && (
        <AutoCashbackButton car={car} buyType={current} totalPrice={totalPrice} isOpen={cashback.isOpen} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  bar: { marginTop: 30 },
  failure: { paddingTop: 16, paddingHorizontal: 20 },
});
