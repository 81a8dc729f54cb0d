import type {
  fetchNonElectricSearchResultData,
  fetchSliderData,
} from '@/search/conditions/conditionSearchApi';
import type {
  ChoiceRowOf,
  FilterKey,
  SliderBoundName,
  SliderRowOf,
  SliderParams,
} from '@/search/conditions/types';

import { cars, formatDiscountRate, isElectric, type Car } from '../cars/catalogue';
import { DEFAULT_CITY, calculateSubsidy } from '../cars/money';
import regions from '../data/regions.json';
import { groupBy } from '../groupBy';
import { ok, on, type Feature, type ServiceRequest } from '../http';
import { selectPage } from '../paging';
import { carPictureUrl } from '../pictures/urls';

const MODELS_PER_PAGE = 50;

/** A grade with what its place of registration pays towards it. */
type SubsidizedCar = Car & { subsidy: number };

/** A figure that a slider limits. A car that lacks it fits no range. */
type SliderFigure = {
  bounds: SliderBoundName;
  step: number;
  of: (offer: SubsidizedCar) => number | null | undefined;
};

/** One for each slider of the client, by its parameter, with its bounds and its step. */
type FiguresOf<Key extends FilterKey> = {
  [Slider in SliderRowOf<Key> as Slider['parameter']]: SliderFigure & {
    bounds: Slider['boundName'];
    step: Slider['step'];
  };
};
type Figures = Record<string, SliderFigure>;

const getCashDiscount = ({ grade, subsidy }: SubsidizedCar) => grade.discountCash + subsidy;
/** What the buyer pays; nothing while the price is not fixed. */
const getPaidPrice = (offer: SubsidizedCar) =>
  offer.grade.price ? offer.grade.price - getCashDiscount(offer) : null;

const PRICE = { bounds: 'price', step: 5_000_000, of: getPaidPrice } as const;
/** The price slider's stops stand this far apart at its upper end. */
const HIGH_PRICE_STEP = 100_000_000;

const NORMAL_FIGURES: FiguresOf<'nonElectricSearchData'> = {
  price: PRICE,
  // Hydrogen is measured by the kilogram.
  fuel_eff: {
    bounds: 'fuel_efficiency',
    step: 1,
    of: ({ powertrain }) => powertrain.engine && powertrain.economy,
  },
  cc: { bounds: 'engine_size', step: 500, of: ({ powertrain }) => powertrain.engine?.size },
  torque: { bounds: 'max_torque', step: 10, of: ({ powertrain }) => powertrain.engine?.torque },
  power: { bounds: 'max_power', step: 100, of: ({ powertrain }) => powertrain.engine?.power },
  zero_to_hundred: { bounds: 'zeroback', step: 1, of: ({ powertrain }) => powertrain.zeroToHundred },
};

const ELECTRIC_FIGURES: FiguresOf<'electricSearchData'> = {
  price: PRICE,
  fuel_eff: { bounds: 'fuel_efficiency', step: 1, of: ({ powertrain }) => powertrain.electricEconomy },
  battery_amount: {
    bounds: 'battery_amount',
    step: 20,
    of: ({ powertrain }) => powertrain.battery?.capacity,
  },
  driving_distance: {
    bounds: 'compound_distance',
    step: 50,
    of: ({ powertrain }) => powertrain.range?.combined,
  },
  speed: { bounds: 'maximum_speed', step: 50, of: ({ powertrain }) => powertrain.topSpeed },
  torque: { bounds: 'max_torque', step: 10, of: ({ powertrain }) => powertrain.motor?.torque },
  motor: { bounds: 'max_power', step: 100, of: ({ powertrain }) => powertrain.motor?.power },
};

type ChoiceParameter = Exclude<ChoiceRowOf<FilterKey>['parameter'], 'options'>;

/** A car's own word for each list of the query, which has to be among the chosen ones. */
const CHOICES: Record<ChoiceParameter | 'state', (car: Car) => unknown> = {
  body_style: ({ design }) => design.bodyStyle,
  fuel_type: ({ powertrain: { fuel } }) => (fuel === '플러그인 하이브리드' ? 'PHEV' : fuel),
  capacity: ({ grade }) => Math.min(grade.seats, 10),
  id_carbrand_list: ({ brand }) => brand.id,
  driving_system: ({ powertrain }) => powertrain.drive,
  engine_type: ({ powertrain: { engine } }) => engine && `${engine.cylinders}기통`,
  air_intake: ({ powertrain }) => powertrain.engine?.intake,
  mission: ({ powertrain }) => powertrain.transmission.split(' ')[0],
  state: ({ grade }) => grade.state,
};

/** By what a grade ranks, the highest first. A model ranks as its best grade. */
const ORDERS: Record<string, (offer: SubsidizedCar) => number> = {
  discount: (offer) => (offer.grade.price ? getCashDiscount(offer) / offer.grade.price : 0),
  release_date: ({ modelYear }) => Date.parse(modelYear.releasedOn),
  price: (offer) => -(getPaidPrice(offer) ?? Number.MAX_SAFE_INTEGER),
  views: ({ grade }) => grade.views,
};

function getSubsidizedCars(isElectricSearch: boolean, city = '', district = ''): SubsidizedCar[] {
  return cars
    .filter((car) => isElectric(car) === isElectricSearch)
    .map((car) => ({ ...car, subsidy: city && car.grade.price ? calculateSubsidy(car, city, district) : 0 }));
}

function matchesQuery(offer: SubsidizedCar, figures: Figures, query: URLSearchParams): boolean {
  const listOf = (key: string) => query.get(key)?.split(',');
  const isWithin = ([key, { of }]: [string, SliderFigure]) => {
    const [min, max] = [query.get(`${key}_min`), query.get(`${key}_max`)];
    const value = of(offer) ?? NaN;
    return (!min || value >= Number(min)) && (!max || value <= Number(max));
  };
  return (
    Object.entries(figures).every(isWithin) &&
    Object.entries(CHOICES).every(([key, of]) => listOf(key)?.includes(String(of(offer))) ?? true) &&
    (listOf('options') ?? []).every((id) => offer.grade.features?.includes(Number(id)))
  );
}

function toGradeItem(offer: SubsidizedCar) {
  const { id, name, price, state, discountFinance } = offer.grade;
  const cash = getCashDiscount(offer);
  const finance = discountFinance && discountFinance + offer.subsidy;
  return {
    id_cargrade: id,
    grade: name,
    price,
    state,
    discount_rate: cash ? formatDiscountRate(offer, cash) : '0',
    discounted: cash ? price - cash : null,
    discount_jasa_rate: finance ? formatDiscountRate(offer, finance) : '0',
    discounted_jasa: finance ? price - finance : null,
  };
}

function searchCars(request: ServiceRequest, offers: SubsidizedCar[], figures: Figures) {
  const { query } = request;
  const order = query.get('query_order') ?? '';
  const rankOf = ORDERS[Object.hasOwn(ORDERS, order) ? order : 'discount']!;
  const best = (grades: SubsidizedCar[]) => Math.max(...grades.map(rankOf));
  const found = offers.filter((offer) => matchesQuery(offer, figures, query));
  const models = groupBy(found, ({ modelYear }) => modelYear).sort((one, other) => best(other) - best(one));

  const { rows, page } = selectPage(request, models, MODELS_PER_PAGE);
  return ok<typeof fetchNonElectricSearchResultData>({
    current_page: page.current,
    total_count: page.contents_total,
    infos: rows.map((grades) => ({
      brand: grades[0].brand.name,
      model: grades[0].model.name,
      year: grades[0].modelYear.year,
      image_url: carPictureUrl(request, grades[0].modelYear.id),
      grades: grades.map(toGradeItem),
    })),
  });
}

/** Bounds that take every offer in and lie on the sliders' stops. */
function calculateSliderBounds(offers: SubsidizedCar[], figures: Figures): SliderParams {
  const bounds: SliderParams = {};
  for (const figure of Object.values(figures)) {
    const values = offers.flatMap((offer) => figure.of(offer) ?? []);
    const topStep = figure === PRICE ? HIGH_PRICE_STEP : figure.step;
    bounds[`min_${figure.bounds}`] = Math.floor(Math.min(...values) / figure.step) * figure.step;
    bounds[`max_${figure.bounds}`] = Math.ceil(Math.max(...values) / topStep) * topStep;
  }
  return bounds;
}

/** The electric cars without a subsidy, and with that of the place which pays most. */
function getElectricPriceExtremes(): SubsidizedCar[] {
  const places = [
    ...regions.cities.map(({ name, evSubsidy }) => ({ city: name, district: '', evSubsidy })),
    ...regions.districts.map(({ cityId, name, evSubsidy }) => ({
      city: regions.cities.find(({ id }) => id === cityId)!.name,
      district: name,
      evSubsidy: evSubsidy ?? 0,
    })),
  ];
  const { city, district } = places.sort((one, other) => other.evSubsidy - one.evSubsidy)[0]!;
  return [...getSubsidizedCars(true), ...getSubsidizedCars(true, city, district)];
}

export const conditionSearch: Feature = [
  on('main', 'GET', 'v7/car/search/normal', (request) =>
    searchCars(request, getSubsidizedCars(false), NORMAL_FIGURES),
  ),

  on('main', 'GET', 'v7/car/search/electric', (request) => {
    const offers = getSubsidizedCars(
      true,
      request.query.get('area_1') ?? DEFAULT_CITY,
      request.query.get('area_2') ?? '',
    );
    return searchCars(request, offers, ELECTRIC_FIGURES);
  }),

  on('main', 'GET', 'v7/car/search/params', ({ query }) =>
    ok<typeof fetchSliderData>(
      query.get('mode') === 'electric'
        ? calculateSliderBounds(getElectricPriceExtremes(), ELECTRIC_FIGURES)
        : calculateSliderBounds(getSubsidizedCars(false), NORMAL_FIGURES),
    ),
  ),
];
