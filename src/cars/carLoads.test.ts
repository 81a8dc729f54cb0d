/*
 * Checks the loads of the car catalogue and of the locations from the dispatched action to the
 * request and the stored result. A table runs each load twice, once with a working service and
 * once with a failing one. Further tests cover the state between two loads, a late response, the
 * escaping of names, and requests that bypass the store. The tests share one store and one
 * service, and `isDown` switches the service to failure.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { waitFor } from '@testing-library/react-native';

import { store } from '@/shell/store';
import { features } from '@service/features';
import { answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { untilState } from '@test/untilState';

import { requestCarGradeInfo, requestCarGradePush } from './carApi';
import { carSlice } from './carSlice';
import { getFullCityName, locationSlice } from './locationSlice';

/**
 * Read anew for each request, so a test can switch it between two loads without setting up another
 * service.
 */
let isDown = false;
/**
 * Answers the pending request for brand 999. Undefined until that request has reached the service.
 */
let answerLate: ((reply: ServiceReply) => void) | undefined;

/**
 * The route for brand 999 stays pending until a test answers it. The other routes behave as usual
 * unless `isDown` is set.
 */
const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/car/model/999', () => new Promise((answer) => (answerLate = answer))),
    ...features.map((route): typeof route => ({
      ...route,
      handle: (request) => (isDown ? refuse(500, '점검 중') : route.handle(request)),
    })),
  ],
});

const car = carSlice.actions;
const place = locationSlice.actions;
/**
 * Merges both slices, so that a row of the table can name a field of either one.
 */
const state = () => ({ ...store.getState().car, ...store.getState().location });

/** Dispatches a load action, waits for the response, and returns the requested path. */
async function run(action: UnknownAction) {
  store.dispatch(action);
  await settled();
  // Takes the newest request, so the action must send exactly one for the path to belong to it.
  const { pathname, search } = service.current.requests.at(-1)!.url;
  // `decodeURI` makes Korean text readable but keeps escaped reserved characters such as %2C. The
  // expected `state=5,8` therefore also shows that the comma is sent unescaped.
  return pathname + decodeURI(search);
}

// Without this, a test that ends with the service down would make the next one fail.
beforeEach(() => {
  isDown = false;
});

const ELECTRIC = { option: 'electric', fuelType: '전기' } as const;
const SHOWROOMS = { id: 36, type: 2 };

// Each row holds the expected address, the action, the field it fills, a part of the first entry,
// and the value of the field after a failure. That value differs: the lists of the car pickers
// become empty arrays, the showroom data become empty objects, and the brand lists and the
// electric locations become undefined.
test.each<[string, UnknownAction, keyof ReturnType<typeof state>, object, unknown]>([
  ['/v7/brand', car.handleBrandDataLoadAction(), 'brandList', { id_carbrand: 36, brand: '현대' }, undefined],
  [
    '/v7/brand?option=electric',
    car.handleElectricBrandDataLoadAction(),
    'electricBrandList',
    { brand: '현대' },
    undefined,
  ],
  ['/v7/car/brand', car.handleCarBrandDataLoadAction({}), 'carBrandList', { brand: '현대' }, []],
  [
    '/v7/car/model/2?state=11&option=electric&fuel_type=전기',
    car.handleCarModelDataLoadAction({ brandId: 2, carStatus: '11', ...ELECTRIC }),
    'carModelList',
    { name: 'EV6', model_year_count: 1 },
    [],
  ],
  [
    '/v7/car/model/year/104?state=5,8',
    car.handleCarYearDataLoadAction({ modelId: 104, carStatus: '5,8' }),
    'carYearList',
    { name: 2023, grade_count: 11, min_price: 36870000, max_price: 51740000 },
    [],
  ],
  [
    '/v7/car/grade/539?state=4',
    car.handleCarGradeDataLoadAction({ yearId: 539, carStatus: '4' }),
    'carGradeList',
    { fuel_type: '하이브리드', engine_size: '1.6' },
    [],
  ],
  [
    '/v7/brand/center/list/36?center_type=2',
    place.handleCityDataLoadAction(SHOWROOMS),
    'cityData',
    { area: '서울' },
    {},
  ],
  [
    '/v7/brand/center/list/36?center_type=2&area_1=서울',
    place.handleDistrictDataLoadAction({ ...SHOWROOMS, city: '서울' }),
    'districtData',
    { area_2: '종로구', count: 1 },
    {},
  ],
  [
    '/v7/brand/center/list/36?center_type=2&area_1=서울&area_2=용산구',
    place.handleCenterDataLoadAction({ ...SHOWROOMS, city: '서울', district: '용산구' }),
    'centerData',
    { id: 4002, name: '현대 용산 전시장', avg_score: 3.8 },
    {},
  ],
  [
    '/v7/car/search/electric/grants-area',
    place.handleElectricLocationListLoadAction(),
    'electricLocationList',
    { city: '서울', city_full: '서울특별시', divisionList: null },
    undefined,
  ],
])('%s fills its field, and a failure clears it', async (address, action, field, firstRow, afterFailure) => {
  expect(await run(action)).toBe(address);
  const data = state()[field] as object[] | { infos: object[] };
  // Showroom data keep their rows in `infos`, while the other fields are plain arrays.
  expect(('infos' in data ? data.infos : data)[0]).toMatchObject(firstRow);

  isDown = true;
  // Repeats the same load on a filled field, so the comparison below shows that the failure has
  // replaced the data.
  await run(action);
  expect(state()[field]).toEqual(afterFailure);
});

test('the next load removes the error at once, and the old list only when the response is there', async () => {
  const load = car.handleCarBrandDataLoadAction({});
  isDown = true;
  await run(load);
  expect(state().carBrandErrorData).toMatchObject({ response: { status: 500 } });
  isDown = false;
  await run(load);
  expect(state().carBrandErrorData).toBeNull();
  const { car: before } = store.getState();
  // Calls the reducer directly, so no saga runs and the result is the state between the start of a
  // load and its response. Only the flag differs from before, which means that the list is still
  // there.
  expect(carSlice.reducer(before, load)).toEqual({ ...before, isCarBrandListFetching: true });
});

test('the response to an earlier load is ignored', async () => {
  store.dispatch(car.handleCarModelDataLoadAction({ brandId: 999 }));
  // The second load must not start before the first request has arrived, or there would be no
  // pending response to send late.
  await waitFor(() => expect(answerLate).toBeDefined());
  store.dispatch(car.handleCarModelDataLoadAction({ brandId: 36 }));
  await untilState(({ car: now }) => !now.isCarModelListFetching);
  // By now the models of brand 36 are stored. If the late response were accepted, 늦은 답 would
  // replace them.
  answerLate!(answerWithData([{ name: '늦은 답' }]));
  await service.current.waitFor(({ url }) => url.pathname.endsWith('/999'));
  // This load fills another list. Waiting for it gives the late response time to do damage before
  // the models are checked.
  await run(car.handleBrandDataLoadAction());
  expect(state().carModelList[0]?.name).toBe('아반떼');
});

test('a name cannot add a parameter to the request', async () => {
  await run(place.handleDistrictDataLoadAction({ ...SHOWROOMS, city: '서울&area_2=중구' }));
  // If the & were sent unescaped, it would end the city name, and `area_2` would appear as a third
  // key.
  expect([...service.current.requests.at(-1)!.query.keys()]).toEqual(['center_type', 'area_1']);
});

test('the requests that screens send without the store reject when they fail', async () => {
  expect(await requestCarGradeInfo(1029)).toMatchObject({
    model: '그랜저',
    price: 37430000,
    discount_cash: 500000,
  });
  isDown = true;
  await expect(requestCarGradeInfo(1029)).rejects.toThrow();
  await expect(requestCarGradePush({ carGradeId: 1029, body: { is_push: true } })).rejects.toThrow();
  // Shows that the bookmark request reached the service with its body, so the rejection came from
  // the response and not from a step before sending.
  expect(service.current.requests.at(-1)).toMatchObject({ method: 'POST', body: { is_push: true } });
});

test('a city that is not listed has no full name', () => {
  const list = [{ city: '경기', city_full: '경기도' }];
  // An unlisted city and a list that is undefined both give an empty text, so callers need no
  // check of their own.
  expect([
    getFullCityName(list, '경기'),
    getFullCityName(list, '서울'),
    getFullCityName(undefined, '경기'),
  ]).toEqual(['경기도', '', '']);
});
