/*
 * Sends searches through the app's real store and replaces only the HTTP call, so a test can cover
 * the way from an action through the saga and the request to the stored result. The first tests
 * read the requested address, and the later ones read the state after the reply. The mock is reset
 * before each test, but the store keeps its state from one test to the next.
 */
import { waitFor } from '@testing-library/react-native';

import { apiClient } from '@/core/api/http';
import { store } from '@/shell/store';

import { toElectricQuery, toNonElectricQuery } from './queries';
import { searchNonElectricAction as search, searchElectricAction as searchElectric } from './searchWorkers';

const get = jest.spyOn(apiClient, 'get');
const pageOf = (total_count: number) => ({ data: { data: { current_page: 1, total_count, infos: [] } } });
const getState = () => store.getState().conditionSearch;
/**
 * `waitFor` returns at the first check that passes, so the search must already have set the flag
 * when this is called.
 */
const settle = () => waitFor(() => expect(getState().isNonElectricSearchResultDataFetching).toBe(false));
/**
 * The address is decoded so that the tests can spell out Korean names and commas. They read it
 * straight after `dispatch`, so the request has to go out synchronously.
 */
const lastPath = () => decodeURIComponent(get.mock.lastCall![0]);

const common = {
  priceValueList: [0, 30_000_000],
  carTypeList: ['SUV', '세단'],
  capacityList: [10],
  brandIdList: [3, 1],
  optionList: ['무선충전', 'LED 헤드램프'],
};

beforeEach(() => get.mockReset().mockResolvedValue(pageOf(1)));

test("a search by all conditions sends the server's names for them, in a fixed order", () => {
  // Power comes before torque here but after it in the address, because the request follows the
  // rows of `CONDITION_TABLES`.
  const query = toNonElectricQuery({
    ...common,
    fuelValueList: [5, 6],
    ccValueList: [1000, 2000],
    powerValueList: [100, 200],
    torqueValueList: [10, 20],
    zeroToHundredValueList: [3, 4],
    fuelTypeList: ['디젤', 'LPG', '가솔린'],
    drivingSystemList: ['4륜구동'],
    engineTypeList: ['6기통'],
    intakeSystemList: ['자연흡기', '과급기 터보차저/슈퍼차저'],
    transmissionTypeList: ['자동'],
  });
  store.dispatch(search({ ...query, pageNum: 2, status: '3,4,10', order: 'views' }));
  expect(lastPath()).toBe(
    'v7/car/search/normal?page=2&page_per_count=50&query_mode=all&price_min=0&price_max=30000000' +
      '&body_style=SUV,세단&fuel_type=경유,LPG,휘발유&capacity=10&id_carbrand_list=3,1&fuel_eff_min=5&fuel_eff_max=6' +
      '&driving_system=4륜구동&engine_type=6기통&air_intake=자연흡기,과급기&cc_min=1000&cc_max=2000' +
      '&torque_min=10&torque_max=20&power_min=100&power_max=200&mission=자동' +
      '&zero_to_hundred_min=3&zero_to_hundred_max=4&state=3,4,10&options=8,1&query_order=views',
  );
});

test('a search for electric cars sends all conditions, and the division even without a city', () => {
  // Each slider has its own pair of numbers, so a mix-up would show. For example, 9 and 10 must
  // arrive as `torque`, and 11 and 12 as `motor`.
  const conditions = {
    ...common,
    electricPowerValueList: [1, 2],
    batteryCapacityValueList: [3, 4],
    distanceToEmptyValueList: [5, 6],
    maximumSpeedValueList: [7, 8],
    motorTorqueValueList: [9, 10],
    motorPowerValueList: [11, 12],
  };
  store.dispatch(searchElectric(toElectricQuery(conditions, '', { division: '수원시' })));
  expect(lastPath()).toBe(
    'v7/car/search/electric?page=1&page_per_count=50&query_mode=all&area_2=수원시&price_min=0&price_max=30000000' +
      '&body_style=SUV,세단&capacity=10&id_carbrand_list=3,1&fuel_eff_min=1&fuel_eff_max=2' +
      '&battery_amount_min=3&battery_amount_max=4&driving_distance_min=5&driving_distance_max=6' +
      '&speed_min=7&speed_max=8&torque_min=9&torque_max=10&motor_min=11&motor_max=12&options=8,1',
  );
});

test('a search for electric cars can contain a fuel, which is sent between the body style and the seats', () => {
  store.dispatch(searchElectric({ carType: 'SUV', fuelType: '전기', capacity: '5' }));
  expect(lastPath()).toMatch(/&body_style=SUV&fuel_type=전기&capacity=5$/);
});

test('a reply is ignored if a newer search has been sent meanwhile', async () => {
  let answerFirst!: (reply: unknown) => void;
  get.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  store.dispatch(search({ carType: 'SUV' }));
  store.dispatch(search({}));
  await settle();
  answerFirst(pageOf(99));
  // Without this pause, the check would run before the promise callbacks of the late reply, and
  // would pass even if that reply replaced the result.
  await new Promise((done) => setImmediate(done));
  expect(getState().nonElectricSearchResultData.total_count).toBe(1);
});

// Each reply is a function, so the rejected promise is created only when the request is made.
test.each([
  ['no connection', () => Promise.reject(new Error('Network Error'))],
  ['null data', async () => ({ data: { data: null } })],
  ['a web page', async () => ({ data: '<html>' })],
])('after a failure (%s) there are no results, and the next search works', async (_, reply) => {
  get.mockImplementationOnce(reply);
  store.dispatch(search({}));
  await settle();
  expect(getState().nonElectricSearchResultData).toEqual({});
  expect(getState().nonElectricSearchResultErrorData).toEqual({ message: expect.any(String) });

  // An error that escapes a forked saga also ends its watcher, so a second search shows that
  // `takeLatest` still listens.
  store.dispatch(search({}));
  await settle();
  expect(getState().nonElectricSearchResultData.total_count).toBe(1);
});
