/*
 * Requests estimates from the calculator service, with the car, options and user taken from the
 * store. For the financed buy types, `calculate` turns the tab's conditions into a request, waits
 * for the reply, and then reports the conditions to analytics. `calculateCash` sends a much
 * smaller request and reports nothing itself. Both pass a failed request on to their caller as a
 * rejection.
 */
import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { getStore } from '@/core/state/store';

import {
  CALCULATOR_BUY_TYPES,
  BUY_TYPES_ENG,
  CALCULATOR_BUY_TYPES_KOR,
  tabEventName,
  UP_FRONT,
  UP_FRONT_KOR,
  type FinancedBuyType,
} from '../buyTypeTables';
import { requestCalculator } from '../calculatorApi';
import { optionIdsOf, type EstimateCalculatorState } from '../estimateCalculatorSlice';
import { ageLabelOf } from '../formatEstimate';
import { termOf } from '../getSelectedTerm';
import type { CalculatorCarBasicInfo, CalculatorReply, ServiceBuyType } from '../types';

/** How the calculator service numbers what the tabs calculate. */
const SERVICE_BUY_TYPES: Record<FinancedBuyType, ServiceBuyType> = {
  [CALCULATOR_BUY_TYPES.ADINSTALLMENT]: BUY_TYPES_PARAMS.ADINSTALLMENT,
  [CALCULATOR_BUY_TYPES.INSTALLMENT]: BUY_TYPES_PARAMS.INSTALLMENT,
  [CALCULATOR_BUY_TYPES.RENT]: BUY_TYPES_PARAMS.RENT,
  [CALCULATOR_BUY_TYPES.LEASE]: BUY_TYPES_PARAMS.LEASE,
};

export const calculateLabelOf = (buyType: FinancedBuyType) =>
  `${CALCULATOR_BUY_TYPES_KOR[buyType]} 견적 계산하기`;

const cutToManwon = (amount: number) => Math.trunc(amount / 10_000);

/** In 만원. Each amount is cut before they are added up. */
function advanceOf(state: EstimateCalculatorState, discount: number, percent: number): number {
  // For example, 35,559,000 won less a discount of 1,005,000 plus options of 508,000 gives 3555 -
  // 100 + 50 = 3505. Cutting only the final sum would give 3506.
  const total =
    cutToManwon(state.selectedCarPrice) - cutToManwon(discount) + cutToManwon(state.totalOptionPrice);
  // Cut once more, to whole 만원: 30% of 3505 is 1051.5, which becomes 1051.
  return Math.trunc((total * percent) / 100);
}

type Calculation = { buyType: FinancedBuyType; from: string | undefined; carData: CalculatorCarBasicInfo };

/** Prices what the store holds at this moment. */
export async function calculate({ buyType, from, carData }: Calculation): Promise<CalculatorReply> {
  // Read once, before the request. The event below therefore describes the conditions that were
  // sent, even if the user changes them while the request runs.
  const { estimateCalculator: state, auth } = getStore().getState();
  const { prepaid, age } = state[BUY_TYPES_ENG[buyType]];
  const duration = termOf(state, buyType);
  const isCard = buyType === CALCULATOR_BUY_TYPES.ADINSTALLMENT;
  // Decides two things that must agree: the unit of `prepaid` in the request, and the word for it
  // in the event. A deposit is sent in percent as it is, anything else as an amount from
  // `advanceOf`.
  const upFront = UP_FRONT[buyType];
  // A card company gives the ordinary discount, also on an imported car.
  const discount = isCard ? carData.discount : state.selectedCarDiscount;

  const request = {
    from,
    buy_type: SERVICE_BUY_TYPES[buyType],
    duration,
    prepaid: upFront === 'deposit' ? prepaid : advanceOf(state, discount, prepaid),
    age,
    car_options: optionIdsOf(state),
    id_cargrade: state.selectedIdCarGrade,
    id_user: auth.userId,
  };
  // If this rejects, the function ends here and no event is sent.
  const { data } = await requestCalculator(request, { carData, prepaidAd: isCard ? prepaid : undefined });

  // `prepaid` is in percent here for each buy type, unlike in the request. Without an age, the
  // spread adds no `age` key at all.
  const conditions = {
    action: calculateLabelOf(buyType),
    duration: `${duration}개월`,
    deposit: `${UP_FRONT_KOR[upFront]} ${prepaid}%`,
    ...(age && { age: ageLabelOf(age) }),
  };
  sendLogEvent({ airbridge: `estimate_${tabEventName[buyType]}_click` }, { airbridge: conditions });
  return data;
}

/**
 * The options go beside the request and not in it, and there are no term, advance or age to send.
 */
export async function calculateCash(id_cargrade: number, taxedOptions: string): Promise<CalculatorReply> {
  const { userId: id_user } = getStore().getState().auth;
  const request = { buy_type: BUY_TYPES_PARAMS.CASH, id_cargrade, id_user };
  return (await requestCalculator(request, { taxedOptions })).data;
}
