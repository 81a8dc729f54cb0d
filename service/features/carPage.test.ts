/*
 * Tests the car page by calling its route handler directly, without a server. `open` builds a
 * request, finds the route and returns the status, the visible markup and the request, whose
 * memory shows what the visit stored.
 */
import { carPage } from './carPage';
import { cars } from '../cars/catalogue';
import { getMemberCars } from '../cars/memberCars';
import { findRoute } from '../findRoute';
import type { ServiceRequest } from '../http';
import { initialMembers, getMemberToken } from '../members';

async function open(path: string) {
  const url = new URL(`http://www.kavrin.localhost/car-detail/${path}`);
  // Each call gets a new `memory`, so visits in one test can't affect another.
  const request: ServiceRequest = {
    environment: 'pro',
    method: 'GET',
    url,
    params: {},
    query: url.searchParams,
    headers: {},
    body: undefined,
    memory: new Map(),
  };
  const { route, params } = findRoute(carPage, 'web', request)!;
  // The spread copies the request but shares its `memory` Map, so the returned request sees what
  // the handler stored.
  const { status = 200, body } = await route.handle({ ...request, params });
  // Scripts may rightly contain words such as "undefined", which would upset the search for
  // missing values.
  const page = String(body).replace(/<(script|style)>.*?<\/\1>/gs, '');
  return { status, page, request };
}

test('the page of a car shows no missing value, for every model in every sale state', async () => {
  // Later cars replace earlier ones under the same key, leaving one grade for each pair of model
  // and state.
  const samples = new Map(cars.map(({ model, grade }) => [`${model.id} ${grade.state}`, grade.id]));
  for (const id of samples.values()) {
    const { page } = await open(String(id));
    // The id is compared along with the match so that a failure names the car.
    expect([id, /.{0,40}(undefined|null|NaN|Infinity|\[object).{0,20}/.exec(page)?.[0]]).toEqual([
      id,
      undefined,
    ]);
  }
}, 30_000);

test.each([
  ['1029', ['3,743만원', '1.3%', '3,693만원', '497,370원', '514,580원', '539,010원']],
  ['1223?location=경기', ['전기차 보조금 (경기)', '981만원']],
  ['1110', ['가격 미정', '다른 차 보기']],
])('the page of car %s contains %j', async (path, texts) => {
  const { page } = await open(path);
  for (const text of texts) expect(page).toContain(text);
});

test('the page shows markup from its address as plain text', async () => {
  const { page } = await open(`1223?location=서울&city=${encodeURIComponent('"><img onerror=x>')}`);
  // Proves that the text reached the page; otherwise the next check would pass for nothing.
  expect(page).toContain('img onerror');
  expect(page).not.toContain('<img onerror');
});

test.each(['9', 'undefined', '..%2Fevent', ''])(
  'the page of the unknown car "%s" says that there is no such car',
  async (id) => {
    expect(await open(id)).toMatchObject({
      status: 404,
      page: expect.stringContaining('차량을 찾을 수 없어요'),
    });
  },
);

test("a member's visit puts the car first among the recently viewed cars", async () => {
  const member = initialMembers[0]!;
  const { request } = await open(`1001?token=${getMemberToken(member)}`);
  expect(getMemberCars(request, member).viewed).toEqual([1001, 1223, 1029, 1361]);
});
