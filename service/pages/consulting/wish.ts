import type { Car } from '../../cars/catalogue';
import { getChosenExtras, getCarColors, sumExtraPrices } from '../../cars/equipment';
import { getFinanceTerms } from '../../cars/money';
import { SELL_TYPE, type ConsultationWish } from '../../consultations/consultations';
import { getLowestMonthlyPay, PAY_TYPE, PAY_TYPES } from '../../consultations/payTypes';
import { hasPrice, formatWon } from '../car/carTexts';

export const UP_FRONT_PERCENTS = [0, 10, 20, 30, 40, 50];

/** The terms in months that the customer can choose from. Empty for cash, and if the car can't be financed in this way. */
export function getTermsOfPayType(car: Car, payType: number): number[] {
  const financing = PAY_TYPES[payType]?.financing;
  return financing ? getFinanceTerms(car, financing) : [];
}

export const getPayTypes = (car: Car) =>
  [PAY_TYPE.instalment, PAY_TYPE.lease, PAY_TYPE.rent, PAY_TYPE.cash].filter(
    (payType) => payType === PAY_TYPE.cash || getTermsOfPayType(car, payType).length > 0,
  );

export const getUpFrontName = (payType: number) => (payType === PAY_TYPE.instalment ? '선납금' : '보증금');

/**
 * Reads the customer's choices from the fields of the form, or from the query of the page's address, which uses the same
 * names. A choice that is missing, or that this car doesn't offer, is replaced by a default.
 */
export function readConsultationWish(car: Car, fields: URLSearchParams): ConsultationWish {
  const readChoice = (name: string, allowed: number[], defaultValue: number) => {
    const chosen = allowed.find((value) => String(value) === fields.get(name));
    if (chosen !== undefined) return chosen;
    return allowed.includes(defaultValue) ? defaultValue : allowed.at(-1)!;
  };
  const readIds = (name: string) => fields.getAll(name).join().match(/\d+/g)?.map(Number) ?? [];

  const payType = readChoice('pay_type', getPayTypes(car), PAY_TYPE.instalment);
  const isCash = payType === PAY_TYPE.cash;
  const colors = [...getCarColors(car, 'exterior'), ...getCarColors(car, 'interior')];
  return {
    gradeId: car.grade.id,
    payType,
    months: isCash ? 0 : readChoice('duration', getTermsOfPayType(car, payType), 60),
    deposit: isCash ? 0 : readChoice('prepaid_or_deposit', UP_FRONT_PERCENTS, 30),
    sellType: payType >= PAY_TYPE.lease ? SELL_TYPE.deposit : 0,
    driverAge: readChoice('age_type', [21, 26], 26),
    extraIds: getChosenExtras(car, readIds('options')).map(({ id }) => id),
    colorIds: colors.map(({ id }) => id).filter((id) => readIds('colors').includes(id)),
    buyDate: fields.get('buy_date'),
    location: fields.get('location') ?? '',
  };
}

export function describeWish({ payType, months, deposit }: ConsultationWish): string {
  const { name } = PAY_TYPES[payType]!;
  return months ? `${name} · ${months}개월 · ${getUpFrontName(payType)} ${deposit}%` : name;
}

/** The expected price or monthly payment, which the form shows before any dealer has made an offer. */
export function calculateQuote(
  car: Car,
  { payType, months, deposit, driverAge, extraIds }: ConsultationWish,
) {
  const extrasPrice = sumExtraPrices(getChosenExtras(car, extraIds));
  if (!hasPrice(car)) return { label: '차량 가격', amount: '미정' };
  if (!months)
    return {
      label: '예상 차량 가격',
      amount: formatWon(car.grade.price + extrasPrice - car.grade.discountCash),
    };
  const monthlyPay = getLowestMonthlyPay(car, payType, {
    months,
    advanceShare: deposit / 100,
    extrasPrice,
    driverAge,
  });
  return { label: '예상 월 납입금', amount: formatWon(monthlyPay) };
}
