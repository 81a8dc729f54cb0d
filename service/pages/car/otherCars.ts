import { linkRow, posts, section } from './parts';
import type { Visit } from './visit';
import { fuelName, isPriced, modelName, priceText, saleStateOf } from './words';
import { cars, discountRateOf, type Car } from '../../cars/catalogue';
import { mostViewed, similarTo } from '../../cars/rankings';
import type { ServiceRequest } from '../../http';
import { carPictureUrl } from '../../pictures/urls';
import { markup } from '../markup';

const MOST_CARDS = 10;

const open = ({ grade }: Car) => ({ target: 'carDetail', gradeId: grade.id });

export function otherGrades({ car }: Visit) {
  const rows = cars
    .filter(({ modelYear, grade }) => modelYear.id === car.modelYear.id && grade.id !== car.grade.id)
    .sort((one, other) => one.grade.price - other.grade.price)
    .map((other) =>
      linkRow({
        title: other.grade.name,
        detail: `${fuelName(other)} · ${saleStateOf(other).label}`,
        value: markup`<span class="value">${priceText(other)}</span>`,
        message: open(other),
      }),
    );
  return rows.length > 0 && section('다른 등급', rows);
}

function strip(request: ServiceRequest, title: string, shown: readonly Car[]) {
  const cards = shown.slice(0, MOST_CARDS).map(
    (car) => markup`
<button class="card" ${posts(open(car))}>
  <img loading="lazy" src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <b>${modelName(car)}</b>
  <small>${car.grade.name}</small>
  <span class="value">${car.grade.discountCash > 0 && markup`<em>${discountRateOf(car)}%</em>`} ${priceText(car)}</span>
</button>`,
  );
  return section(title, markup`<div class="strip">${cards}</div>`);
}

export const popular = (request: ServiceRequest) =>
  strip(
    request,
    '요즘 많이 보는 차',
    mostViewed(() => true, MOST_CARDS),
  );

/** A car without a price has no neighbours in price. */
export const alternatives = ({ request, car }: Visit) =>
  isPriced(car) ? strip(request, '비슷한 가격대의 차', similarTo(car)) : popular(request);

export const viewedCars = (request: ServiceRequest, viewed: readonly Car[]) =>
  strip(request, '최근 본 차', viewed);
