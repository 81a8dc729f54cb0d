/*
 * Draws the bars at the bottom of the calculator's screens and turns a press into a navigation, an
 * external page, a login popup or a toast. The consultation buttons report to analytics after they
 * have opened their target, and the cashback button reports before it checks anything. The
 * exported buttons differ in label, colour and handler, and share `BottomBarButton` for their
 * looks.
 */
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import { navigate } from '@/core/navigation/navigation';
import { AUTO_CASHBACK_CONSULTING, CONSULTING } from '@/core/navigation/routeNames';
import type { CashbackApplication } from '@/core/navigation/routeParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { showCashbackLoginPopup } from '@/integrations/pages/loginPopups';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { EventButton } from '@/ui/buttons/EventButton';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { CALCULATOR_BUY_TYPES, PAY_TYPE_ROUTE_PARAMS, type CalculatorBuyType } from './buyTypeTables';
import { getConsultingConditions, type ConsultingPayType } from '../consulting/consultingAddress';
import { CARD_BLUE } from './tabs/CalculationForm';
import type { CalculatorCarBasicInfo } from './types';

type Props = { car: CalculatorCarBasicInfo; buyType: CalculatorBuyType };

/**
 * Goes into the route parameters and into the Braze event, so that both name the same origin.
 */
const from = 'estimate';

function reportConsultingStart({ brand, model }: CalculatorCarBasicInfo): void {
  const created = new Date().toISOString();
  sendLogEvent({ braze: 'consulting_start' }, { braze: { created, from, brand, model } });
}

/** Opens the consultation form with the calculator's inputs, or the card company's website for a card instalment. */
export function ConsultationButton({ car, buyType }: Props) {
  const isCard = buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT;

  function openConsulting(payType: ConsultingPayType): void {
    // The inputs are read at the press and not with a hook, so the button doesn't render again
    // when they change. The store then holds the state of the focused calculator, which is the one
    // with this button.
    const conditions = getConsultingConditions(payType, getStore().getState().estimateCalculator);
    navigate(CONSULTING, { payType, conditions, from });
  }

  function handlePress(): void {
    if (isCard) openExternalLink(settings.cardInstallmentLink);
    else openConsulting(PAY_TYPE_ROUTE_PARAMS[buyType]);
    reportConsultingStart(car);
  }

  if (isCard) return <BottomBarButton label="직접 계산하기" color={CARD_BLUE} onPress={handlePress} />;
  return (
    <BottomBarButton
      label="입력한 조건으로 구매 상담 신청하기"
      color={Colors.primary.red_kavrin}
      onPress={handlePress}
    />
  );
}

/** For a car without a price: opens the consultation form, in which the user enters the conditions. */
export function CarConsultationButton({ car }: Pick<Props, 'car'>) {
  function openConsulting(): void {
    // Without a price there are no conditions to pass on, so the route gets a `url` with the grade
    // instead of `payType` and `conditions`.
    navigate(CONSULTING, { url: `/consulting?id_cargrade=${car.id_cargrade}`, from });
    reportConsultingStart(car);
  }

  return (
    <BottomBarButton label="구매 상담 신청하기" color={Colors.primary.red_kavrin} onPress={openConsulting} />
  );
}

/** The button that applies for the auto-cashback. */
export function AutoCashbackButton({
  car,
  buyType,
  totalPrice,
  acceptsApplications,
}: Props & { totalPrice: number; acceptsApplications: boolean }) {
  const isLoggedIn = useIsLoggedIn();

  /** Opens the application form. Guests get the login first. */
  function openCashbackForm(): void {
    // Any buy type other than the instalment counts as cash here, both in the event's name and in
    // `method`.
    const isInstallment = buyType === CALCULATOR_BUY_TYPES.INSTALLMENT;
    sendLogEvent({ airbridge: isInstallment ? 'estimate_installment_click' : 'estimate_cash_click' });
    // The click has already been reported at this point, so presses after closing time are counted
    // too.
    if (!acceptsApplications) return Toast.show('금일 상담이 마감되었습니다.');
    // The price is cut, not rounded: 35,009,999 won becomes 3500.
    const application: CashbackApplication = {
      brand: car.brand,
      model: car.model,
      price: Math.trunc(totalPrice / 10_000), // In 만원 (10,000 won).
      method: isInstallment ? 1 : 2,
    };
    // Both ways pass on the same application, so guests keep the brand, model, price and method
    // that they had in the calculator.
    if (isLoggedIn) navigate(AUTO_CASHBACK_CONSULTING, { from, ...application });
    else showCashbackLoginPopup({ from: 'estimate_button', ...application });
  }

  return (
    <BottomBarButton
      label="입력한 조건으로 카브린 오토캐시백 신청하기"
      color={Colors.base.black}
      onPress={openCashbackForm}
    />
  );
}

/**
 * This constant and `styles` are declared below the components that use them. That works because
 * they are only read when a component renders, after the whole module has been evaluated.
 */
const BottomBarButton = ({
  label,
  color,
  onPress,
}: {
  label: string;
  color: string;
  onPress: () => void;
}) => (
  <EventButton activeOpacity={0.8} style={[styles.bar, { backgroundColor: color }]} onPress={onPress}>
    <Typography.H16 color={Colors.base.white} style={styles.label}>
      {label}
    </Typography.H16>
  </EventButton>
);

const styles = StyleSheet.create({
  bar: { height: 58, alignItems: 'center', justifyContent: 'center' },
  label: { textAlign: 'center' },
});
