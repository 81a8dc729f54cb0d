/*
 * Requests estimates from the calculator service and reports the financed ones to analytics.
 * `calculate` combines the conditions of one tab with the car, options and user in the store, and
 * looks up the service's number and the event name in `CALCULATIONS`. The two exported requests
 * treat failures differently: `calculate` resolves to undefined, while `calculateCash` rejects, so
 * its caller has to handle the error.
 */
import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { failureAsValue } from '@/core/api/requestFailure';
import { BUY_TYPES, BUY_TYPES_KOR } from '@/core/config/constants';
import { getStore } from '@/core/state/store';

import { BUY_TYPES_ENG } from '../buyTypeTables';
import { requestCalculator } from '../calculatorApi';
import { optionIdsOf, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo, CalculatorReply, FinancedBuyType } from '../types';
import { ageLabelOf } from '../wording';

/**
 * These constants serve as the keys of `CALCULATIONS` and in the comparisons in `calculate`, so
 * both use the same numbering of buy types.
 */
const { ADINSTALLMENT, INSTALLMENT, RENT, LEASE } = BUY_TYPES;

/** How each calculating tab is known to the calculator service and to analytics. */
const CALCULATIONS = {
  [ADINSTALLMENT]: { buy_type: BUY_TYPES_PARAMS.ADINSTALLMENT, event: 'estimate_card_installment_click' },
  [INSTALLMENT]: { buy_type: BUY_TYPES_PARAMS.INSTALLMENT, event: 'estimate_installment_click' },
  [RENT]: { buy_type: BUY_TYPES_PARAMS.RENT, event: 'estimate_rent_click' },
  [LEASE]: { buy_type: BUY_TYPES_PARAMS.LEASE, event: 'estimate_lease_click' },
};

export const calculateLabelOf = (buyType: FinancedBuyType) => `${BUY_TYPES_KOR[buyType]} 견적 계산하기`;

const cutToManwon = (amount: number) => Math.trunc(amount / 10_000);

/** In 만원. Each amount is cut before they are added up. */
function advanceOf(state: EstimateCalculatorState, discount: number, percent: number): number {
  // For example, a price of 42,890,000 won, a discount of 1,500,000 and options of 2,055,000 give
  // 4289 - 150 + 205 = 4344. The 5,000 won left over from the options are dropped.
  const total =
    cutToManwon(state.selectedCarPrice) - cutToManwon(discount) + cutToManwon(state.totalOptionPrice);
  // The result is cut too, not rounded: 20% of 4344 is 868.8, which becomes 868.
  return Math.trunc((total * percent) / 100);
}

type Calculation = { buyType: FinancedBuyType; from: string | undefined; carData: CalculatorCarBasicInfo };

/** Prices what the store holds at this moment. A failure gives nothing, and the tab keeps what it shows. */
export async function calculate({
  buyType,
  from,
  carData,
}: Calculation): Promise<CalculatorReply | undefined> {
  // One reading of the store serves both the request and the event, so the two match even if the
  // user changes a condition before the reply arrives.
  const { estimateCalculator: state, auth } = getStore().getState();
  const { buy_type, event } = CALCULATIONS[buyType];
  const { duration, prepaid, age } = state[BUY_TYPES_ENG[buyType]];
  const isCard = buyType === ADINSTALLMENT;
  // A rent or a lease sends `prepaid` in percent, as the store holds it. The instalments send an
  // amount in 만원 instead. The same flag chooses the word in the event.
  const isDeposit = buyType === RENT || buyType === LEASE;
  // A card company gives the ordinary discount, also on an imported car.
  const discount = isCard ? carData.discount : state.selectedCarDiscount;

  const request = {
    from,
    buy_type,
    duration,
    prepaid: isDeposit ? prepaid : advanceOf(state, discount, prepaid),
    age,
    car_options: optionIdsOf(state),
    id_cargrade: state.selectedIdCarGrade,
    id_user: auth.userId,
  };
  const { data } = await failureAsValue(
    requestCalculator(request, { carData, prepaidAd: isCard ? prepaid : undefined }),
  );
  // Ends before the event is sent, so analytics counts only the calculations that brought a reply.
  if (!data) return undefined;

  // The deposit or advance is written in percent, such as "선납금 20%", also where the request held
  // an amount. The `age` key is absent if the tab has no age.
  const conditions = {
    action: calculateLabelOf(buyType),
    duration: `${duration}개월`,
    deposit: `${isDeposit ? '보증금' : '선납금'} ${prepaid}%`,
    ...(age && { age: ageLabelOf(age) }),
  };
  sendLogEvent({ airbridge: event }, { airbridge: conditions });
  return data;
}

/**
 * The user's ID is read when the request starts. The options are passed separately from the
 * request's own fields.
 */
export async function calculateCash(id_cargrade: number, taxedOptions: string): Promise<CalculatorReply> {
  const { userId: id_user } = getStore().getState().auth;
  const request = { buy_type: BUY_TYPES_PARAMS.CASH, id_cargrade, id_user };
  return (await requestCalculator(request, { taxedOptions })).data;
}
