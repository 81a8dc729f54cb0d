/*
 * Checks what the calculator sends, stores and reports, using the app's real store and a test
 * service that answers the requests. A typical test records a car and its conditions in the store,
 * calls `fetchEstimate`, and then compares the request bodies and the analytics events. The tests
 * share the store and the list of overriding routes. The cleanup here only resets the selected
 * options and the routes, so a test that depends on the car or the conditions sets them itself.
 */
import { waitFor } from '@testing-library/react-native';

import { toggleEnv } from '@/core/config/environment';
import { firebase } from '@/platform/firebase';
import { store } from '@/shell/store';
import { findCar } from '@service/cars/catalogue';
import { monthlyPriceOf } from '@service/cars/money';
import { createRoute, refuse, type Route } from '@service/http';
import { watchEvents } from '@test/renderStack';
import { runService } from '@test/service';

import type { FinancedBuyType } from './buyTypeTables';
import { requestCalculator, requestCalculatorCarInfo } from './calculatorApi';
import * as slice from './estimateCalculatorSlice';
import { fetchEstimate } from './tabs/fetchEstimate';
import type { CalculatorCarOption } from './types';

/**
 * The service holds this same array, so a test adds a route with `push`, and the cleanup empties
 * the array in place.
 */
const overrides: Route[] = [];
const service = runService({ overrides });
const events = watchEvents();
const state = () => store.getState().estimateCalculator;
/**
 * Takes the latest matching request, because a test can send several to the same path. The result
 * is undefined if there was none.
 */
const lastBody = (path: string) =>
  service.current.requests.findLast(({ url }) => url.pathname.endsWith(path))?.body;
const PREPARE = 'V7/compatible-multiple-buy-request-prepare';

afterEach(() => {
  overrides.length = 0;
  store.dispatch(slice.initiateSelectedOptionsAction());
});

/**
 * The cast allows an option with only an ID and a price, which is enough for the sum and for the
 * list of IDs.
 */
function chooseOption(id: number, price: number, isSelect = true): void {
  const carGradeOption = { id_cargrade_option: id, price } as CalculatorCarOption;
  store.dispatch(slice.handleSelectOptionAction({ idCarGradeOption: id, isSelect, price, carGradeOption }));
}

/**
 * Loads the car from the service, applies `changes`, and records it in the store. An imported car
 * gets `discount_jasa` as its discount. Pass the returned car on as `carData`, because it contains
 * the changes too.
 */
async function recordCar(idCarGrade: number, changes = {}) {
  const { data } = await requestCalculatorCarInfo({ id_cargrade: idCarGrade });
  const car = { ...data!.car_basic_info!, ...changes };
  const isImported = car.is_imported === 'Y';
  const discount = isImported ? car.discount_jasa : car.discount;
  store.dispatch(
    slice.handleSetCarInfoAction({ carBrand: car.brand, idCarGrade, price: car.price, discount, isImported }),
  );
  return car;
}

// Selecting option 1 twice adds 100 once, and deselecting option 2, which was never selected,
// subtracts nothing, so the sum stays 100.
test('an option is added only once, and 0 is a valid advance but not a valid term', () => {
  chooseOption(1, 100);
  chooseOption(1, 100);
  chooseOption(2, 30, false);
  expect(state().totalOptionPrice).toBe(100);

  // The lease keeps its term of 48 because 0 is ignored, but takes over the advance of 0. The
  // instalment must stay untouched.
  store.dispatch(slice.handleBuyConditionAction({ buyType: 3, duration: 0, prepaid: 0 }));
  expect([state().lease, state().installment]).toEqual([
    { duration: 48, prepaid: 0 },
    { duration: 48, prepaid: 30 },
  ]);
});

/**
 * `pay_type` uses the server's numbers: 3 fills the terms of the lease and 4 those of the rent,
 * the reverse of their order in `selectedCarDuration`.
 */
const info = (pay_type: number, monthly_pay: number, ...available_duration: number[]) => ({
  pay_type,
  monthly_pay,
  available_duration,
});

// The columns after the reply are the terms of rent, the terms of lease, and whether loading
// failed. A payment of 0 or a missing list of terms gives null. `infos: null` is a valid answer
// without terms, but a reply without `infos` is a failure.
test.each([
  ['both', { body: { infos: [info(3, 1, 36), info(4, 1, 24), info(2, 1, 6)] } }, [24], [36], false],
  ['no payment, no terms', { body: { infos: [info(3, 0, 36), info(4, 1)] } }, null, null, false],
  ['the later entry', { body: { infos: [info(3, 1, 36), info(3, 1, 60)] } }, null, [60], false],
  ['null for an empty list', { body: { infos: null } }, null, null, false],
  ['no infos', { body: {} }, null, null, true],
  ['a failure', refuse(500, 'down'), null, null, true],
])('the terms of rent and lease: %s', async (_, reply, rent, lease, hasCarDurationFailed) => {
  overrides.push(createRoute('calculator', 'POST', PREPARE, () => reply));
  store.dispatch(slice.handleCarDurationLoadAction({ id_cargrade: 1029 }));
  // The flag must be set as soon as the action is dispatched. Otherwise the wait below could end
  // before the request has started.
  expect(state().isSelectedCarDurationLoading).toBe(true);
  await waitFor(() => expect(state().isSelectedCarDurationLoading).toBe(false));
  const usual = [12, 24, 36, 48, 60];
  // The index is the calculator's buy type: both instalments have the usual terms whatever the
  // reply is, and cash has none.
  expect(state()).toMatchObject({
    selectedCarDuration: [usual, usual, rent, lease, []],
    hasCarDurationFailed,
  });
  expect(lastBody(PREPARE)).toEqual({ id_cargrade: 1029, server: 'pro', user_type: 0 });
});

test('requests from the development environment name the server "test"', async () => {
  await toggleEnv('dev');
  store.dispatch(slice.handleCarDurationLoadAction({ id_cargrade: 1029 }));
  await waitFor(() => expect(lastBody(PREPARE)).toMatchObject({ server: 'test' }));
  // The environment outlasts this test, and other tests expect "pro".
  await toggleEnv('pro');
});

// The advance of an instalment is sent in units of 10,000 won, cut before and after taking the
// percentage. Card: 35,009,999 + 1,230,000 - 2,500,000 = 33,739,999, so 3373, and 30% is 1011.9,
// sent as 1011. The other instalment subtracts 3,000,000 instead: 3323 gives 996.9, sent as 996.
// Without the first cut, the results would be 1012 and 997. Rent and lease send the percentage
// itself.
test.each<[FinancedBuyType, string, object, object]>([
  [
    0,
    '"buy_type":0,"duration":48,"prepaid":1011',
    { payType: '카드할부', deposit: 30 },
    { deposit: '선납금 30%' },
  ],
  [
    1,
    '"buy_type":2,"duration":48,"prepaid":996',
    { payType: '할부', deposit: 996 },
    { deposit: '선납금 30%' },
  ],
  [
    2,
    '"buy_type":4,"duration":48,"prepaid":30,"age":26',
    { payType: '렌트', deposit: 30, age: 26 },
    { deposit: '보증금 30%', age: '만 26세 이상' },
  ],
  [3, '"buy_type":3,"duration":48,"prepaid":30', { payType: '리스', deposit: 30 }, { deposit: '보증금 30%' }],
])('the request and the events of buy type %i', async (buyType, conditions, completion, click) => {
  const logEvent = jest.spyOn(firebase, 'logEvent');
  const carData = await recordCar(1361, { price: 35_009_999, discount: 2_500_000, discount_jasa: 3_000_000 });
  store.dispatch(slice.handleBuyConditionAction({ buyType, duration: 48, prepaid: 30 }));
  // Option 12 is selected before 11, so the expected "12,11" proves that the order of selection is
  // kept.
  chooseOption(12, 1_000_000);
  chooseOption(11, 230_000);
  await fetchEstimate({ buyType, from: 'home', carData });

  // Comparing the JSON text also checks the order of the fields, which `toEqual` would ignore.
  expect(JSON.stringify(lastBody('/calculator'))).toBe(
    `{"from":"home",${conditions},"car_options":"12,11","id_cargrade":1361,"id_user":null}`,
  );
  expect(lastBody('register-tax')).toEqual({ id_cargrade: 1361, id_cargrade_option_arr: ['12', '11'] });
  const complete = {
    from: 'home',
    autocashback: 'N',
    duration: 48,
    carGradeId: 1361,
    model: '5시리즈',
    brand: 'BMW',
    ...completion,
  };
  // The strict comparison also rejects fields that are undefined, so `age` may only be present for
  // rent.
  expect(events()).toStrictEqual([
    ['estimate_complete', complete],
    [
      expect.stringMatching(/^estimate_\w+_click$/),
      { action: expect.stringMatching(/ 견적 계산하기$/), duration: '48개월', ...click },
    ],
  ]);
  // The click is the second event in the list above, yet the last call to Firebase must be the
  // completed estimate.
  expect(logEvent).toHaveBeenLastCalledWith('estimate_complete', complete);
});

// In the last case the reply does contain a tax of 5, but it must be ignored because the message
// isn't "OK".
test.each([
  ['answers', undefined, 2_381_900],
  ['fails', refuse(500, 'down'), 0],
  ['is not OK', { body: { message: 'NO', data: { register_tax: 5 } } }, 0],
])(
  'a cash estimate is not reported, and its tax is correct when the tax request %s',
  async (_, reply, tax) => {
    if (reply) overrides.push(createRoute('main', 'POST', 'v7/car/register-tax', () => reply));
    const { data } = await requestCalculator({ buy_type: 1, id_cargrade: 1029, id_user: null });
    expect([data.register_tax, events()]).toEqual([tax, []]);
    expect(lastBody('register-tax')).toEqual({ id_cargrade: 1029, id_cargrade_option_arr: [] });
  },
);

// `{}` and `{ data: null }` are objects, so they only fail because an instalment needs a numeric
// `monthly_pay` or `base_price`. That is why the loop only tries the buy types 0 and 1.
test.each([refuse(500, 'down'), { body: '<html>' }, { body: {} }, { body: { data: null } }])(
  'a failed calculation rejects, and reports nothing',
  async (reply) => {
    const carData = await recordCar(1029);
    overrides.push(createRoute('calculator', 'POST', 'V7/calculator', () => reply));
    for (const buyType of [0, 1] as const) {
      await expect(fetchEstimate({ buyType, from: 'home', carData })).rejects.toThrow();
      expect(events()).toEqual([]);
    }
  },
);

test.each([1029, 1361, 1223])(
  'the first offers for grade %i have the same monthly prices as the lists of cars',
  async (id) => {
    const carData = await recordCar(id);
    const payments = [];
    // The order 1, 3, 2 matches the instalment, lease and rent in the expected list below.
    for (const buyType of [1, 3, 2] as const) {
      store.dispatch(slice.handleBuyConditionAction({ buyType, duration: 60, prepaid: 30 }));
      const reply = await fetchEstimate({ buyType, from: undefined, carData });
      // Accepts the reply with its `data` or the body itself, and takes the first offer.
      payments.push((reply?.data ?? reply)?.additional_list?.[0]?.monthy_pay);
    }
    expect(payments).toEqual(
      (['instalment', 'lease', 'rent'] as const).map((type) => monthlyPriceOf(findCar(id)!, type)),
    );
  },
);
