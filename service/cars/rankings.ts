import { cars, type Car } from './catalogue';

/** The sale states of cars that people can buy: on sale, with a waiting list, or with a small stock. */
const BUYABLE_STATES = [3, 4, 10];
const SIMILAR_LENGTH = 10;

const buyableCars = cars.filter(({ grade }) => BUYABLE_STATES.includes(grade.state));

const firstOfEachModel = (list: readonly Car[]) =>
  list.filter((car) => car === list.find(({ model }) => model === car.model));

/** The most viewed cars that people can buy, filtered by `isWanted`. Each model appears once, with its most viewed grade. */
export function getMostViewedCars(isWanted: (car: Car) => boolean, length: number): Car[] {
  const mostViewedFirst = buyableCars
    .filter(isWanted)
    .sort((one, other) => other.grade.views - one.grade.views);
  return firstOfEachModel(mostViewedFirst).slice(0, length);
}

/** Cars of other models with a similar price. Each model appears once, with the grade that is nearest in price. */
export function getSimilarCars({ model, grade: { price } }: Car): Car[] {
  if (!price) return [];
  const getPriceDifference = ({ grade }: Car) => Math.abs(grade.price - price);
  const nearest = buyableCars
    .filter((car) => car.model !== model)
    .sort((one, other) => getPriceDifference(one) - getPriceDifference(other));
  return firstOfEachModel(nearest).slice(0, SIMILAR_LENGTH);
}
