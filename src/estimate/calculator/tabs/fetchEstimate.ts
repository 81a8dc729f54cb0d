import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { getStore } from '@/core/state/store';

import {
  CALCULATOR_BUY_TYPES,
  BUY_TYPES_ENG,
  CALCULATOR_BUY_TYPES_KOR,
  tabEventName,
  UP_FRONT_PAYMENTS,
  UP_FRONT_PAYMENTS_KOR,
  type FinancedBuyType,
} from '../buyTypeTables';
import { requestCalculator } from '../calculatorApi';
import { joinOptionIds, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import { getAgeLabel } from '../formatEstimate';
import { getSelectedTerm } from '../getSelectedTerm';
import type { CalculatorCarBasicInfo, CalculatorReply, ServiceBuyType } from '../types';

/** Converts the buy type of a tab into the number that the calculator service has for it. */
const SERVICE_BUY_TYPES: Record<FinancedBuyType, ServiceBuyType> = {
  [CALCULATOR_BUY_TYPES.ADINSTALLMENT]: BUY_TYPES_PARAMS.ADINSTALLMENT,
  [CALCULATOR_BUY_TYPES.INSTALLMENT]: BUY_TYPES_PARAMS.INSTALLMENT,
  [CALCULATOR_BUY_TYPES.RENT]: BUY_TYPES_PARAMS.RENT,
  [CALCULATOR_BUY_TYPES.LEASE]: BUY_TYPES_PARAMS.LEASE,
};

export const getCalculateButtonLabel = (buyType: FinancedBuyType) =>
  `${CALCULATOR_BUY_TYPES_KOR[buyType]} 견적 계산하기`;

const truncateToManwon = (amount: number) => Math.trunc(amount / 10_000);

/** Converts an advance from percent of the total price into 만원 (10,000 won). */
function calculateAdvanceInManwon(state: EstimateCalculatorState, discount: number, percent: number): number {
  const total =
    truncateToManwon(state.selectedCarPrice) -
    truncateToManwon(discount) +
    truncateToManwon(state.totalOptionPrice);
  return Math.trunc((total * percent) / 100);
}

type Calculation = { buyType: FinancedBuyType; from: string | undefined; carData: CalculatorCarBasicInfo };

/** Requests an estimate for the car, the options and the conditions that are in the store now. */
export async function fetchEstimate({ buyType, from, carData }: Calculation): Promise<CalculatorReply> {
  const { estimateCalculator: state, auth } = getStore().getState();
  const { prepaid, age } = state[BUY_TYPES_ENG[buyType]];
  const duration = getSelectedTerm(state, buyType);
  const isCard = buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT;
  const upFrontPayment = UP_FRONT_PAYMENTS[buyType];
  // For an imported car, the discount in the store is for buyers who use the finance company of the car's brand. It is
  // not valid for a card instalment.
  const discount = isCard ? carData.discount : state.selectedCarDiscount;

  const request = {
    from,
    buy_type: SERVICE_BUY_TYPES[buyType],
    duration,
    // The service expects a deposit in percent, but an advance in 만원.
    prepaid: upFrontPayment === 'deposit' ? prepaid : calculateAdvanceInManwon(state, discount, prepaid),
    age,
    car_options: joinOptionIds(state),
    id_cargrade: state.selectedIdCarGrade,
    id_user: auth.userId,
  };
  // For analytics. Only card instalments report the advance in percent.
  const prepaidPercent = isCard ? prepaid : undefined;
  const { data } = await requestCalculator(request, { carData, prepaidPercent });

  const eventData = {
    action: getCalculateButtonLabel(buyType),
    duration: `${duration}개월`,
    deposit: `${UP_FRONT_PAYMENTS_KOR[upFrontPayment]} ${prepaid}%`,
    ...(age && { age: getAgeLabel(age) }),
  };
  sendLogEvent({ airbridge: `estimate_${tabEventName[buyType]}_click` }, { airbridge: eventData });
  return data;
}

/** Requests an estimate for a car that is paid in cash. `optionIds` is a text such as "12,11". */
export async function fetchCashEstimate(id_cargrade: number, optionIds: string): Promise<CalculatorReply> {
  const { userId: id_user } = getStore().getState().auth;
  const request = { buy_type: BUY_TYPES_PARAMS.CASH, id_cargrade, id_user };
  const { data } = await requestCalculator(request, { taxedOptionIds: optionIds });
  return data;
}
