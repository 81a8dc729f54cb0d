import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';
import regions from '../data/regions.json';

export type BuyType = 'instalment' | 'lease' | 'rent';
type Company = (typeof finance.companies)[number];
type ByName = Record<string, number | undefined>;

const { rules } = finance;
/** Sale states in which nobody finances a car. */
const STATES_WITHOUT_OFFERS = [1, 5, 6, 7, 11];
const ADVANCE_SHARE = 0.3;

export const roundToStep = (step: number, won: number) => Math.round(won / step) * step;

export function calculateRegistrationTax({ grade, design, powertrain }: Car, extrasPrice = 0): number {
  const { rate, ratesByBodyStyle, manySeats, manySeatsRate, relief, smallCarRelief } = rules.registerTax;
  const percent =
    (ratesByBodyStyle as ByName)[design.bodyStyle] ?? (grade.seats >= manySeats ? manySeatsRate : rate);
  const reliefs =
    ((relief as ByName)[powertrain.fuel] ?? 0) + (design.bodyStyle === '경차' ? smallCarRelief : 0);
  const net = (grade.price + extrasPrice) / 1.1;
  return Math.max(0, Math.floor((net * (percent / 100) - reliefs) / 10) * 10);
}

export function calculateYearlyTax({ grade, design, powertrain: { engine } }: Car): number {
  const { wonPerCc, educationShare, withoutEngine, cargo, manySeats } = rules.carTax;
  if (['트럭', '화물밴'].includes(design.bodyStyle)) return cargo;
  if (grade.seats >= rules.registerTax.manySeats) return manySeats;
  if (!engine) return withoutEngine;
  const { won } = wonPerCc.find(({ upTo }) => upTo === null || engine.size <= upTo)!;
  return roundToStep(10, engine.size * won * (1 + educationShare));
}

export function calculateYearlyInsurance(car: Car): number {
  const { domesticBase, domesticShare, importedBase, importedShare, electricFactor } = rules.insurance;
  const [base, share] = car.brand.imported ? [importedBase, importedShare] : [domesticBase, domesticShare];
  return roundToStep(1000, (base + car.grade.price * share) * (isElectric(car) ? electricFactor : 1));
}

export function calculateYearlyFuelCost({ powertrain: { fuel, economy, electricEconomy } }: Car): number {
  const { kmPerYear, price, plugInElectricShare } = rules.fuel;
  const electricShare = economy && electricEconomy ? plugInElectricShare : Number(!economy);
  const burnt = economy ? ((1 - electricShare) / economy) * (price as ByName)[fuel]! : 0;
  const charged = electricEconomy ? (electricShare / electricEconomy) * price.전기 : 0;
  return roundToStep(1000, kmPerYear * (burnt + charged));
}

/** Where a car is registered for a request that names no region. The app begins with the same city. */
export const DEFAULT_CITY = '서울';

/** What the state and the place of registration pay towards an electric car. */
export function calculateSubsidy(
  { powertrain: { subsidy } }: Car,
  cityName: string,
  districtName = '',
): number {
  const city = regions.cities.find(({ name, fullName }) => cityName === name || cityName === fullName);
  const district = regions.districts.find(({ cityId, name }) => cityId === city?.id && name === districtName);
  const local =
    (district?.evSubsidy ?? city?.evSubsidy ?? 0) * Math.min(1, subsidy / regions.nationalSubsidyFull);
  return Math.floor((subsidy + local) / 10_000) * 10_000;
}

/** The lowest and the highest price of some grades; 0 while none of them has one. */
export function getPriceRange(list: readonly Car[]): { min_price: number; max_price: number } {
  const prices = list.map(({ grade }) => grade.price).filter(Boolean);
  return { min_price: prices.length ? Math.min(...prices) : 0, max_price: Math.max(0, ...prices) };
}

/** What the car is still worth after the term, as a share of its price. */
export function getResidualShare(car: Car, months: number): number {
  const { percentAfterMonths } = finance.resale.find(
    ({ imported, electric }) => imported === car.brand.imported && electric === isElectric(car),
  )!;
  return ((percentAfterMonths as ByName)[months]! + car.brand.resalePoints) / 100;
}

/** A company's rate for a term, in percent a year. */
export const getInterestRate = (months: number, baseRate: number) =>
  Number((baseRate + ((rules.termRate as ByName)[months] ?? 0)).toFixed(2));

/** The equal monthly payment that pays off a loan. */
export function calculateMonthlyPayment(loan: number, yearlyRate: number, months: number): number {
  const interest = yearlyRate / 1200;
  return (loan * interest) / (1 - (1 + interest) ** -months);
}

export type FinanceConditions = {
  buyType: BuyType;
  months: number;
  /** What is paid at the start, from 0 to 1. */
  advanceShare: number;
  extrasPrice?: number;
  driverAge?: number;
};

export type FinanceOffer = {
  company: Company;
  isMakersOwn: boolean;
  rate: number;
  discount: number;
  monthlyPay: number;
};

/** One company's offer, or nothing where it makes none. */
function calculateOffer(car: Car, conditions: FinanceConditions, company: Company): FinanceOffer | undefined {
  const { buyType, months, advanceShare, extrasPrice = 0, driverAge = 26 } = conditions;
  const isMakersOwn = company.brandIds.length > 0;
  const baseRate = company[`${buyType}Rate`];
  if (baseRate === null || (isMakersOwn && !(company.brandIds as number[]).includes(car.brand.id))) return;

  const rate = getInterestRate(months, baseRate);
  const discount = isMakersOwn ? car.grade.discountFinance : car.grade.discountCash;
  const offer = (pay: number) => ({ company, isMakersOwn, rate, discount, monthlyPay: roundToStep(10, pay) });
  const pay = (loan: number) => calculateMonthlyPayment(loan, rate, months);
  const value = car.grade.price + extrasPrice - discount;
  const advance = value * advanceShare;
  if (buyType === 'instalment') return offer(pay(value - advance));

  // At the end the car goes back and so does the deposit, which has only lowered the interest.
  const atTheEnd = value * getResidualShare(car, months) - advance;
  const used = value - advance - atTheEnd / (1 + rate / 1200) ** months;
  const tax = calculateYearlyTax(car) / 12;
  if (buyType === 'lease') return offer(pay(used + calculateRegistrationTax(car, extrasPrice)) + tax);
  const ageFactor = (rules.rentAgeFactor as ByName)[driverAge] ?? 1;
  const insurance = (calculateYearlyInsurance(car) * rules.rentInsuranceShare * ageFactor) / 12;
  return offer(pay(used) + tax + insurance + rules.rentServicePerMonth);
}

/** The terms in months for which the car is financed in this way. */
export function getFinanceTerms({ grade, model }: Car, buyType: BuyType): number[] {
  if (STATES_WITHOUT_OFFERS.includes(grade.state)) return [];
  return { instalment: rules.instalmentMonths, lease: model.leaseMonths, rent: model.rentMonths }[buyType];
}

/** The cheapest first. */
export function getFinanceOffers(car: Car, conditions: FinanceConditions): FinanceOffer[] {
  if (!getFinanceTerms(car, conditions.buyType).includes(conditions.months)) return [];
  return finance.companies
    .flatMap((company) => calculateOffer(car, conditions, company) ?? [])
    .sort((one, other) => one.monthlyPay - other.monthlyPay);
}

/** The term that monthly prices are told for: 60 months, or 48 where there is no such offer. */
export const getUsualTerm = (car: Car, buyType: BuyType): number | undefined =>
  [60, 48].find((term) => getFinanceTerms(car, buyType).includes(term));

/** The cheapest offer for the usual term, with 30 % in advance. */
export function monthlyPriceOf(car: Car, buyType: BuyType): number | undefined {
  const months = getUsualTerm(car, buyType);
  return months && getFinanceOffers(car, { buyType, months, advanceShare: ADVANCE_SHARE })[0]?.monthlyPay;
}
