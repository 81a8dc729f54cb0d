import { isElectric, type Car } from './catalogue';
import finance from '../data/finance.json';

const USUAL_KM_PER_YEAR = 15_000;
const KM_PER_LOST_POINT = 10_000;
/** Beyond the table of resale values a car loses so many points a year, down to the least. */
const POINTS_LOST_PER_YEAR = 8;
const LEAST_PERCENT = 10;
/** What is left of a car at the end of the forecast, however far it has been driven. */
const SCRAP_PERCENT = 2;
const PRICE_SPREAD = 0.06;

export const getUsualDistance = (months: number) => (months / 12) * USUAL_KM_PER_YEAR;

/** What a car of this age is worth with the usual mileage, in percent of its new price. */
function getValuePercent(car: Car, months: number): number {
  const { percentAfterMonths } = finance.resale.find(
    ({ imported, electric }) => imported === car.brand.imported && electric === isElectric(car),
  )!;
  const marks = Object.entries({ 0: 100, ...percentAfterMonths }).map(([at, percent]) => ({
    at: Number(at),
    percent,
  }));
  const before = marks.findLast(({ at }) => at <= months)!;
  const after = marks.find(({ at }) => at > months);
  const lossAMonth = after
    ? (before.percent - after.percent) / (after.at - before.at)
    : POINTS_LOST_PER_YEAR / 12;
  return Math.max(LEAST_PERCENT, before.percent - lossAMonth * (months - before.at)) + car.brand.resalePoints;
}

/** The market price of a used car and its forecast, in won. */
export function calculateUsedPrices(car: Car, months: number, distance: number) {
  const mileagePoints = Math.min(
    Math.max(0, distance - getUsualDistance(months)) / KM_PER_LOST_POINT,
    getValuePercent(car, months + 36) - SCRAP_PERCENT,
  );
  const priceIn = (later: number, factor = 1) => {
    const share = (getValuePercent(car, months + later) - mileagePoints) / 100;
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
