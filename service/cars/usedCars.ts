import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';

const USUAL_KM_PER_YEAR = 15_000;
/** Each 10,000 km above the usual mileage lower the value of a car by 1 % of its new price. */
const KM_PER_LOST_POINT = 10_000;
/** How much a car loses each year after the last age in the data, in percent of its new price. */
const POINTS_LOST_PER_YEAR = 8;
/** The lowest value of a car with the usual mileage, in percent of its new price, before its brand's `resalePoints`. */
const LEAST_PERCENT = 10;
/** The lowest value of a car with any mileage at the end of the forecast, in percent of its new price. */
const LEAST_FORECAST_PERCENT = 2;
const PRICE_SPREAD = 0.06;

export const getUsualDistance = (months: number) => (months / 12) * USUAL_KM_PER_YEAR;

/**
 * The value of a car of this age with the usual mileage, in percent of its new price. The data has the values for some
 * ages only. Between two of these ages, the value falls by the same amount each month.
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

/**
 * The market price of a used car in won: today, half a year ago, and for the next three years. `months` is the age of the
 * car, and at least 6. `distance` is its mileage in kilometres.
 */
export function calculateUsedPrices(car: Car, months: number, distance: number) {
  // How much less the car is worth because of its high mileage, in percent of its new price.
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
