/*
 * Answers the price calculator: what a car and its extras cost when paid in cash, by card, in
 * instalments, by lease or by rent. `requireCar` first turns the grade in the body into a car,
 * then hands both to the handler. `calculatePayments` settles cash and card by itself and asks
 * `getFinanceOffers` for the other ways, after bringing the advance payment into one form, a share
 * from 0 to 1. No state is kept between requests.
 */
import type {
  requestCalculator,
  requestCalculatorCarInfo,
  RegisterTax,
} from '@/estimate/calculator/calculatorApi';
import type { fetchEstimateCaculatorDurationData } from '@/estimate/calculator/calculatorClient';
import type {
  BuyRequestInfo,
  BuyRequestPrepare,
  CalculatorCarInfo,
  CalculatorRequest,
  CalculatorResult,
  FinanceCompanyOffer,
  RegisterTaxRequest,
} from '@/estimate/calculator/types';

import { findCar, type Car } from '../cars/catalogue';
import { getChosenExtras, getAvailableExtras, sumExtraPrices } from '../cars/equipment';
import {
  calculateMonthlyPayment,
  monthlyPriceOf,
  getFinanceOffers,
  getInterestRate,
  calculateRegistrationTax,
  roundToStep,
  getFinanceTerms,
  type FinanceOffer,
} from '../cars/money';
import { getLowestMonthlyPay, PAY_TYPE, PAY_TYPES } from '../consultations/payTypes';
import finance from '../data/finance.json';
import {
  answerWithBody,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { carPictureUrl, logoUrl } from '../pictures/urls';

const MANWON = 10_000;

/** Wraps a handler for requests whose body names a grade. It gets the car of this grade; unknown grades are refused. */
const requireCar =
  <Body>(handle: (car: Car, body: Body, request: ServiceRequest) => Answer) =>
  (request: ServiceRequest) => {
    // Only the grade is checked here. The cast to `Body` checks nothing at run time, so each
    // handler has to cope with missing fields itself.
    const car = findCar((request.body as { id_cargrade?: unknown } | undefined)?.id_cargrade);
    return car ? handle(car, request.body as Body, request) : refuse(404, '차량을 찾을 수 없습니다.');
  };

function toCalculatorCarInfo(request: ServiceRequest, car: Car): CalculatorCarInfo {
  const { brand, model, design, modelYear, grade } = car;
  return {
    car_basic_info: {
      id_cargrade: grade.id,
      brand: brand.name,
      model: model.name,
      year: modelYear.year,
      grade: grade.name,
      state: grade.state,
      price: grade.price,
      discount: grade.discountCash,
      discount_jasa: grade.discountFinance,
      is_imported: brand.imported ? 'Y' : 'N',
      body_style: design.bodyStyle,
      capacity: grade.seats,
      image_url: carPictureUrl(request, modelYear.id),
    },
    car_options: getAvailableExtras(car).map(({ id, name, price, summary, exclusiveIndex }) => ({
      id_cargrade_option: id,
      name,
      price,
      summary,
      exclusive_index: exclusiveIndex,
    })),
  };
}

/**
 * The advance payment as a share of the car's price, from 0 to 1. The user has chosen a percentage, but the app sends
 * an amount, rounded down to whole 만원 (10,000 won). Rounding the share restores the percentage.
 */
function calculateAdvanceShare({ brand, grade }: Car, extrasPrice: number, manwon: number): number {
  // Example: 33% of 29,990,000 won is 9,896,700, which arrives as 989. Then 9,890,000 / 29,990,000
  // is 0.3298, which rounds to 0.33. The amount loses less than 10,000 won, so the percentage is
  // restored for any value above 2,000,000 won.
  const value = grade.price + extrasPrice - (brand.imported ? grade.discountFinance : grade.discountCash);
  // A value of zero or less has no meaningful share, and dividing by it would give Infinity, NaN
  // or a negative share.
  return value > 0 ? Math.round(((manwon * MANWON) / value) * 100) / 100 : 0;
}

/**
 * The spelling `monthy_pay` is part of the `FinanceCompanyOffer` type, so it has to stay as it is.
 */
const toFinanceCompanyOffer = (request: ServiceRequest, offer: FinanceOffer): FinanceCompanyOffer => ({
  capital_name: offer.company.name,
  realrate: offer.rate,
  monthy_pay: offer.monthlyPay,
  image_url: logoUrl(request, offer.company),
  discountPrice: offer.discount,
});

/**
 * Calculates what the car costs when it is bought in the chosen way, `buy_type`. `prepaid` is an amount in 만원 for
 * credit cards and instalments, and a percentage of the price for leasing and renting.
 */
function calculatePayments(car: Car, body: CalculatorRequest, request: ServiceRequest): Answer {
  const { buy_type, duration: months = 0, prepaid = 0, age, car_options = '' } = body;
  const { price, discountCash: discount } = car.grade;
  const extrasPrice = sumExtraPrices(getChosenExtras(car, car_options.split(',')));
  const prices = { brand: car.brand.name, base_price: price, option_price: extrasPrice, discount };
  // Puts the prices and payments at the top level of the body, unlike the reply for leasing and
  // renting, which nests them in `data`.
  const replyWithPrices = (payments: CalculatorResult) =>
    answerWithBody<typeof requestCalculator>({ ...prices, ...payments });

  // Cash has no term, so this must come before the check of the months.
  if (buy_type === PAY_TYPE.cash) return replyWithPrices({});
  // Written as a negation so that NaN is refused too; `months <= 0` would let it through.
  if (!(months > 0)) return refuse(400, '계약 기간을 확인해 주세요.');
  if (buy_type === PAY_TYPE.card) {
    const interest = getInterestRate(months, finance.rules.cardInstalmentRate);
    // Example: 30,000,000 for the car plus 1,000,000 for extras, less a 500,000 discount and a
    // `prepaid` of 500, leaves a loan of 25,500,000 won.
    const loan = price + extrasPrice - discount - prepaid * MANWON;
    const monthlyPayment = calculateMonthlyPayment(loan, interest, months);
    return replyWithPrices({ interest, monthly_pay: roundToStep(10, monthlyPayment) });
  }

  // An unknown `buy_type` and one without financing both end up undefined here and are refused.
  const buyType = PAY_TYPES[buy_type]?.financing;
  if (!buyType) return refuse(400, '구매 방식을 확인해 주세요.');
  const isInstalment = buyType === 'instalment';
  // For leasing and renting, a `prepaid` of 30 becomes 0.3. Reading an instalment's amount that
  // way would give a share far above 1.
  const advanceShare = isInstalment ? calculateAdvanceShare(car, extrasPrice, prepaid) : prepaid / 100;
  const offers = getFinanceOffers(car, { buyType, months, advanceShare, extrasPrice, driverAge: age });
  // The main monthly payment is that of the first offer, so it depends on the order in which
  // `getFinanceOffers` returns them. Without offers it is 0 and the list is empty.
  const payments = {
    monthly_pay: offers[0]?.monthlyPay ?? 0,
    additional_list: offers.map((offer) => toFinanceCompanyOffer(request, offer)),
  };
  if (isInstalment) {
    // The rate is 0 when no offer is the maker's own, so 0 does not by itself mean a loan free of
    // interest.
    const makersOffer = offers.find(({ isMakersOwn }) => isMakersOwn);
    return replyWithPrices({ ...payments, interast_rate_jasa: makersOffer?.rate ?? 0 });
  }
  return answerWithBody<typeof requestCalculator>({
    data: { ...prices, ...payments, register_tax: calculateRegistrationTax(car, extrasPrice) },
  });
}

/** For each way to finance the car: the monthly payment, and the terms in months that the user can choose. */
function prepareBuyRequest(car: Car, { change_option = [] }: BuyRequestPrepare): Answer {
  const infos = [PAY_TYPE.instalment, PAY_TYPE.lease, PAY_TYPE.rent].map((pay_type): BuyRequestInfo => {
    // The assertions hold only while `PAY_TYPES` has financing for each of the three types listed
    // above.
    const buyType = PAY_TYPES[pay_type]!.financing!;
    const wish = change_option.find((option) => option.pay_type === pay_type);
    // A wish gives its advance as a percentage for all three types, instalments included, whereas
    // `calculatePayments` takes an amount for those. Without a wish the car's usual monthly price
    // is used, or 0 if it has none.
    const monthly_pay = wish
      ? getLowestMonthlyPay(car, pay_type, {
          months: wish.duration,
          advanceShare: wish.prepaid_or_deposit / 100,
        })
      : (monthlyPriceOf(car, buyType) ?? 0);
    return { pay_type, monthly_pay, available_duration: getFinanceTerms(car, buyType) };
  });
  return answerWithBody<typeof fetchEstimateCaculatorDurationData>({ infos });
}

/**
 * The tax route belongs to the `main` service and takes the extras as a list of ids;
 * `calculatePayments` gets them as one text separated by commas.
 */
export const calculator: Feature = [
  createRoute(
    'calculator',
    'POST',
    'V7/calculator-car-info',
    requireCar((car, _, request) =>
      answerWithBody<typeof requestCalculatorCarInfo>(toCalculatorCarInfo(request, car)),
    ),
  ),
  createRoute('calculator', 'POST', 'V7/calculator', requireCar(calculatePayments)),
  createRoute(
    'calculator',
    'POST',
    'V7/compatible-multiple-buy-request-prepare',
    requireCar(prepareBuyRequest),
  ),
  createRoute(
    'main',
    'POST',
    'v7/car/register-tax',
    requireCar((car, { id_cargrade_option_arr }: RegisterTaxRequest) =>
      answerWithData<RegisterTax>({
        register_tax: calculateRegistrationTax(
          car,
          sumExtraPrices(getChosenExtras(car, id_cargrade_option_arr)),
        ),
      }),
    ),
  ),
];
