import { findCar, type Car } from '../cars/catalogue';
import { memberCarsOf, putFirst } from '../cars/memberCars';
import { html, on, type Answer, type Feature, type ServiceRequest } from '../http';
import { memberOf, type Member } from '../members';
import { viewedCars } from '../pages/car/otherCars';
import { carDocument, notFoundDocument } from '../pages/car/page';
import type { Visit } from '../pages/car/visit';
import { talk } from '../pages/car/voices';

function visitTo(request: ServiceRequest, car: Car, viewer: Member | undefined): Visit {
  const { query } = request;
  return {
    request,
    car,
    viewer,
    isBookmarked: Boolean(viewer && memberCarsOf(request, viewer).bookmarked.includes(car.grade.id)),
    city: query.get('location') || '서울',
    district: query.get('city') ?? '',
  };
}

function showCar(request: ServiceRequest): Answer {
  const car = findCar(request.params.id);
  if (!car) return { ...html(notFoundDocument(request).text), status: 404 };

  const viewer = memberOf(request, request.query.get('token'));
  const lists = viewer && memberCarsOf(request, viewer);
  if (lists) lists.viewed = putFirst(lists.viewed, car.grade.id);
  return html(carDocument(visitTo(request, car, viewer)).text);
}

/** What the page asks for again when the app tells it that the member has done something to a post. */
function showTalk(request: ServiceRequest): Answer {
  const car = findCar(request.params.id);
  return html(car ? talk(visitTo(request, car, memberOf(request))).text : '');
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
  on('web', 'GET', 'car-detail/:id/talk', showTalk),
  on('web', 'GET', 'car-detail/:id/viewed', showViewedCars),
];
