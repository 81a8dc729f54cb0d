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

/** `app_version` is the version of the interface between the app and its hosted pages. New releases don't change it. */
const APP_PARAMS = { in_app: 'Y', app_version: '7.0' };

/** Unlike `URLSearchParams`, this doesn't encode the values: the page expects texts such as `options=[12,11]`. */
const toUnencodedQuery = (params: QueryParams) =>
  Object.entries(params)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');

const isConsultingPayType = (payType: string | undefined): payType is ConsultingPayType =>
  Object.hasOwn(BUY_TYPE, payType ?? '');

/** Returns the selected term, payment and so on as query parameters of the consultation page. */
function getFinancingParams(payType: ConsultingPayType, calculator: EstimateCalculatorState) {
  if (payType === 'cash') return {};
  return {
    duration: getSelectedTerm(calculator, CALCULATOR_TABS[payType]),
    prepaid_or_deposit: calculator[payType].prepaid,
    ...(payType === 'installment' && { is_jasa: calculator.isJasa }),
    ...(payType === 'rent' && { age_type: calculator.rent.age }),
  };
}

/**
 * Returns the inputs of the calculator as query parameters of the consultation page. Pass them to the screen in its
 * route parameters: these survive a reload of the web app, but the state of the calculator doesn't.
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
      ...getFinancingParams(payType, calculator),
    },
    options: optionIds ? { options: `[${optionIds}]`, option_price: totalOptionPrice } : {},
  };
}

/** Returns the URL of the consultation page. It depends on the route parameters and on who is signed in. */
export function getConsultingPageUrl(
  { payType, conditions, url, from = '' }: NonNullable<RouteParams['Consulting']>,
  { auth, estimateCalculator: calculator }: Pick<RootState, 'auth' | 'estimateCalculator'>,
): string {
  const { accessToken, userId } = auth;
  const user: QueryParams = accessToken
    ? { token: accessToken, id_user: userId, user_type: 1 }
    : { user_type: 0 };
  const platform = Platform.OS;

  // The user comes from the calculator: the page gets its inputs.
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
  // Another screen has passed a path, such as "/consulting?id_cargrade=7". Only paths are allowed: any other text could
  // change the host, and another server would get the user's token.
  const isPath = typeof url === 'string' && url.startsWith('/');
  if (isPath) return `${getHost()}${url}&${userAndApp}`;

  // In all other cases, members and guests get different pages.
  if (accessToken) return `${getHost()}/modules/consulting-car-popup?${userAndApp}`;
  return `${getHost()}/consulting?${toUnencodedQuery({ ...APP_PARAMS, platform, from })}`;
}
