import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';
import regions from '../data/regions.json';

export type BuyType = 'instalment' | 'lease' | 'rent';
type Company = (typeof finance.companies)[number];
type ByName = Record<string, number | undefined>;

const { rules } = finance;
/** The sale states of cars that no company finances. */
const STATES_WITHOUT_OFFERS = [1, 5, 6, 7, 11];
const ADVANCE_SHARE = 0.3;

export const roundToStep = (step: number, won: number) => Math.round(won / step) * step;

/** The tax that a buyer pays once, when the car is registered. It depends on the kind of car and on its net price. */
export function calculateRegistrationTax({ grade, design, powertrain }: Car, extrasPrice = 0): number {
  const { rate, ratesByBodyStyle, manySeats, manySeatsRate, relief, smallCarRelief } = rules.registerTax;
  const percent =
    (ratesByBodyStyle as ByName)[design.bodyStyle] ?? (grade.seats >= manySeats ? manySeatsRate : rate);
  const reliefs =
    ((relief as ByName)[powertrain.fuel] ?? 0) + (design.bodyStyle === '경차' ? smallCarRelief : 0);
  // The price includes 10 % value added tax, which is not taxed again.
  const netPrice = (grade.price + extrasPrice) / 1.1;
  return Math.max(0, Math.floor((netPrice * (percent / 100) - reliefs) / 10) * 10);
}

/**
 * The car tax for a year. It is a fixed amount for lorries, cargo vans, cars with many seats and cars without an engine.
 * For all other cars it depends on the size of the engine.
 */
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

/**
 * The price of a year's fuel or electricity. A plug-in hybrid uses both: `electricShare` is the part of the distance that
 * it drives with electricity. For other cars it is 0 or 1.
 */
export function calculateYearlyFuelCost({ powertrain: { fuel, economy, electricEconomy } }: Car): number {
  const { kmPerYear, price, plugInElectricShare } = rules.fuel;
  const isPlugInHybrid = economy && electricEconomy;
  const electricShare = isPlugInHybrid ? plugInElectricShare : Number(!economy);
  const fuelPerKm = economy ? ((1 - electricShare) / economy) * (price as ByName)[fuel]! : 0;
  const electricityPerKm = electricEconomy ? (electricShare / electricEconomy) * price.전기 : 0;
  return roundToStep(1000, kmPerYear * (fuelPerKm + electricityPerKm));
}

/** The city where a car will be registered, if a request names no city. The app has the same default. */
export const DEFAULT_CITY = '서울';

/**
 * The subsidy for an electric car: a part from the state, and a part from the city or district where the car will be
 * registered. A car that gets only a share of the full state subsidy gets the same share of the local one.
 */
export function calculateSubsidy(
  { powertrain: { subsidy } }: Car,
  cityName: string,
  districtName = '',
): number {
  const city = regions.cities.find(({ name, fullName }) => cityName === name || cityName === fullName);
  const district = regions.districts.find(({ cityId, name }) => cityId === city?.id && name === districtName);
  const fullLocalSubsidy = district?.evSubsidy ?? city?.evSubsidy ?? 0;
  const localSubsidy = fullLocalSubsidy * Math.min(1, subsidy / regions.nationalSubsidyFull);
  return Math.floor((subsidy + localSubsidy) / 10_000) * 10_000;
}

/** The lowest and the highest price of these cars. Both are 0 if none of the cars has a price yet. */
export function getPriceRange(list: readonly Car[]): { min_price: number; max_price: number } {
  const prices = list.map(({ grade }) => grade.price).filter(Boolean);
  return { min_price: prices.length ? Math.min(...prices) : 0, max_price: Math.max(0, ...prices) };
}

/** The value of the car after so many months, as a share of its new price: 0.5 for half of it. */
export function getResidualShare(car: Car, months: number): number {
  const { percentAfterMonths } = finance.resale.find(
    ({ imported, electric }) => imported === car.brand.imported && electric === isElectric(car),
  )!;
  return ((percentAfterMonths as ByName)[months]! + car.brand.resalePoints) / 100;
}

/** The yearly interest rate in percent. It depends on the company's base rate and on the term in months. */
export const getInterestRate = (months: number, baseRate: number) =>
  Number((baseRate + ((rules.termRate as ByName)[months] ?? 0)).toFixed(2));

/** The monthly payment that pays back a loan with its interest. It is the same in every month. */
export function calculateMonthlyPayment(loan: number, yearlyPercent: number, months: number): number {
  const monthlyRate = yearlyPercent / 1200;
  return (loan * monthlyRate) / (1 - (1 + monthlyRate) ** -months);
}

export type FinanceConditions = {
  buyType: BuyType;
  months: number;
  /** The share of the price that is paid in advance, from 0 to 1. */
  advanceShare: number;
  extrasPrice?: number;
  driverAge?: number;
};

/** A company's offer to finance a car. `isMakersOwn` is true if the company belongs to the maker of the car. */
export type FinanceOffer = {
  company: Company;
  isMakersOwn: boolean;
  rate: number;
  discount: number;
  monthlyPay: number;
};

/** Calculates a company's offer. Returns undefined if the company doesn't finance this car in this way. */
function calculateOffer(car: Car, conditions: FinanceConditions, company: Company): FinanceOffer | undefined {
  const { buyType, months, advanceShare, extrasPrice = 0, driverAge = 26 } = conditions;
  const isMakersOwn = company.brandIds.length > 0;
  const baseRate = company[`${buyType}Rate`];
  const financesBrand = !isMakersOwn || (company.brandIds as number[]).includes(car.brand.id);
  if (baseRate === null || !financesBrand) return undefined;

  const rate = getInterestRate(months, baseRate);
  const discount = isMakersOwn ? car.grade.discountFinance : car.grade.discountCash;
  const createOffer = (monthlyPay: number) => ({
    company,
    isMakersOwn,
    rate,
    discount,
    monthlyPay: roundToStep(10, monthlyPay),
  });
  const getMonthlyPayment = (loan: number) => calculateMonthlyPayment(loan, rate, months);
  const value = car.grade.price + extrasPrice - discount;
  const advance = value * advanceShare;
  if (buyType === 'instalment') return createOffer(getMonthlyPayment(value - advance));

  // After a lease or a rent the company gets the car back, and the customer gets the advance payment back. So the
  // customer pays only for the value that the car loses, and for the interest.
  const finalValue = value * getResidualShare(car, months) - advance;
  const lostValue = value - advance - finalValue / (1 + rate / 1200) ** months;
  const monthlyTax = calculateYearlyTax(car) / 12;
  if (buyType === 'lease') {
    const registrationTax = calculateRegistrationTax(car, extrasPrice);
    return createOffer(getMonthlyPayment(lostValue + registrationTax) + monthlyTax);
  }
  const ageFactor = (rules.rentAgeFactor as ByName)[driverAge] ?? 1;
  const insurance = (calculateYearlyInsurance(car) * rules.rentInsuranceShare * ageFactor) / 12;
  return createOffer(getMonthlyPayment(lostValue) + monthlyTax + insurance + rules.rentServicePerMonth);
}

/** The terms in months that a customer can choose from, for this car and this way to finance it. */
export function getFinanceTerms({ grade, model }: Car, buyType: BuyType): number[] {
  if (STATES_WITHOUT_OFFERS.includes(grade.state)) return [];
  return { instalment: rules.instalmentMonths, lease: model.leaseMonths, rent: model.rentMonths }[buyType];
}

/** The offers of all companies that finance the car under these conditions, the cheapest first. */
export function getFinanceOffers(car: Car, conditions: FinanceConditions): FinanceOffer[] {
  if (!getFinanceTerms(car, conditions.buyType).includes(conditions.months)) return [];
  return finance.companies
    .flatMap((company) => calculateOffer(car, conditions, company) ?? [])
    .sort((one, other) => one.monthlyPay - other.monthlyPay);
}

/** The term for which lists show the monthly price: 60 months, or 48 if the car has no offer for 60. */
export const getUsualTerm = (car: Car, buyType: BuyType): number | undefined =>
  [60, 48].find((term) => getFinanceTerms(car, buyType).includes(term));

/** The lowest monthly payment for the usual term, with 30 % of the price paid in advance. Undefined without any offer. */
export function monthlyPriceOf(car: Car, buyType: BuyType): number | undefined {
  const months = getUsualTerm(car, buyType);
  return months && getFinanceOffers(car, { buyType, months, advanceShare: ADVANCE_SHARE })[0]?.monthlyPay;
}
