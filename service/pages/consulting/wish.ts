import type { Car } from '../../cars/catalogue';
import { chosenExtrasOf, colorsOf, priceOfExtras } from '../../cars/equipment';
import { termsOf } from '../../cars/money';
import { SELL_TYPE, type Wish } from '../../consultations/consultations';
import { lowestPayOf, PAY_TYPE, PAY_TYPES } from '../../consultations/payTypes';
import { isPriced, won } from '../car/words';

export const PERCENTS = [0, 10, 20, 30, 40, 50];

/** The terms of a way to buy: none for cash, and none where the car is not offered in it. */
export function termsFor(car: Car, payType: number): number[] {
  const financing = PAY_TYPES[payType]?.financing;
  return financing ? termsOf(car, financing) : [];
}

export const payTypesOf = (car: Car) =>
  [PAY_TYPE.instalment, PAY_TYPE.lease, PAY_TYPE.rent, PAY_TYPE.cash].filter(
    (payType) => payType === PAY_TYPE.cash || termsFor(car, payType).length > 0,
  );

export const upFrontNameOf = (payType: number) => (payType === PAY_TYPE.instalment ? '선납금' : '보증금');

/**
 * Reads the keys of the page's address, which are also the names of its form's fields. What the car is not
 * offered with gives way to what is usual.
 */
export function readWish(car: Car, keys: URLSearchParams): Wish {
  const oneOf = (name: string, allowed: number[], usual: number) =>
    allowed.find((value) => String(value) === keys.get(name)) ??
    (allowed.includes(usual) ? usual : allowed.at(-1)!);
  const idsOf = (name: string) => keys.getAll(name).join().match(/\d+/g)?.map(Number) ?? [];

  const payType = oneOf('pay_type', payTypesOf(car), PAY_TYPE.instalment);
  const isCash = payType === PAY_TYPE.cash;
  const colors = [...colorsOf(car, 'exterior'), ...colorsOf(car, 'interior')];
  return {
    gradeId: car.grade.id,
    payType,
    months: isCash ? 0 : oneOf('duration', termsFor(car, payType), 60),
    deposit: isCash ? 0 : oneOf('prepaid_or_deposit', PERCENTS, 30),
    sellType: payType >= PAY_TYPE.lease ? SELL_TYPE.deposit : 0,
    driverAge: oneOf('age_type', [21, 26], 26),
    extraIds: chosenExtrasOf(car, idsOf('options')).map(({ id }) => id),
    colorIds: colors.map(({ id }) => id).filter((id) => idsOf('colors').includes(id)),
    buyDate: keys.get('buy_date'),
    location: keys.get('location') ?? '',
  };
}

export function describeWish({ payType, months, deposit }: Wish): string {
  const { name } = PAY_TYPES[payType]!;
  return months ? `${name} · ${months}개월 · ${upFrontNameOf(payType)} ${deposit}%` : name;
}

/** What the wish costs before a dealer has made an offer. */
export function quoteOf(car: Car, { payType, months, deposit, driverAge, extraIds }: Wish) {
  const extrasPrice = priceOfExtras(chosenExtrasOf(car, extraIds));
  if (!isPriced(car)) return { label: '차량 가격', amount: '미정' };
  if (!months)
    return { label: '예상 차량 가격', amount: won(car.grade.price + extrasPrice - car.grade.discountCash) };
  const monthlyPay = lowestPayOf(car, payType, {
    months,
    advanceShare: deposit / 100,
    extrasPrice,
    driverAge,
  });
  return { label: '예상 월 납입금', amount: won(monthlyPay) };
}
