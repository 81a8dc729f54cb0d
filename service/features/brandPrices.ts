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

import { brands, cars, discountRateOf, isElectric, type Brand, type Car } from '../cars/catalogue';
import { DEFAULT_CITY, priceSpanOf, subsidyOf } from '../cars/money';
import { mostViewed } from '../cars/rankings';
import { groupBy } from '../groupBy';
import { bare, ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { saleStateOf } from '../pages/car/words';
import { carPictureUrl, logoUrl } from '../pictures/urls';

const TOP_LENGTH = 3;

type Cars = [Car, ...Car[]];
/** What the place of registration adds to a car's discounts. */
type Subsidy = (car: Car) => number;
const noSubsidy: Subsidy = () => 0;

const FLAGS: Record<string, (car: Car) => boolean> = {
  is_buy: (car) => saleStateOf(car).tone === 'selling',
  is_sedan: ({ design }) => design.bodyStyle === '세단',
  is_suv: ({ design }) => design.bodyStyle === 'SUV',
  is_coupe: ({ design }) => design.bodyStyle === '쿠페',
  is_gasoline: ({ powertrain }) => powertrain.fuel === '휘발유',
  is_diesel: ({ powertrain }) => powertrain.fuel === '경유',
};

const subsidyIn =
  (city: string | null, district: string | null): Subsidy =>
  (car) =>
    car.grade.price ? subsidyOf(car, city || DEFAULT_CITY, district ?? '') : 0;

function discountsOf(car: Car, subsidy: Subsidy) {
  const cash = car.grade.discountCash + subsidy(car);
  const finance = car.brand.imported ? car.grade.discountFinance + subsidy(car) : 0;
  return { cash, cashRate: discountRateOf(car, cash), finance, financeRate: discountRateOf(car, finance) };
}

const distinct = (list: readonly Car[], valueOf: (car: Car) => string) => [...new Set(list.map(valueOf))];
const stateNameOf = (car: Car) => saleStateOf(car).label;
const importedFlagOf = (brand: Brand) => (brand.imported ? 'Y' : 'N');

const engineSizeOf = ({ powertrain }: Car) => powertrain.engine?.size ?? 0;
const batteryOf = ({ powertrain }: Car) => powertrain.battery?.capacity ?? 0;
const groupTypeOf = (car: Car) =>
  `${car.powertrain.fuel} ${isElectric(car) ? batteryOf(car) : engineSizeOf(car)}`;

const modelYearFieldsOf = ({ model, modelYear }: Car) => ({
  id_carmodel: model.id,
  model: model.name,
  id_carmodel_year: modelYear.id,
  year: modelYear.year,
});

function groupOf(group: Cars, top: readonly Car[], subsidy: Subsidy): GroupsInterface {
  const [first] = group;
  const shared = {
    ...modelYearFieldsOf(first),
    fuel_type: first.powertrain.fuel,
    engine_size: engineSizeOf(first),
  };
  return {
    ...shared,
    group_type: groupTypeOf(first),
    battery_amount: batteryOf(first),
    grades: group.map((car, index) => {
      const { cash, cashRate, finance, financeRate } = discountsOf(car, subsidy);
      return {
        ...shared,
        id_cargrade: car.grade.id,
        name: car.grade.name,
        grade: car.grade.name,
        grade_priority: index + 1,
        state: car.grade.state,
        state_name: stateNameOf(car),
        body_style: car.design.bodyStyle,
        price: car.grade.price,
        discount: cash,
        discount_per: cashRate,
        discount_installment_jasa: finance,
        discount_installment_jasa_per: financeRate,
        rank: top.indexOf(car) + 1,
        imported: importedFlagOf(car.brand),
        wait_monthC: car.grade.waitMonthsBuy,
        wait_monthR: car.grade.waitMonthsRent,
      };
    }),
  };
}

/** What a model year and a brand's electric cars both tell of their grades. */
function pricesOf(list: Cars, top: readonly Car[], subsidy: Subsidy) {
  const [{ brand }] = list;
  return {
    id_carbrand: brand.id,
    brand: brand.name,
    brand_imported: importedFlagOf(brand),
    ...priceSpanOf(list),
    grade_count: list.length,
    groups: groupBy(list, (car) => `${car.modelYear.id} ${groupTypeOf(car)}`).map((group) =>
      groupOf(group, top, subsidy),
    ),
  } as const;
}

function priceListOf(request: ServiceRequest, brand: Brand): VehicleItemInterface[] {
  const flags = Object.entries(FLAGS).filter(([name]) => request.query.get(name) === '1');
  const listed = cars.filter((car) => car.brand === brand && flags.every(([, fits]) => fits(car)));
  const top = mostViewed((car) => car.brand === brand, TOP_LENGTH);
  const lineUp = [...new Set(listed.map(({ model }) => model))];
  return groupBy(listed, ({ modelYear }) => modelYear).map((list) => {
    const [{ model, design, modelYear }] = list;
    return {
      ...modelYearFieldsOf(list[0]),
      ...pricesOf(list, top, noSubsidy),
      model_priority: lineUp.indexOf(model) + 1,
      age: design.generation,
      design_tag: Number(design.facelift),
      tag1: model.tags[0],
      tag2: model.tags.join().split(',').includes(design.bodyStyle) ? null : design.bodyStyle,
      tag3: model.tags[1],
      alarm: null,
      image_url: carPictureUrl(request, modelYear.id),
      fuel_list: distinct(list, ({ powertrain }) => powertrain.fuel),
      state_list: distinct(list, stateNameOf),
      body_style_list: [design.bodyStyle],
    };
  });
}

function electricPriceListOf(request: ServiceRequest): ElectricVehicleItemInterface[] {
  const { query } = request;
  const subsidy = subsidyIn(query.get('area1'), query.get('area2'));
  const top = mostViewed(isElectric, TOP_LENGTH);
  const asked = brands.filter(({ name }) => name === (query.get('brand_name') ?? name));
  const listed = asked.flatMap((brand) => cars.filter((car) => car.brand === brand && isElectric(car)));
  return groupBy(listed, ({ brand }) => brand).map((list) => ({
    ...pricesOf(list, top, subsidy),
    logo_url: logoUrl(request, list[0].brand),
  }));
}

const popularListOf = (request: ServiceRequest, list: readonly Car[], subsidy: Subsidy) =>
  list.map((car) => {
    const { cash, cashRate, finance, financeRate } = discountsOf(car, subsidy);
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

function withBrand(id: string | null | undefined, answer: (brand: Brand) => Answer): Answer {
  const brand = brands.find((one) => String(one.id) === id);
  return brand ? answer(brand) : refuse(404, '브랜드를 찾을 수 없습니다.');
}

/** The price lists and the notice come without an envelope. */
export const brandPrices: Feature = [
  on('main', 'GET', 'v7/brand/:id/price-list', (request) =>
    withBrand(request.params.id, (brand) => bare<typeof fetchBrandSearchData>(priceListOf(request, brand))),
  ),
  on('main', 'GET', 'v7/brand/electric/price-list', (request) =>
    request.query.has('area1')
      ? bare<typeof fetchBrandSearchEvData>(electricPriceListOf(request))
      : refuse(422, '등록 기준지를 알 수 없습니다.'),
  ),
  on('main', 'GET', 'v7/brand/:id/monthly-notice', (request) =>
    withBrand(request.params.id, (brand) =>
      bare<typeof fetchBrandMonthlyNotice>({
        logo: logoUrl(request, brand),
        message: brand.notice,
        request_message: `이번 달 견적 요청 ${brand.monthlyRequests.toLocaleString('en')}건`,
      }),
    ),
  ),
  on('main', 'GET', 'v7/car/popular-rank/brand', (request) =>
    withBrand(request.query.get('id_brand'), (brand) =>
      ok<typeof fetchPopularBrandList>(
        popularListOf(
          request,
          mostViewed((car) => car.brand === brand, TOP_LENGTH),
          noSubsidy,
        ),
      ),
    ),
  ),
  on('main', 'GET', 'v7/car/popular-rank/electric', (request) => {
    const { query } = request;
    const top = mostViewed(isElectric, Number(query.get('num_data')) || TOP_LENGTH);
    return ok<typeof fetchPopularEvBrandList>(
      popularListOf(request, top, subsidyIn(query.get('area_1'), query.get('area_2'))),
    );
  }),
];
