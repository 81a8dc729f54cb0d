import { Platform } from 'react-native';

import { getHost } from '@/core/config/environment';
import type { ConsultingConditions, RouteParams } from '@/core/navigation/routeParams';
import type { RootState } from '@/core/state/store';

import { BUY_TYPE } from './consultingTypes';
import { CALCULATOR_BUY_TYPES } from '../calculator/buyTypeTables';
import { joinOptionIds, type EstimateCalculatorState } from '../calculator/estimateCalculatorSlice';
import { getSelectedTerm } from '../calculator/getSelectedTerm';

export type ConsultingPayType = keyof typeof BUY_TYPE;
type QueryParams = Record<string, string | number | boolean | null>;

const { INSTALLMENT, LEASE, RENT } = CALCULATOR_BUY_TYPES;
const CALCULATOR_TABS = { installment: INSTALLMENT, lease: LEASE, rent: RENT };

/** `app_version` is the version of the interface between the page and the app. It stays the same in new releases. */
const APP_PARAMS = { in_app: 'Y', app_version: '7.0' };

/** The page needs its parameters in the given order and without URL encoding, such as `options=[12,11]`. */
const toUnencodedQuery = (params: QueryParams) =>
  Object.entries(params)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');

const isConsultingPayType = (payType: string | undefined): payType is ConsultingPayType =>
  Object.hasOwn(BUY_TYPE, payType ?? '');

/** Returns the conditions that the user has selected for this buy type, under the names that the page uses. */
function getPurchaseConditions(payType: ConsultingPayType, calculator: EstimateCalculatorState) {
  if (payType === 'cash') return {};
  return {
    duration: getSelectedTerm(calculator, CALCULATOR_TABS[payType]),
    prepaid_or_deposit: calculator[payType].prepaid,
    ...(payType === 'installment' && { is_jasa: calculator.isJasa }),
    ...(payType === 'rent' && { age_type: calculator.rent.age }),
  };
}

/**
 * Returns the inputs of the calculator for the consultation page. Pass them to the consultation screen as a route
 * parameter: it survives a reload of the web app, while the calculator loses its inputs.
 */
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
      ...getPurchaseConditions(payType, calculator),
    },
    options: optionIds ? { options: `[${optionIds}]`, option_price: totalOptionPrice } : {},
  };
}

/**
 * Returns the URL of the consultation page. The calculator passes `payType` and `conditions`. Other screens can pass
 * the path of a page as `url`. Without any of them, the URL depends on whether the user is a member or a guest.
 */
export function getConsultingAddress(
  { payType, conditions, url, from = '' }: NonNullable<RouteParams['Consulting']>,
  { auth, estimateCalculator: calculator }: Pick<RootState, 'auth' | 'estimateCalculator'>,
): string {
  const { accessToken, userId } = auth;
  const user: QueryParams = accessToken
    ? { token: accessToken, id_user: userId, user_type: 1 }
    : { user_type: 0 };
  const platform = Platform.OS;

  if (isConsultingPayType(payType)) {
    const { car, options } = conditions ?? getConsultingConditions(payType, calculator);
    return `${getHost()}/consulting?${toUnencodedQuery({
      ...car,
      ...user,
      ...APP_PARAMS,
      ...options,
      platform,
    })}`;
  }
  const userAndApp = toUnencodedQuery({ ...user, ...APP_PARAMS, platform });
  // Only a path is allowed. Any other text could change the host, and another server would get the user's token.
  const isPath = typeof url === 'string' && url.startsWith('/');
  if (isPath) return `${getHost()}${url}&${userAndApp}`;
  if (accessToken) return `${getHost()}/modules/consulting-car-popup?${userAndApp}`;
  return `${getHost()}/consulting?${toUnencodedQuery({ ...APP_PARAMS, platform, from })}`;
}
