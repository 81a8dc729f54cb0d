/*
 * Runs the load actions through the real store and saga, with the popular-car routes of a test
 * service behind them. It covers the query that is sent, the cancelling of an earlier load, and
 * what failures and resets leave in the state. The store is shared by the tests, so the lists by
 * payment and the buy types are reset before each one.
 */
import { BUY_TYPES, PRICE_RANGES } from '@/cars/buyTypes';
import { handleBuyTypeDataResetAction, setPriceRangeBuyType } from '@/cars/selectionListSlice';
import { store } from '@/shell/store';
import { popularCars } from '@service/features/popularCars';
import { refuse } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import {
  handleBodyTypesViewMoreListLoadAction,
  handlePriceRangeListLoadAction,
  handlePriceRangeResetAction,
} from './recommendSlice';

const { TWENTY, FOURTY, SIXTY, HUNDRED } = PRICE_RANGES;

let isDown = false;
const service = runService({
  overrides: popularCars.map((route) => ({
    ...route,
    // The flag is read at each request, so a test can switch the service off between two loads.
    handle: (request) => (isDown ? refuse(500, '점검 중') : route.handle(request)),
  })),
});

const state = () => store.getState().recommend;

/**
 * Dispatches all actions before waiting, so a second load starts while the first is still running.
 */
async function run(...actions: Parameters<typeof store.dispatch>[0][]) {
  actions.forEach((action) => store.dispatch(action));
  await settled();
}

beforeEach(() => {
  isDown = false;
  store.dispatch(handlePriceRangeResetAction());
  store.dispatch(handleBuyTypeDataResetAction());
});

// Only the 600000 bucket has a chosen buy type, so it sends 3 while the others send 4. The upper
// limit is exclusive: the 400000 bucket holds cars from 400000 to below 600000.
test.each([
  [FOURTY, '?price=400000&buy_type=4', 600_000],
  [SIXTY, '?price=600000&buy_type=3', 800_000],
  [HUNDRED, '?price=1000000&buy_type=4', Infinity],
])('with lease chosen for 600000 alone, bucket %i asks %s', async (bucket, query, limit) => {
  await run(
    setPriceRangeBuyType({ key: SIXTY, data: BUY_TYPES.LEASE }),
    handlePriceRangeListLoadAction(bucket),
  );

  expect(service.current.requests.at(-1)?.url.search).toBe(query);
  const cars = state().priceRanges[bucket]!;
  const prices = cars.map((car) => Number(car.monthly_price));
  expect(new Set(cars.map((car) => car.model)).size).toBe(30);
  expect(Math.min(...prices)).toBeGreaterThanOrEqual(bucket);
  expect(Math.max(...prices)).toBeLessThan(limit);
});

// `takeLatest` looks at the action type, not the payload, so the list for `TWENTY` stays null.
test('a second load cancels the first one, also if it is for another monthly payment', async () => {
  await run(handlePriceRangeListLoadAction(TWENTY), handlePriceRangeListLoadAction(FOURTY));
  expect(state().priceRanges[TWENTY]).toBeNull();
  expect(state().priceRanges[FOURTY]).not.toBeNull();
});

test('failed loads set an error and keep the lists, and the reset removes only the lists by monthly payment', async () => {
  const loads = [
    handlePriceRangeListLoadAction(TWENTY),
    handleBodyTypesViewMoreListLoadAction({ key: 'miniVan', params: '미니밴', index: 2 }),
  ];
  await run(...loads);
  const { priceRanges, bodyTypes } = state();
  expect(bodyTypes.viewMore.miniVan?.[0]?.model).toBe('카니발');

  isDown = true;
  await run(...loads);
  const failure = { response: { status: 500 } };
  expect(state()).toMatchObject({
    priceRanges,
    bodyTypes,
    isPriceRangeListError: failure,
    isBodyTypesViewMoreError: failure,
  });

  // Without a payload the reset clears all payments. `toBe` then checks that the body types are
  // still the very same object.
  store.dispatch(handlePriceRangeResetAction());
  expect(Object.values(state().priceRanges)).toEqual([null, null, null, null, null]);
  expect(state().bodyTypes).toBe(bodyTypes);
});
