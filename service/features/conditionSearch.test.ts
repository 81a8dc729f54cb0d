/*
 * Tests the search by conditions against a running service, for the normal and the electric
 * search. The tests check that each condition narrows the results, that sorting holds across
 * pages, and that price limits apply to what the buyer pays.
 */
import '@/shell/store';

import { getData } from '@/core/api/requests';
import type { SearchResultGrade, SearchResultPage, SliderParams } from '@/search/conditions/types';
import { runService } from '@test/service';

import { findCar } from '../cars/catalogue';
import { calculateSubsidy } from '../cars/money';

runService();

/**
 * `encodeURI` converts the Korean words but leaves `?`, `&`, `=` and commas as they are, so whole
 * queries can be passed.
 */
const search = (query: string) => getData<SearchResultPage>(encodeURI(`v7/car/search/${query}`));
const gradesOf = ({ infos }: SearchResultPage) => infos.flatMap(({ grades }) => grades);
/**
 * The discounted price counts if there is one, otherwise the list price.
 */
const paidFor = ({ price, discounted }: SearchResultGrade) => discounted ?? price;

// Both lists become pairs of a search and a condition, and each pair runs as a test of its own.
test.each([
  ...[
    'price_max=30000000',
    'body_style=SUV,세단',
    'fuel_type=PHEV',
    'capacity=10',
    'id_carbrand_list=36',
    'fuel_eff_min=15',
    'driving_system=후륜구동',
    'engine_type=6기통',
    'air_intake=과급기',
    'cc_max=1500',
    'torque_min=60',
    'power_min=400',
    'mission=수동',
    'zero_to_hundred_max=5',
    'state=3,4,10',
    'options=18,12',
  ].map((condition) => ['normal', condition]),
  ...[
    'fuel_eff_min=5',
    'battery_amount_min=80',
    'driving_distance_min=450',
    'speed_min=200',
    'torque_min=60',
    'motor_min=400',
  ].map((condition) => ['electric', condition]),
])('the %s search with %s finds some models but not all', async (kind, condition) => {
  const { total_count } = await search(`${kind}?${condition}`);
  // The lower limit catches a condition that matches nothing, and the upper one a condition that
  // is ignored.
  expect(total_count).toBeGreaterThan(0);
  expect(total_count).toBeLessThan((await search(kind)).total_count);
});

test('the results are sorted by what the buyer pays, across all pages', async () => {
  const pages = await Promise.all([1, 2].map((page) => search(`normal?page=${page}&query_order=price`)));
  // Takes each model's cheapest grade. Grades without a price are left out, since a price of 0
  // would become the minimum.
  const lowest = pages.flatMap(({ infos }) =>
    infos.map(({ grades }) => Math.min(...grades.filter(({ price }) => price).map(paidFor))),
  );
  // Two full pages of 50 models.
  expect(lowest).toHaveLength(100);
  expect(lowest).toEqual([...lowest].sort((one, other) => one - other));
});

test("the price filter applies to an electric car's price after the subsidy of the region", async () => {
  const car = findCar(1223)!;
  // The subsidy takes the short name 경기, while the search sends 경기도, so the service has to match
  // the two.
  const paid = car.grade.price - car.grade.discountCash - calculateSubsidy(car, '경기', '수원시');
  // Using one amount as both limits finds the car only if the limits are inclusive and the subsidy
  // is deducted exactly.
  const found = await search(`electric?area_1=경기도&area_2=수원시&price_min=${paid}&price_max=${paid}`);
  expect(gradesOf(found)).toContainEqual(expect.objectContaining({ id_cargrade: 1223, discounted: paid }));
});

test.each(['normal', 'electric'])(
  'the price slider of the %s search covers every grade that has a price',
  async (mode) => {
    const { min_price, max_price } = await getData<SliderParams>(`v7/car/search/params?mode=${mode}`);
    // The large page size is meant to bring all results in one reply, as the grades of a single
    // page are counted.
    const all = `${mode}?page_per_count=500&area_1=전라남도`;
    const within = await search(`${all}&price_min=${min_price}&price_max=${max_price}`);
    expect(gradesOf(within)).toHaveLength(gradesOf(await search(all)).filter(({ price }) => price).length);
  },
);
