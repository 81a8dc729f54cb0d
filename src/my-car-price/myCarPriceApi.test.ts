/*
 * Tests the lookup, the last lookup and the price alert through the real API functions, against
 * the service that `runService` starts. A member is signed in before each test. The tests check
 * both the recorded requests and the replies, so they depend on the cars and members that this
 * service knows.
 */
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import {
  fetchIsSubscribeCarValueChange,
  fetchMyCarPrice,
  fetchMyCarPriceInCache,
  getLastLookupForm,
  toggleCarValueChangeSubscription,
} from './myCarPriceApi';

const service = runService();

/**
 * The arguments as a tuple, so that a row of a test table can be spread into the call.
 */
type Lookup = Parameters<typeof fetchMyCarPrice>;

const gradesOf = async (...lookup: Lookup) => (await fetchMyCarPrice(...lookup)).data!.result!;

// The test of the last lookup signs in as another member, because it has to start without an
// earlier lookup.
beforeEach(() => signInAs(49));

// The number 0 and an empty name are falsy and are left out of the query, but the string '0' is
// truthy and is sent. The comparison is exact, so the order of the parameters counts, too.
test.each<[Lookup, string]>([
  [['12가3456', null, 0, true], 'isPrivately=true&licensePlate=12%EA%B0%803456'],
  [['12가3456', '', '0', true], 'isPrivately=true&driveDistance=0&licensePlate=12%EA%B0%803456'],
  [
    ['123하4567', '(주) 카브린', 15000, false],
    'isPrivately=false&userName=(%EC%A3%BC)%20%EC%B9%B4%EB%B8%8C%EB%A6%B0&driveDistance=15000&licensePlate=123%ED%95%984567',
  ],
])('a lookup of %j sends only the inputs that it has', async (lookup, query) => {
  await fetchMyCarPrice(...lookup);
  expect(service.current.requests.at(-1)!.url.search).toBe(`?${query}`);
});

// The same plate can fail in different ways: 123하4567 gives 404001 as a private car, but 404003
// with the wrong company name.
test.each<[Lookup, number]>([
  [['99가9999', null, 0, true], 404001],
  [['123하4567', null, 0, true], 404001],
  [['40가4002', null, 0, true], 404002],
  [['123하4567', '(주)다른회사', 0, false], 404003],
  [['12가3456', '(주)카브린', 0, false], 404003],
  [['40가4004', null, 0, true], 404004],
  [['40가4000', null, 0, true], 0],
])('a lookup of %j is refused with %i', async (lookup, code) => {
  await expect(fetchMyCarPrice(...lookup)).rejects.toMatchObject({ response: { data: { error: { code } } } });
});

test('the price falls with age, and by 1 % of the new price for every 10,000 km above the usual mileage', async () => {
  const [usual, ...others] = await gradesOf('12가3456', null, 0, true);
  // 80,000 km are 50,000 above the usual 30,000, so the price falls by five times 1 %, which is
  // the 5 expected below.
  const [driven] = await gradesOf('12가3456', null, 80_000, true);
  // At 1 % per 10,000 km, this mileage would take off 897 % of the new price. The price must still
  // stay above zero and keep falling with age.
  const [worn] = await gradesOf('12가3456', null, 9_000_000, true);
  const percent = (won: number) => Math.round((won / usual!.newCarPrice) * 100);

  expect(others.map(({ grade }) => grade)).toEqual(['2.5 프리미엄', '2.5 캘리그래피']);
  expect(usual!.driveDistance).toBe(30_000);
  expect(percent(usual!.priceAvg - usual!.priceAfter6m)).toBe(5);
  expect(percent(usual!.priceAvg - usual!.priceAfter3y)).toBe(27);
  expect(percent(usual!.priceAvg - driven!.priceAvg)).toBe(5);
  expect(worn!.priceAfter3y).toBeGreaterThan(0);
  expect(worn!.priceAvg).toBeGreaterThan(worn!.priceAfter3y);
});

test('the last successful lookup is returned as a form, which has a name only for a company', async () => {
  signInAs(2);
  await expect(fetchMyCarPriceInCache()).rejects.toMatchObject({ response: { status: 400 } });

  await fetchMyCarPrice('123하4567', '주식회사 카브린', 0, false);
  // A failed lookup in between must not replace the stored one.
  await expect(fetchMyCarPrice('99가9999', null, 0, true)).rejects.toThrow();
  // The distance is 25,000 although 0 was passed, because a 0 is not sent and the service then
  // fills in the usual mileage.
  expect(getLastLookupForm(await fetchMyCarPriceInCache())).toEqual({
    licensePlate: '123하4567',
    userName: '주식회사 카브린',
    isPrivately: false,
    distance: 25_000,
  });

  await fetchMyCarPrice('12가3456', null, 51_000, true);
  expect(getLastLookupForm(await fetchMyCarPriceInCache())).toMatchObject({ userName: '', distance: 51_000 });
});

test('the alert is switched on and off', async () => {
  for (const isOn of [true, false]) {
    // The request carries a boolean, but the reply has 'Y' or 'N'.
    const setting = { usedCarMarketPricePush: isOn ? 'Y' : 'N' };
    expect((await toggleCarValueChangeSubscription(isOn)).data!.result).toEqual(setting);
    expect((await fetchIsSubscribeCarValueChange()).data!.result).toEqual(setting);
  }
});
