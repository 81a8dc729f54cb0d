import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';

const USUAL_KM_PER_YEAR = 15_000;
const KM_PER_LOST_POINT = 10_000;
/** For cars that are older than the table of resale values: the loss in percent of the new price, down to the minimum. */
const POINTS_LOST_PER_YEAR = 8;
const LEAST_PERCENT = 10;
/** The value of a car at the end of the forecast is at least this, also after a very long distance. */
const LEAST_FORECAST_PERCENT = 2;
const PRICE_SPREAD = 0.06;

export const getUsualDistance = (months: number) => (months / 12) * USUAL_KM_PER_YEAR;

/**
 * The value of a car of this age with the usual mileage, in percent of its new price. The data has the value for some
 * ages only, and between two of them it falls evenly.
 */
function getValuePercent(car: Car, months: number): number {
  const { percentAfterMonths } = finance.resale.find(
    ({ imported, electric }) => imported === car.brand.imported && electric === isElectric(car),
  )!;
  const knownValues = Object.entries({ 0: 100, ...percentAfterMonths }).map(([age, percent]) => ({
    age: Number(age),
    percent,
  }));
  const before = knownValues.findLast(({ age }) => age <= months)!;
  const after = knownValues.find(({ age }) => age > months);
  const monthlyLoss = after
    ? (before.percent - after.percent) / (after.age - before.age)
    : POINTS_LOST_PER_YEAR / 12;
  const percent = before.percent - monthlyLoss * (months - before.age);
  return Math.max(LEAST_PERCENT, percent) + car.brand.resalePoints;
}

/** The market price of a used car in won: today, half a year ago, and for the next three years. */
export function calculateUsedPrices(car: Car, months: number, distance: number) {
  // A car with more than the usual mileage is worth less, by so many percent of its new price.
  const mileagePoints = Math.min(
    Math.max(0, distance - getUsualDistance(months)) / KM_PER_LOST_POINT,
    getValuePercent(car, months + 36) - LEAST_FORECAST_PERCENT,
  );
  const priceIn = (monthsFromNow: number, factor = 1) => {
    const share = (getValuePercent(car, months + monthsFromNow) - mileagePoints) / 100;
    return Math.round((car.grade.price * share * factor) / 10_000) * 10_000;
  };
  return {
    newCarPrice: car.grade.price,
    priceBefore6m: priceIn(-6),
    priceMin: priceIn(0, 1 - PRICE_SPREAD),
    priceAvg: priceIn(0),
    priceMax: priceIn(0, 1 + PRICE_SPREAD),
    priceAfter6m: priceIn(6),
    priceAfter1y: priceIn(12),
    priceAfter2y: priceIn(24),
    priceAfter3y: priceIn(36),
  };
}
