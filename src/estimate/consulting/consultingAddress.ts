import { Platform } from 'react-native';

import { getHost } from '@/core/config/environment';
import type { ConsultingConditions, RouteParams } from '@/core/navigation/routeParams';
import type { RootState } from '@/core/state/store';

import { BUY_TYPE } from './consultingTypes';
import { CALCULATOR_BUY_TYPES } from '../calculator/buyTypeTables';
import { joinOptionIds, type EstimateCalculatorState } from '../calculator/estimateCalculatorSlice';
import { getSelectedTerm } from '../calculator/getSelectedTerm';

export type ConsultingPayType = keyof typeof BUY_TYPE;
type Keys = Record<string, string | number | boolean | null>;

const { INSTALLMENT, LEASE, RENT } = CALCULATOR_BUY_TYPES;
const CALCULATED_AS = { installment: INSTALLMENT, lease: LEASE, rent: RENT };

/** The version of the page's protocol, whatever the app's own is. */
const IN_APP = { in_app: 'Y', app_version: '7.0' };

/** The page expects its keys in this order and unencoded, the brackets of `options` too. */
const toQuery = (keys: Keys) =>
  Object.entries(keys)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');

const isPayType = (word: string | undefined): word is ConsultingPayType =>
  Object.hasOwn(BUY_TYPE, word ?? '');

function termsOf(payType: ConsultingPayType, calculator: EstimateCalculatorState) {
  if (payType === 'cash') return {};
  return {
    duration: getSelectedTerm(calculator, CALCULATED_AS[payType]),
    prepaid_or_deposit: calculator[payType].prepaid,
    ...(payType === 'installment' && { is_jasa: calculator.isJasa }),
    ...(payType === 'rent' && { age_type: calculator.rent.age }),
  };
}

/** What the calculator holds now. Later it may have begun anew: a release can have the page loaded again. */
export function getConsultingConditions(
  payType: ConsultingPayType,
  calculator: EstimateCalculatorState,
): ConsultingConditions {
  const { selectedIdCarGrade, totalOptionPrice } = calculator;
  const optionIds = joinOptionIds(calculator);
  return {
    car: {
      id_cargrade: selectedIdCarGrade,
      pay_type: BUY_TYPE[payType],
      ...termsOf(payType, calculator),
    },
    options: optionIds ? { options: `[${optionIds}]`, option_price: totalOptionPrice } : {},
  };
}

/** The page learns who asks, and for what, from its address alone. */
export function getConsultingAddress(
  { payType, conditions, url, from = '' }: NonNullable<RouteParams['Consulting']>,
  { auth, estimateCalculator: calculator }: Pick<RootState, 'auth' | 'estimateCalculator'>,
): string {
  const { accessToken, userId } = auth;
  const user: Keys = accessToken ? { token: accessToken, id_user: userId, user_type: 1 } : { user_type: 0 };
  const platform = Platform.OS;

  if (isPayType(payType)) {
    const { car, options } = conditions ?? getConsultingConditions(payType, calculator);
    return `${getHost()}/consulting?${toQuery({
      ...car,
      ...user,
      ...IN_APP,
      ...options,
      platform,
    })}`;
  }
  const visit = toQuery({ ...user, ...IN_APP, platform });
  // Anything but a path would continue the host's name, and take the token elsewhere.
  if (typeof url === 'string' && url.startsWith('/')) return `${getHost()}${url}&${visit}`;
  if (accessToken) return `${getHost()}/modules/consulting-car-popup?${visit}`;
  return `${getHost()}/consulting?${toQuery({ ...IN_APP, platform, from })}`;
}
