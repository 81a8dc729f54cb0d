import { getFuelName, hasPrice, getModelName, formatCurrentPrice, getSaleState } from './carTexts';
import { linkRow, messageAttribute, section } from './parts';
import type { Visit } from './visit';
import { cars, formatDiscountRate, type Car } from '../../cars/catalogue';
import { getMostViewedCars, getSimilarCars } from '../../cars/rankings';
import type { ServiceRequest } from '../../http';
import { carPictureUrl } from '../../pictures/urls';
import { markup } from '../markup';

const MOST_CARDS = 10;

/** The message with which a button opens the page of another car. */
const createCarLink = ({ grade }: Car) => ({ target: 'carDetail', gradeId: grade.id });

export function renderOtherGrades({ car }: Visit) {
  const rows = cars
    .filter(({ modelYear, grade }) => modelYear.id === car.modelYear.id && grade.id !== car.grade.id)
    .sort((one, other) => one.grade.price - other.grade.price)
    .map((other) =>
      linkRow({
        title: other.grade.name,
        detail: `${getFuelName(other)} · ${getSaleState(other).label}`,
        value: markup`<span class="value">${formatCurrentPrice(other)}</span>`,
        message: createCarLink(other),
      }),
    );
  return rows.length > 0 && section('다른 등급', rows);
}

/** A section with cars side by side, which the user can scroll sideways. */
function renderCarStrip(request: ServiceRequest, title: string, shown: readonly Car[]) {
  const cards = shown.slice(0, MOST_CARDS).map(
    (car) => markup`
<button class="card" ${messageAttribute(createCarLink(car))}>
  <img loading="lazy" src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <b>${getModelName(car)}</b>
  <small>${car.grade.name}</small>
  <span class="value">${car.grade.discountCash > 0 && markup`<em>${formatDiscountRate(car)}%</em>`} ${formatCurrentPrice(car)}</span>
</button>`,
  );
  return section(title, markup`<div class="strip">${cards}</div>`);
}

export const renderPopularCars = (request: ServiceRequest) =>
  renderCarStrip(
    request,
    '요즘 많이 보는 차',
    getMostViewedCars(() => true, MOST_CARDS),
  );

/** The section with cars of a similar price. If the car of the page has no price yet, popular cars are shown instead. */
export const renderSimilarCars = ({ request, car }: Visit) =>
  hasPrice(car)
    ? renderCarStrip(request, '비슷한 가격대의 차', getSimilarCars(car))
    : renderPopularCars(request);

export const renderViewedCars = (request: ServiceRequest, viewed: readonly Car[]) =>
  renderCarStrip(request, '최근 본 차', viewed);
