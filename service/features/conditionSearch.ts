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
import { answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { selectPage } from '../paging';
import { carPictureUrl } from '../pictures/urls';

const MODELS_PER_PAGE = 50;

/** A car with its subsidy in won, which depends on the place of registration. */
type SubsidizedCar = Car & { subsidy: number };

/** A figure of a car, such as its price, that users can limit with a slider. A limit excludes cars without the figure. */
type SliderFigure = {
  bounds: SliderBoundName;
  step: number;
  getValue: (car: SubsidizedCar) => number | null | undefined;
};

/**
 * A figure for each slider of the app, by the slider's parameter. The compiler checks that `bounds` and `step` are those of
 * the slider.
 */
type FiguresOf<Key extends FilterKey> = {
  [Slider in SliderRowOf<Key> as Slider['parameter']]: SliderFigure & {
    bounds: Slider['boundName'];
    step: Slider['step'];
  };
};
type Figures = Record<string, SliderFigure>;

const getCashDiscount = ({ grade, subsidy }: SubsidizedCar) => grade.discountCash + subsidy;
/** What the buyer pays, after the discount and the subsidy; null while the car has no price. */
const getPaidPrice = (car: SubsidizedCar) =>
  car.grade.price ? car.grade.price - getCashDiscount(car) : null;

const PRICE = { bounds: 'price', step: 5_000_000, getValue: getPaidPrice } as const;
/** The price slider has larger steps at its upper end. */
const HIGH_PRICE_STEP = 100_000_000;

const NORMAL_FIGURES: FiguresOf<'nonElectricSearchData'> = {
  price: PRICE,
  // Fuel-cell cars, which have no engine, are left out: their figure is the distance per kilogram of hydrogen.
  fuel_eff: {
    bounds: 'fuel_efficiency',
    step: 1,
    getValue: ({ powertrain }) => powertrain.engine && powertrain.economy,
  },
  cc: { bounds: 'engine_size', step: 500, getValue: ({ powertrain }) => powertrain.engine?.size },
  torque: { bounds: 'max_torque', step: 10, getValue: ({ powertrain }) => powertrain.engine?.torque },
  power: { bounds: 'max_power', step: 100, getValue: ({ powertrain }) => powertrain.engine?.power },
  zero_to_hundred: { bounds: 'zeroback', step: 1, getValue: ({ powertrain }) => powertrain.zeroToHundred },
};

const ELECTRIC_FIGURES: FiguresOf<'electricSearchData'> = {
  price: PRICE,
  fuel_eff: { bounds: 'fuel_efficiency', step: 1, getValue: ({ powertrain }) => powertrain.electricEconomy },
  battery_amount: {
    bounds: 'battery_amount',
    step: 20,
    getValue: ({ powertrain }) => powertrain.battery?.capacity,
  },
  driving_distance: {
    bounds: 'compound_distance',
    step: 50,
    getValue: ({ powertrain }) => powertrain.range?.combined,
  },
  speed: { bounds: 'maximum_speed', step: 50, getValue: ({ powertrain }) => powertrain.topSpeed },
  torque: { bounds: 'max_torque', step: 10, getValue: ({ powertrain }) => powertrain.motor?.torque },
  motor: { bounds: 'max_power', step: 100, getValue: ({ powertrain }) => powertrain.motor?.power },
};

type ChoiceParameter = Exclude<ChoiceRowOf<FilterKey>['parameter'], 'options'>;

/** The query can have a list of allowed values for each of these properties of a car. */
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

/**
 * The orders of the results, by their name in the query. Each function gives a grade a number, and the model year that
 * has the grade with the highest number comes first.
 */
const ORDERS: Record<string, (car: SubsidizedCar) => number> = {
  discount: (car) => (car.grade.price ? getCashDiscount(car) / car.grade.price : 0),
  release_date: ({ modelYear }) => Date.parse(modelYear.releasedOn),
  price: (car) => -(getPaidPrice(car) ?? Number.MAX_SAFE_INTEGER),
  views: ({ grade }) => grade.views,
};

const getNormalCars = (): SubsidizedCar[] =>
  cars.filter((car) => !isElectric(car)).map((car) => ({ ...car, subsidy: 0 }));

/** The electric cars with the subsidy of this place; without a city they have no subsidy. */
const getElectricCarsWithSubsidy = (city = '', district = ''): SubsidizedCar[] =>
  cars.filter(isElectric).map((car) => {
    const hasSubsidy = city !== '' && car.grade.price > 0;
    return { ...car, subsidy: hasSubsidy ? calculateSubsidy(car, city, district) : 0 };
  });

/** True if the car is within all ranges of the query, has one of the values of each list, and has all wanted options. */
function matchesQuery(car: SubsidizedCar, figures: Figures, query: URLSearchParams): boolean {
  const getList = (parameter: string) => query.get(parameter)?.split(',');

  const isWithinRanges = Object.entries(figures).every(([parameter, { getValue }]) => {
    const min = query.get(`${parameter}_min`);
    const max = query.get(`${parameter}_max`);
    // Comparisons with NaN are false, so a car without the figure is outside every range.
    const value = getValue(car) ?? NaN;
    return (!min || value >= Number(min)) && (!max || value <= Number(max));
  });
  const hasAllowedValues = Object.entries(CHOICES).every(([parameter, getValue]) => {
    const allowedValues = getList(parameter);
    return !allowedValues || allowedValues.includes(String(getValue(car)));
  });
  const wantedOptions = getList('options') ?? [];
  const hasWantedOptions = wantedOptions.every((id) => car.grade.features?.includes(Number(id)));
  return isWithinRanges && hasAllowedValues && hasWantedOptions;
}

function toGradeItem(car: SubsidizedCar) {
  const { id, name, price, state, discountFinance } = car.grade;
  const cash = getCashDiscount(car);
  const finance = discountFinance && discountFinance + car.subsidy;
  return {
    id_cargrade: id,
    grade: name,
    price,
    state,
    discount_rate: cash ? formatDiscountRate(car, cash) : '0',
    discounted: cash ? price - cash : null,
    discount_jasa_rate: finance ? formatDiscountRate(car, finance) : '0',
    discounted_jasa: finance ? price - finance : null,
  };
}

/** Answers with the cars that match the query, grouped by model year and in the order that the query asks for. */
function searchCars(request: ServiceRequest, searchedCars: SubsidizedCar[], figures: Figures) {
  const { query } = request;
  const order = query.get('query_order') ?? '';
  const getRank = ORDERS[Object.hasOwn(ORDERS, order) ? order : 'discount']!;
  const getBestRank = (grades: SubsidizedCar[]) => Math.max(...grades.map(getRank));
  const found = searchedCars.filter((car) => matchesQuery(car, figures, query));
  const models = groupBy(found, ({ modelYear }) => modelYear).sort(
    (one, other) => getBestRank(other) - getBestRank(one),
  );

  const { rows, page } = selectPage(request, models, MODELS_PER_PAGE);
  return answerWithData<typeof fetchNonElectricSearchResultData>({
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

/** The lower and upper ends of the sliders: wide enough for all of these cars, and a multiple of the slider's step. */
function calculateSliderBounds(allCars: SubsidizedCar[], figures: Figures): SliderParams {
  const bounds: SliderParams = {};
  for (const figure of Object.values(figures)) {
    const values = allCars.flatMap((car) => figure.getValue(car) ?? []);
    const topStep = figure === PRICE ? HIGH_PRICE_STEP : figure.step;
    bounds[`min_${figure.bounds}`] = Math.floor(Math.min(...values) / figure.step) * figure.step;
    bounds[`max_${figure.bounds}`] = Math.ceil(Math.max(...values) / topStep) * topStep;
  }
  return bounds;
}

/**
 * Every electric car twice: without a subsidy, and with that of the place that pays the highest subsidy. The price slider
 * has to cover both prices.
 */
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
  return [...getElectricCarsWithSubsidy(), ...getElectricCarsWithSubsidy(city, district)];
}

export const conditionSearch: Feature = [
  createRoute('main', 'GET', 'v7/car/search/normal', (request) =>
    searchCars(request, getNormalCars(), NORMAL_FIGURES),
  ),

  createRoute('main', 'GET', 'v7/car/search/electric', (request) => {
    const city = request.query.get('area_1') ?? DEFAULT_CITY;
    const district = request.query.get('area_2') ?? '';
    return searchCars(request, getElectricCarsWithSubsidy(city, district), ELECTRIC_FIGURES);
  }),

  createRoute('main', 'GET', 'v7/car/search/params', ({ query }) =>
    answerWithData<typeof fetchSliderData>(
      query.get('mode') === 'electric'
        ? calculateSliderBounds(getElectricPriceExtremes(), ELECTRIC_FIGURES)
        : calculateSliderBounds(getNormalCars(), NORMAL_FIGURES),
    ),
  ),
];
