import { findCar } from '../cars/catalogue';
import { memberCarsOf, putFirst } from '../cars/memberCars';
import { html, on, type Answer, type Feature, type ServiceRequest } from '../http';
import { memberOf } from '../members';
import { viewedCars } from '../pages/car/otherCars';
import { carDocument, notFoundDocument } from '../pages/car/page';

function showCar(request: ServiceRequest): Answer {
  const { params, query } = request;
  const car = findCar(params.id);
  if (!car) return { ...html(notFoundDocument(request).text), status: 404 };

  const member = memberOf(request, query.get('token'));
  const lists = member && memberCarsOf(request, member);
  if (lists) lists.viewed = putFirst(lists.viewed, car.grade.id);
  const page = carDocument({
    request,
    car,
    isMember: Boolean(member),
    isBookmarked: Boolean(lists?.bookmarked.includes(car.grade.id)),
    city: query.get('location') || '서울',
    district: query.get('city') ?? '',
  });
  return html(page.text);
}

/** The section that a car's page adds once the app has told it what was viewed on the device. */
function showViewedCars(request: ServiceRequest): Answer {
  const others = (request.query.get('grades') ?? '').split(',').filter((id) => id !== request.params.id);
  const cars = others.flatMap((id) => findCar(id) ?? []);
  return html(cars.length ? viewedCars(request, cars).text : '');
}

export const carPage: Feature = [
  on('web', 'GET', 'car-detail', showCar),
  on('web', 'GET', 'car-detail/:id', showCar),
  on('web', 'GET', 'car-detail/:id/viewed', showViewedCars),
];
