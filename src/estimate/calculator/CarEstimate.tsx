/*
 * Puts the car, its options and the tabs into one scroll view, and chooses the button that stays
 * below it. `useCalculatorTabs` holds the selected buy type, `renderTab` maps it to a component,
 * and the tabs report back through callbacks that scroll to the result or switch a button on.
 * Whether the car is imported decides between the offers of lenders and the auto-cashback. The
 * total price and the failure of the terms come from the store, while the two button flags live in
 * this component.
 */
import { useState, type ReactElement } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { SectionDivider } from '@/ui/layout/SectionDivider';

import { AutoCashbackButton, ConsultationButton } from './bottomButtons';
import { CALCULATOR_BUY_TYPES, type CalculatorBuyType } from './buyTypeTables';
import { useCalculatorState } from './calculatorState';
import { CalculatorTabView } from './CalculatorTabView';
import { AutoCashbackCash } from './cashback/AutoCashbackCash';
import { AutoCashbackInstallment } from './cashback/AutoCashbackInstallment';
import type { CashbackState } from './cashback/useLoadCashBenefits';
import { handleIsJasaSetAction, getTotalPrice } from './estimateCalculatorSlice';
import { EstimateCarHeader } from './EstimateCarHeader';
import { OptionPicker } from './OptionPicker';
import type { TabPosition } from './tabs/CalculationForm';
import { CardInstallmentTab } from './tabs/CardInstallmentTab';
import { CashTab } from './tabs/CashTab';
import { InstallmentTab, LeaseTab, RentTab } from './tabs/offerTabs';
import type { CalculatorCarBasicInfo, CalculatorCarOption } from './types';
import { useCalculatorTabs } from './useCalculatorTabs';
import { useScrollToResult } from './useScrollToResult';

type Props = {
  car: CalculatorCarBasicInfo;
  options: CalculatorCarOption[];
  cashback: CashbackState;
  loadTerms: () => void;
};

const { ADINSTALLMENT, INSTALLMENT, RENT, LEASE, CASH } = CALCULATOR_BUY_TYPES;

/** The car with its options, a tab for each buy type, and a button at the bottom that depends on the selected tab. */
export function CarEstimate({ car, options, cashback, loadTerms }: Props) {
  const dispatch = useAppDispatch();
  const totalPrice = useCalculatorState(getTotalPrice);
  const hasFailedToLoadTerms = useCalculatorState(({ hasCarDurationFailed }) => hasCarDurationFailed);
  // The two flags have different lifetimes. This one is cleared when the tab changes, but
  // `isCashbackShown` stays true once the benefits were calculated, so the cashback button is back
  // as soon as the user returns to the instalment tab.
  const [isConsultationShown, setIsConsultationShown] = useState(false);
  const [isCashbackShown, setIsCashbackShown] = useState(false);
  const { scrollRef, measureHeader, scrollToResult } = useScrollToResult();
  // Hiding the button here keeps a consultation for one buy type from being offered under another.
  // The cash tab shows its result without a button for calculating, so the scroll to the result
  // starts here.
  const { buyTypes, current, selectTab } = useCalculatorTabs(car, (buyType) => {
    setIsConsultationShown(false);
    if (buyType === CASH) scrollToResult(CASH);
  });
  const isImported = car.is_imported === 'Y';

  // Used as `onPress` by the offer tabs, so calculating an estimate both scrolls to it and shows
  // the consultation button. Tabs that get the plain `scrollToResult` leave the button alone.
  function showOffers(buyType: CalculatorBuyType): void {
    scrollToResult(buyType);
    setIsConsultationShown(true);
  }

  /** Returns the content of a tab. For a domestic car, the tabs for instalments and cash show the auto-cashback. */
  function renderTab(buyType: CalculatorBuyType, position: TabPosition): ReactElement {
    const tabProps = { ...position, carData: car, onPress: scrollToResult };
    // `onPress` must come after the spread, or the one from `tabProps` would win. With
    // `showConsultationButton` a tab can set the flag itself, for example when the user returns to
    // an estimate that is already calculated.
    const offerTabProps = {
      ...tabProps,
      onPress: showOffers,
      showConsultationButton: setIsConsultationShown,
    };
    switch (buyType) {
      case ADINSTALLMENT:
        return <CardInstallmentTab {...tabProps} />;
      case INSTALLMENT:
        return isImported ? (
          <InstallmentTab
            {...offerTabProps}
            onIsJasaChange={(isJasa) => void dispatch(handleIsJasaSetAction(isJasa))}
          />
        ) : (
          <AutoCashbackInstallment
            {...tabProps}
            totalPrice={totalPrice}
            showCashbackButton={() => setIsCashbackShown(true)}
          />
        );
      case RENT:
        return <RentTab {...offerTabProps} />;
      case LEASE:
        return <LeaseTab {...offerTabProps} />;
      case CASH:
        // The imported car's cash tab gets `car.discount`, whereas the header shows
        // `discount_jasa` for such a car. The two amounts can differ.
        return isImported ? (
          <CashTab {...position} idCarGrade={car.id_cargrade} price={car.price} discount={car.discount} />
        ) : (
          <AutoCashbackCash {...position} carBasicInfo={car} cashback={cashback} />
        );
    }
  }

  // The tabs for card instalments and cash always have a button at the bottom of the screen. The other tabs only have
  // one after the user has calculated an estimate.
  const hasConsultationButton =
    current === CASH ? isImported : current === ADINSTALLMENT || isConsultationShown;
  // At most one of the two buttons is shown. On the cash tab `isImported` decides. On the
  // instalment tab of a domestic car, `isConsultationShown` stays false, because
  // `AutoCashbackInstallment` gets no callback that sets it.
  const hasCashbackButton = !isImported && (current === CASH || (current === INSTALLMENT && isCashbackShown));
  return (
    <View style={styles.screen}>
      <ScrollView ref={scrollRef}>
        <View onLayout={measureHeader}>
          <EstimateCarHeader car={car} />
          <OptionPicker options={options} discountedCarPrice={car.price - car.discount} />
          <View style={styles.bar}>
            <SectionDivider />
          </View>
          {hasFailedToLoadTerms && (
            <View style={styles.failure}>
              <LoadFailureLine text="렌트와 리스 조건을 불러오지 못했습니다." onRetry={loadTerms} />
            </View>
          )}
        </View>
        <CalculatorTabView buyTypes={buyTypes} current={current} onSelect={selectTab} renderTab={renderTab} />
      </ScrollView>
      {hasConsultationButton && <ConsultationButton car={car} buyType={current} />}
      {hasCashbackButton && (
        <AutoCashbackButton
          car={car}
          buyType={current}
          totalPrice={totalPrice}
          acceptsApplications={cashback.acceptsApplications}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  bar: { marginTop: 30 },
  failure: { paddingTop: 16, paddingHorizontal: 20 },
});
