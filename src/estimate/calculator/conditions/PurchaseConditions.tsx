import { View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch } from '@/core/state/store';

import {
  CALCULATOR_BUY_TYPES,
  BUY_TYPES_ENG,
  RENT_AGE_TYPE,
  tabEventName,
  UP_FRONT_PAYMENTS,
  UP_FRONT_PAYMENTS_KOR,
  type FinancedBuyType,
} from '../buyTypeTables';
import { useCalculatorState } from '../calculatorState';
import { handleBuyConditionAction, getTotalPrice } from '../estimateCalculatorSlice';
import { getAgeLabel, formatWon } from '../formatEstimate';
import { getSelectedTerm } from '../getSelectedTerm';
import { ConditionPicker } from './ConditionPicker';
import { SectionTitle } from '../results/resultParts';

type Props = { buyType: FinancedBuyType };

const PERCENTS = [0, 10, 20, 30, 40, 50];
/** If you change this gap, also change the scroll positions in `useScrollToResult`. */
const CONDITION_GAP = 32;

const LONGER_TERMS = '계약기간이 길어질수록 월납입금은 줄어들지만, 이자가 증가하여 총 비용은 증가합니다.';
const ADVANCE =
  '중 납부할 비용의 일부를 미리 납부하는 것으로ˏ 월납입금이 상당히 낮아지기 때문에 고정지출 부담을 줄이는 효과가 있습니다. 계약 만기 시 돌려받지 못하는 비용입니다.';
const DEPOSIT = [
  '계약 시 납부하는 비용으로, 계약 만기 시 돌려받을 수 있습니다. 이자를 낮추는 효과가 있어 보증금을 높게 설정하면 총 납입금을 줄일 수 있습니다.',
  '보증금과 잔존가치를 동일하게 설정하여 계약 만기 시점에 차량을 인수할 경우, 추가 금액을 최소화할 수 있습니다.',
  '',
  '견적 계산기 이용 시에는 선납금과 중복 선택이 불가합니다.선납금과 함께 설정하여 구매를 원하시는 경우 상담을 통해 자세한 안내를 받을 수 있습니다.',
].join('\n');

const getTermLabel = (buyType: FinancedBuyType) =>
  buyType === CALCULATOR_BUY_TYPES.INSTALLMENT ? '할부기간' : '계약기간';
const formatTerm = (term: number) => `${term}개월`;

const reportSelection = (buyType: FinancedBuyType, condition: string, action: string) =>
  logAction(`estimate_${tabEventName[buyType]}_${condition}_click`, action);

const useCondition = (buyType: FinancedBuyType) =>
  useCalculatorState((calculator) => calculator[BUY_TYPES_ENG[buyType]]);

/** The conditions that the user can select for this buy type. */
export const PurchaseConditions = ({ buyType }: Props) => (
  <View style={{ gap: CONDITION_GAP }}>
    <SectionTitle>구매 조건</SectionTitle>
    <TermPicker buyType={buyType} />
    <PrepaidPicker buyType={buyType} />
    {buyType === CALCULATOR_BUY_TYPES.RENT && <DriverAgePicker />}
  </View>
);

/** Selects the term of the contract in months. Hidden until the possible terms for the car are loaded. */
function TermPicker({ buyType }: Props) {
  const dispatch = useAppDispatch();
  const terms = useCalculatorState(({ selectedCarDuration }) => selectedCarDuration?.[buyType]);
  const duration = useCalculatorState((calculator) => getSelectedTerm(calculator, buyType));
  if (!terms?.length) return null;

  const definition =
    buyType === CALCULATOR_BUY_TYPES.INSTALLMENT
      ? '차량 할부금을 납부하는 총 기간을 말합니다.'
      : '차량을 사용하는 기간을 말합니다.';
  return (
    <ConditionPicker
      label={getTermLabel(buyType)}
      explanation={`${definition} ${LONGER_TERMS}`}
      // `null` adds an empty cell. With it, even three terms take up two rows, as `useScrollToResult` expects.
      choices={[...terms, null]}
      formatValue={formatTerm}
      selection={duration}
      isBlueTheme={buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT}
      onSelect={(term) => {
        dispatch(handleBuyConditionAction({ buyType, duration: term }));
        reportSelection(buyType, 'term', formatTerm(term));
      }}
    />
  );
}

/** Selects how much the buyer pays at the start, in percent of the price: a deposit or an advance. */
function PrepaidPicker({ buyType }: Props) {
  const dispatch = useAppDispatch();
  const totalPrice = useCalculatorState(getTotalPrice);
  const { prepaid } = useCondition(buyType);
  const paymentType = UP_FRONT_PAYMENTS[buyType];
  const isDeposit = paymentType === 'deposit';
  const label = UP_FRONT_PAYMENTS_KOR[paymentType];
  return (
    <ConditionPicker
      label={label}
      explanation={isDeposit ? DEPOSIT : `${getTermLabel(buyType)} ${ADVANCE}`}
      note={isDeposit ? undefined : '최대 할인 시 금리 적용'}
      summary={`${prepaid}% / ${formatWon(Math.round((totalPrice * prepaid) / 100))}`}
      choices={PERCENTS}
      formatValue={(percent) => `${percent}%`}
      selection={prepaid}
      isBlueTheme={buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT}
      onSelect={(percent) => {
        dispatch(handleBuyConditionAction({ buyType, prepaid: percent }));
        reportSelection(buyType, paymentType, `${label} ${percent}%`);
      }}
    />
  );
}

/** Selects the age group of the driver. The insurance is part of a rent, and depends on the age. */
function DriverAgePicker() {
  const dispatch = useAppDispatch();
  const selection = useCalculatorState(({ rent }) => rent.age);
  return (
    <ConditionPicker
      label="운전자 연령"
      explanation="렌트 이용 시 운전자 연령에 따라 보험료가 달라집니다."
      choices={[RENT_AGE_TYPE.minimum, RENT_AGE_TYPE.standard]}
      formatValue={getAgeLabel}
      selection={selection}
      columns={2}
      onSelect={(age) => {
        reportSelection(CALCULATOR_BUY_TYPES.RENT, 'age', getAgeLabel(age));
        dispatch(handleBuyConditionAction({ buyType: CALCULATOR_BUY_TYPES.RENT, age }));
      }}
    />
  );
}
