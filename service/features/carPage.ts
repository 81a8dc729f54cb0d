/*
 * Answers web requests for a car's page and for two of its sections, which are sent as separate
 * pieces of HTML. The full page and the posts section both look the car up by the id in the path
 * and gather the car, the viewer and the region into one visit for the renderers. The full page
 * also moves the car to the front of a signed-in member's viewed cars. An unknown car gives a 404
 * page there, but an empty text in the sections.
 */
import { findCar, type Car } from '../cars/catalogue';
import { getMemberCars, moveToFront } from '../cars/memberCars';
import { answerWithHtml, createRoute, type Answer, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember, type Member } from '../members';
import { renderViewedCars } from '../pages/car/otherCars';
import { renderCarPage, renderCarNotFoundPage } from '../pages/car/page';
import { renderCarPosts } from '../pages/car/reviews';
import type { Visit } from '../pages/car/visit';

/**
 * The query's `location` fills `city`, and its `city` fills `district`. An empty `location` also
 * becomes 서울, while an empty `city` stays empty.
 */
function createCarVisit(request: ServiceRequest, car: Car, viewer: Member | undefined): Visit {
  const { query } = request;
  return {
    request,
    car,
    viewer,
    isBookmarked: Boolean(viewer && getMemberCars(request, viewer).bookmarked.includes(car.grade.id)),
    city: query.get('location') || '서울',
    district: query.get('city') ?? '',
  };
}

function showCarPage(request: ServiceRequest): Answer {
  const car = findCar(request.params.id);
  if (!car) return { ...answerWithHtml(renderCarNotFoundPage(request).text), status: 404 };

  const viewer = findSignedInMember(request, request.query.get('token'));
  const memberCars = viewer && getMemberCars(request, viewer);
  // The list is updated before the page is rendered, so the visit below is built after the change.
  if (memberCars) memberCars.viewed = moveToFront(memberCars.viewed, car.grade.id);
  return answerWithHtml(renderCarPage(createCarVisit(request, car, viewer)).text);
}

/** The section with posts about the car. The page reloads it when the app reports that a post has changed. */
function showCarPosts(request: ServiceRequest): Answer {
  const car = findCar(request.params.id);
  return answerWithHtml(
    car ? renderCarPosts(createCarVisit(request, car, findSignedInMember(request))).text : '',
  );
}

/** The section with the recently viewed cars. The app stores their ids on the device and sends them to the page. */
function showViewedCars(request: ServiceRequest): Answer {
  // Ids are compared as text: with `grades=5,7,9` on the page of car 7, 5 and 9 remain.
  const otherIds = (request.query.get('grades') ?? '').split(',').filter((id) => id !== request.params.id);
  // The empty array makes `flatMap` drop an id without a car, so the other cars still show.
  const cars = otherIds.flatMap((id) => findCar(id) ?? []);
  return answerWithHtml(cars.length ? renderViewedCars(request, cars).text : '');
}

export const carPage: Feature = [
  createRoute('web', 'GET', 'car-detail', showCarPage),
  createRoute('web', 'GET', 'car-detail/:id', showCarPage),
  createRoute('web', 'GET', 'car-detail/:id/talk', showCarPosts),
  createRoute('web', 'GET', 'car-detail/:id/viewed', showViewedCars),
];
