import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';
import regions from '../data/regions.json';

export type BuyType = 'instalment' | 'lease' | 'rent';
type Company = (typeof finance.companies)[number];
type ByName = Record<string, number | undefined>;

const { rules } = finance;
/** Sale states in which nobody finances a car. */
const WITHOUT_OFFERS = [1, 5, 6, 7, 11];
const ADVANCE_SHARE = 0.3;

const roundTo = (step: number, won: number) => Math.round(won / step) * step;

export function registerTaxOf({ grade, design, powertrain }: Car): number {
  const { rate, ratesByBodyStyle, manySeats, manySeatsRate, relief, smallCarRelief } = rules.registerTax;
  const percent =
    (ratesByBodyStyle as ByName)[design.bodyStyle] ?? (grade.seats >= manySeats ? manySeatsRate : rate);
  const reliefs =
    ((relief as ByName)[powertrain.fuel] ?? 0) + (design.bodyStyle === '경차' ? smallCarRelief : 0);
  return Math.max(0, Math.floor(((grade.price / 1.1) * (percent / 100) - reliefs) / 10) * 10);
}

export function yearlyTaxOf({ grade, design, powertrain: { engine } }: Car): number {
  const { wonPerCc, educationShare, withoutEngine, cargo, manySeats } = rules.carTax;
  if (['트럭', '화물밴'].includes(design.bodyStyle)) return cargo;
  if (grade.seats >= rules.registerTax.manySeats) return manySeats;
  if (!engine) return withoutEngine;
  const { won } = wonPerCc.find(({ upTo }) => upTo === null || engine.size <= upTo)!;
  return roundTo(10, engine.size * won * (1 + educationShare));
}

export function yearlyInsuranceOf(car: Car): number {
  const { domesticBase, domesticShare, importedBase, importedShare, electricFactor } = rules.insurance;
  const [base, share] = car.brand.imported ? [importedBase, importedShare] : [domesticBase, domesticShare];
  return roundTo(1000, (base + car.grade.price * share) * (isElectric(car) ? electricFactor : 1));
}

export function yearlyFuelOf({ powertrain: { fuel, economy, electricEconomy } }: Car): number {
  const { kmPerYear, price, plugInElectricShare } = rules.fuel;
  const electricShare = economy && electricEconomy ? plugInElectricShare : Number(!economy);
  const burnt = economy ? ((1 - electricShare) / economy) * (price as ByName)[fuel]! : 0;
  const charged = electricEconomy ? (electricShare / electricEconomy) * price.전기 : 0;
  return roundTo(1000, kmPerYear * (burnt + charged));
}

/** What the state and the place of registration pay towards an electric car. */
export function subsidyOf({ powertrain: { subsidy } }: Car, cityName: string, districtName = ''): number {
  const city = regions.cities.find(({ name, fullName }) => cityName === name || cityName === fullName);
  const district = regions.districts.find(({ cityId, name }) => cityId === city?.id && name === districtName);
  const local =
    (district?.evSubsidy ?? city?.evSubsidy ?? 0) * Math.min(1, subsidy / regions.nationalSubsidyFull);
  return Math.floor((subsidy + local) / 10_000) * 10_000;
}

/** What the car is still worth after the term, as a share of its price. */
function residualShareOf(car: Car, months: number): number {
  const { percentAfterMonths } = finance.resale.find(
    ({ imported, electric }) => imported === car.brand.imported && electric === isElectric(car),
  )!;
  return ((percentAfterMonths as ByName)[months]! + car.brand.resalePoints) / 100;
}

/** One company's monthly payment, or nothing where it makes no such offer. */
function paymentOf(car: Car, buyType: BuyType, months: number, company: Company): number | undefined {
  const isMakersOwn = company.brandIds.length > 0;
  const rate = company[`${buyType}Rate`];
  if (rate === null || (isMakersOwn && !(company.brandIds as number[]).includes(car.brand.id))) return;

  const { price, discountCash, discountFinance } = car.grade;
  const interest = (rate + (rules.termRate as ByName)[months]!) / 1200;
  const pay = (loan: number) => (loan * interest) / (1 - (1 + interest) ** -months);
  const value = price - (isMakersOwn ? discountFinance : discountCash);
  const loan = value * (1 - ADVANCE_SHARE);
  if (buyType === 'instalment') return pay(loan);

  const used = loan - (value * residualShareOf(car, months)) / (1 + interest) ** months;
  const tax = yearlyTaxOf(car) / 12;
  if (buyType === 'lease') return pay(used + registerTaxOf(car)) + tax;
  const insurance = (yearlyInsuranceOf(car) * rules.rentInsuranceShare) / 12;
  return pay(used) + tax + insurance + rules.rentServicePerMonth;
}

/** The term that monthly prices are told for: 60 months, or 48 where there is no such offer. */
export function usualTermOf(car: Car, buyType: BuyType): number | undefined {
  const { leaseMonths, rentMonths } = car.model;
  const terms: number[] = { instalment: rules.instalmentMonths, lease: leaseMonths, rent: rentMonths }[
    buyType
  ];
  return [60, 48].find((term) => terms.includes(term));
}

/** The cheapest offer for the usual term, with 30 % in advance. */
export function monthlyPriceOf(car: Car, buyType: BuyType): number | undefined {
  const months = usualTermOf(car, buyType);
  if (!months || WITHOUT_OFFERS.includes(car.grade.state)) return undefined;
  const payments = finance.companies.flatMap((company) => paymentOf(car, buyType, months, company) ?? []);
  return roundTo(10, Math.min(...payments));
}
