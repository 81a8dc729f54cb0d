/*
 * Answers the requests with which the app walks down the catalogue: brands, models, model years,
 * grades, and the details of one grade. Apart from the plain brand list and the single grade, each
 * step filters the flat list of cars by the query and the parent's id, then groups the result by
 * the next level. What a group shares is read from its first car, and the counts come from the
 * cars that passed the filters. A level without matching cars is therefore left out rather than
 * shown with a count of zero.
 */
import type {
  fetchBrandData,
  fetchCarBrandData,
  fetchCarGradeData,
  fetchCarModelData,
  fetchCarYearData,
  requestCarGradeInfo,
} from '@/cars/carApi';
import type { CarBrand, CarGrade, CarModel } from '@/cars/types';

import { brands, cars, formatDiscountRate, findCar, isElectric, type Car } from '../cars/catalogue';
import { toBrandItem } from '../cars/listItem';
import { getPriceRange } from '../cars/money';
import { groupBy } from '../groupBy';
import {
  answerWithBody,
  answerWithData,
  createRoute,
  refuse,
  type Feature,
  type ServiceRequest,
} from '../http';
import { carPictureUrl } from '../pictures/urls';

/** The cars that match the filters in the query. With a `level`, only those of the brand, model or year in the path. */
function filterCars({ query, params }: ServiceRequest, level?: 'brand' | 'model' | 'modelYear'): Car[] {
  // `state=3,4` becomes [3, 4], because the grades hold their state as a number. Without the
  // parameter the result is undefined, which switches this filter off below.
  const states = query.get('state')?.split(',').map(Number);
  const fuel = query.get('fuel_type');
  // A car must pass every condition, and a condition whose parameter is absent lets all cars
  // through. A path id that is not a number becomes NaN, which equals no id, so the result is
  // empty.
  return cars.filter(
    (car) =>
      (!level || car[level].id === Number(params.id)) &&
      (!states || states.includes(car.grade.state)) &&
      (query.get('option') !== 'electric' || isElectric(car)) &&
      (!fuel || car.powertrain.fuel === fuel),
  );
}

/**
 * Counts groups, not cars: five grades spread over two model years count as 2.
 */
const countDistinct = (group: Car[], level: 'model' | 'modelYear') =>
  groupBy(group, (car) => car[level]).length;

/** Picks one of the tags in `text`, which are separated by commas. It differs from `shownTag`, if possible. */
const pickTag = (text = '', shownTag: string) => text.split(',').find((tag) => tag !== shownTag) ?? text;

/** The engine's size in litres, the battery's capacity of an electric car, or the motor's power of a fuel-cell car. */
function describeEngine({ powertrain: { engine, battery, motor } }: Car): string {
  // The engine is checked first, so a hybrid is described by its litres even if it has a battery.
  // Sizes of 1998 and 1984 both give "2.0". The grade list uses this text in its grouping key, so
  // such cars share a group if their fuel is the same.
  if (engine) return (engine.size / 1000).toFixed(1);
  return battery ? `${battery.capacity}kWh` : `${motor?.power}마력`;
}

/**
 * The discount rate arrives as formatted text and is turned back into a number for the app.
 */
const toCarGrade = (request: ServiceRequest, car: Car): CarGrade => ({
  id_cargrade: car.grade.id,
  grade: car.grade.name,
  body_style: car.design.bodyStyle,
  capacity: car.grade.seats,
  driving_system: car.powertrain.drive,
  state: car.grade.state,
  front_image_url: carPictureUrl(request, car.modelYear.id, 'front'),
  front_side_image_url: carPictureUrl(request, car.modelYear.id),
  price: car.grade.price,
  rating: car.grade.rating,
  discount_rate: Number(formatDiscountRate(car)),
});

/**
 * The two brand lists differ: `v7/brand` starts from the brands themselves and knows just the
 * electric filter, while `v7/car/brand` starts from the filtered cars, so a brand without a
 * matching car is missing there. Brands are sorted by their `order` and model years from new to
 * old. Models and grades keep the order in which `groupBy` returns them.
 */
export const catalogue: Feature = [
  createRoute('main', 'GET', 'v7/brand', (request) =>
    answerWithBody<typeof fetchBrandData>(
      brands
        .filter(({ electric }) => electric || request.query.get('option') !== 'electric')
        .map((brand) => toBrandItem(request, brand)),
    ),
  ),

  createRoute('main', 'GET', 'v7/car/brand', (request) =>
    answerWithData<typeof fetchCarBrandData>(
      groupBy(filterCars(request), ({ brand }) => brand)
        .sort(([one], [other]) => one.brand.order - other.brand.order)
        .map((group): CarBrand => ({
          id_carbrand: group[0].brand.id,
          brand: group[0].brand.name,
          model_count: countDistinct(group, 'model'),
        })),
    ),
  ),

  createRoute('main', 'GET', 'v7/car/model/:id', (request) =>
    answerWithData<typeof fetchCarModelData>(
      groupBy(filterCars(request, 'brand'), ({ model }) => model).map((group): CarModel => {
        // The first car's design stands for the whole model. Its body style is the second tag, so
        // the other two avoid repeating it: with the body style 세단, the text "세단,패밀리" gives 패밀리.
        // If the body style is the sole tag in a text, it is shown again.
        const [{ model, design }] = group;
        return {
          id_carmodel: model.id,
          name: model.name,
          tag1_name: pickTag(model.tags[0], design.bodyStyle),
          tag2_name: design.bodyStyle,
          tag3_name: pickTag(model.tags[1], design.bodyStyle),
          model_year_count: countDistinct(group, 'modelYear'),
        };
      }),
    ),
  ),

  createRoute('main', 'GET', 'v7/car/model/year/:id', (request) =>
    answerWithData<typeof fetchCarYearData>(
      groupBy(filterCars(request, 'model'), ({ modelYear }) => modelYear)
        .map((group) => ({
          id_carmodel_year: group[0].modelYear.id,
          name: group[0].modelYear.year,
          grade_count: group.length,
          ...getPriceRange(group),
        }))
        .sort((one, other) => other.name - one.name),
    ),
  ),

  createRoute('main', 'GET', 'v7/car/grade/:id', (request) =>
    answerWithData<typeof fetchCarGradeData>(
      groupBy(filterCars(request, 'modelYear'), (car) => `${car.powertrain.fuel} ${describeEngine(car)}`).map(
        (group) => ({
          fuel_type: group[0].powertrain.fuel,
          engine_size: describeEngine(group[0]),
          grades: group.map((car) => toCarGrade(request, car)),
        }),
      ),
    ),
  ),

  createRoute('main', 'GET', 'v7/car/grade/info/:id', (request) => {
    // The id here is a grade's, unlike the ids of the routes above, which name the parent level.
    const car = findCar(request.params.id);
    if (!car) return refuse(404, '차량을 찾을 수 없습니다.');
    const { brand, model, modelYear, grade } = car;
    return answerWithData<typeof requestCarGradeInfo>({
      brand: brand.name,
      model: model.name,
      grade: grade.name,
      year: modelYear.year,
      price: grade.price,
      discount_cash: grade.discountCash,
      front_side_image_url: carPictureUrl(request, modelYear.id),
    });
  }),
];
