import type {
  fetchBrandMonthlyNotice,
  fetchBrandSearchData,
  fetchBrandSearchEvData,
  fetchPopularBrandList,
  fetchPopularEvBrandList,
} from '@/search/brandPrice/brandSearchApi';
import type {
  ElectricVehicleItemInterface,
  GroupsInterface,
  VehicleItemInterface,
} from '@/search/brandPrice/types';

import { brands, cars, formatDiscountRate, isElectric, type Brand, type Car } from '../cars/catalogue';
import { DEFAULT_CITY, getPriceRange, calculateSubsidy } from '../cars/money';
import { getMostViewedCars } from '../cars/rankings';
import { groupBy } from '../groupBy';
import {
  answerWithBody,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { getSaleState } from '../pages/car/carTexts';
import { carPictureUrl, logoUrl } from '../pictures/urls';

const RANKED_CARS = 3;

type NonEmptyCars = [Car, ...Car[]];
/**
 * Returns the subsidy for a car in won, which depends on the place of registration. It is added to the car's discounts.
 */
type GetSubsidy = (car: Car) => number;
const noSubsidy: GetSubsidy = () => 0;

/** The filters of a brand's price list, by their names in the query. */
const CAR_FILTERS: Record<string, (car: Car) => boolean> = {
  is_buy: (car) => getSaleState(car).tone === 'selling',
  is_sedan: ({ design }) => design.bodyStyle === '세단',
  is_suv: ({ design }) => design.bodyStyle === 'SUV',
  is_coupe: ({ design }) => design.bodyStyle === '쿠페',
  is_gasoline: ({ powertrain }) => powertrain.fuel === '휘발유',
  is_diesel: ({ powertrain }) => powertrain.fuel === '경유',
};

const createSubsidyLookup =
  (city: string | null, district: string | null): GetSubsidy =>
  (car) =>
    car.grade.price ? calculateSubsidy(car, city || DEFAULT_CITY, district ?? '') : 0;

/** The discounts for buying in cash and for financing by the maker, each in won and in percent of the price. */
function calculateDiscounts(car: Car, getSubsidy: GetSubsidy) {
  const cash = car.grade.discountCash + getSubsidy(car);
  const finance = car.brand.imported ? car.grade.discountFinance + getSubsidy(car) : 0;
  return {
    cash,
    cashRate: formatDiscountRate(car, cash),
    finance,
    financeRate: formatDiscountRate(car, finance),
  };
}

const getDistinctValues = (list: readonly Car[], valueOf: (car: Car) => string) => [
  ...new Set(list.map(valueOf)),
];
const getStateName = (car: Car) => getSaleState(car).label;
const toImportedFlag = (brand: Brand) => (brand.imported ? 'Y' : 'N');

const getEngineSize = ({ powertrain }: Car) => powertrain.engine?.size ?? 0;
const getBatteryCapacity = ({ powertrain }: Car) => powertrain.battery?.capacity ?? 0;
const getGroupType = (car: Car) =>
  `${car.powertrain.fuel} ${isElectric(car) ? getBatteryCapacity(car) : getEngineSize(car)}`;

const toModelYearFields = ({ model, modelYear }: Car) => ({
  id_carmodel: model.id,
  model: model.name,
  id_carmodel_year: modelYear.id,
  year: modelYear.year,
});

/**
 * A group of the price list: grades of one model year with the same fuel and the same engine or battery. `rankedCars`
 * are the most viewed cars, whose grades show their rank.
 */
function toGradeGroup(
  group: NonEmptyCars,
  rankedCars: readonly Car[],
  getSubsidy: GetSubsidy,
): GroupsInterface {
  const [first] = group;
  const shared = {
    ...toModelYearFields(first),
    fuel_type: first.powertrain.fuel,
    engine_size: getEngineSize(first),
  };
  return {
    ...shared,
    group_type: getGroupType(first),
    battery_amount: getBatteryCapacity(first),
    grades: group.map((car, index) => {
      const { cash, cashRate, finance, financeRate } = calculateDiscounts(car, getSubsidy);
      return {
        ...shared,
        id_cargrade: car.grade.id,
        name: car.grade.name,
        grade: car.grade.name,
        grade_priority: index + 1,
        state: car.grade.state,
        state_name: getStateName(car),
        body_style: car.design.bodyStyle,
        price: car.grade.price,
        discount: cash,
        discount_per: cashRate,
        discount_installment_jasa: finance,
        discount_installment_jasa_per: financeRate,
        rank: rankedCars.indexOf(car) + 1,
        imported: toImportedFlag(car.brand),
        wait_monthC: car.grade.waitMonthsBuy,
        wait_monthR: car.grade.waitMonthsRent,
      };
    }),
  };
}

/** The fields that the price list of a brand and the price list of all electric cars have in common. */
function toPriceFields(list: NonEmptyCars, rankedCars: readonly Car[], getSubsidy: GetSubsidy) {
  const [{ brand }] = list;
  const groups = groupBy(list, (car) => `${car.modelYear.id} ${getGroupType(car)}`);
  return {
    id_carbrand: brand.id,
    brand: brand.name,
    brand_imported: toImportedFlag(brand),
    ...getPriceRange(list),
    grade_count: list.length,
    groups: groups.map((group) => toGradeGroup(group, rankedCars, getSubsidy)),
  } as const;
}

/** The brand's cars that pass the filters of the query, with one entry for each model year. */
function getBrandPriceList(request: ServiceRequest, brand: Brand): VehicleItemInterface[] {
  const activeFilters = Object.entries(CAR_FILTERS).filter(([name]) => request.query.get(name) === '1');
  const listed = cars.filter(
    (car) => car.brand === brand && activeFilters.every(([, passes]) => passes(car)),
  );
  const rankedCars = getMostViewedCars((car) => car.brand === brand, RANKED_CARS);
  const models = [...new Set(listed.map(({ model }) => model))];
  return groupBy(listed, ({ modelYear }) => modelYear).map((list) => {
    const [{ model, design, modelYear }] = list;
    return {
      ...toModelYearFields(list[0]),
      ...toPriceFields(list, rankedCars, noSubsidy),
      model_priority: models.indexOf(model) + 1,
      age: design.generation,
      design_tag: Number(design.facelift),
      tag1: model.tags[0],
      tag2: model.tags.join().split(',').includes(design.bodyStyle) ? null : design.bodyStyle,
      tag3: model.tags[1],
      alarm: null,
      image_url: carPictureUrl(request, modelYear.id),
      fuel_list: getDistinctValues(list, ({ powertrain }) => powertrain.fuel),
      state_list: getDistinctValues(list, getStateName),
      body_style_list: [design.bodyStyle],
    };
  });
}

/** The electric cars of all brands, or of the one in the query, with one entry for each brand. */
function getElectricPriceList(request: ServiceRequest): ElectricVehicleItemInterface[] {
  const { query } = request;
  const getSubsidy = createSubsidyLookup(query.get('area1'), query.get('area2'));
  const rankedCars = getMostViewedCars(isElectric, RANKED_CARS);
  const wantedBrand = query.get('brand_name');
  const listedBrands = brands.filter(({ name }) => wantedBrand === null || name === wantedBrand);
  const listed = listedBrands.flatMap((brand) =>
    cars.filter((car) => car.brand === brand && isElectric(car)),
  );
  return groupBy(listed, ({ brand }) => brand).map((list) => ({
    ...toPriceFields(list, rankedCars, getSubsidy),
    logo_url: logoUrl(request, list[0].brand),
  }));
}

const toPopularCarItems = (request: ServiceRequest, list: readonly Car[], getSubsidy: GetSubsidy) =>
  list.map((car) => {
    const { cash, cashRate, finance, financeRate } = calculateDiscounts(car, getSubsidy);
    return {
      id_cargrade: car.grade.id,
      brand: car.brand.name,
      model: car.model.name,
      grade: car.grade.name,
      model_year: car.modelYear.year,
      state: car.grade.state,
      image_url: carPictureUrl(request, car.modelYear.id),
      price: car.grade.price,
      discount_cash: cash,
      discount_rate: cashRate,
      discount_installment_jasa: finance,
      discount_jasa_rate: financeRate,
    };
  });

/** Answers for the brand with this id, or refuses the request if there is no such brand. */
function answerForBrand(id: string | null | undefined, answer: (brand: Brand) => Answer): Answer {
  const brand = brands.find((one) => String(one.id) === id);
  return brand ? answer(brand) : refuse(404, '브랜드를 찾을 수 없습니다.');
}

/** The two price lists and the monthly notice are sent without the usual `data` around them. */
export const brandPrices: Feature = [
  createRoute('main', 'GET', 'v7/brand/:id/price-list', (request) =>
    answerForBrand(request.params.id, (brand) =>
      answerWithBody<typeof fetchBrandSearchData>(getBrandPriceList(request, brand)),
    ),
  ),
  createRoute('main', 'GET', 'v7/brand/electric/price-list', (request) =>
    request.query.has('area1')
      ? answerWithBody<typeof fetchBrandSearchEvData>(getElectricPriceList(request))
      : refuse(422, '등록 기준지를 알 수 없습니다.'),
  ),
  createRoute('main', 'GET', 'v7/brand/:id/monthly-notice', (request) =>
    answerForBrand(request.params.id, (brand) =>
      answerWithBody<typeof fetchBrandMonthlyNotice>({
        logo: logoUrl(request, brand),
        message: brand.notice,
        request_message: `이번 달 견적 요청 ${brand.monthlyRequests.toLocaleString('en')}건`,
      }),
    ),
  ),
  createRoute('main', 'GET', 'v7/car/popular-rank/brand', (request) =>
    answerForBrand(request.query.get('id_brand'), (brand) =>
      answerWithData<typeof fetchPopularBrandList>(
        toPopularCarItems(
          request,
          getMostViewedCars((car) => car.brand === brand, RANKED_CARS),
          noSubsidy,
        ),
      ),
    ),
  ),
  createRoute('main', 'GET', 'v7/car/popular-rank/electric', (request) => {
    const { query } = request;
    const top = getMostViewedCars(isElectric, Number(query.get('num_data')) || RANKED_CARS);
    return answerWithData<typeof fetchPopularEvBrandList>(
      toPopularCarItems(request, top, createSubsidyLookup(query.get('area_1'), query.get('area_2'))),
    );
  }),
];
