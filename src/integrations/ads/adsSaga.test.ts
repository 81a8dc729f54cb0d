/*
 * Tests the loading of ads from the dispatched action to the requests and the resulting state. The
 * real store runs the saga, while the routes below answer for the main server and the ad network
 * with whatever `answers` holds. `load` starts one load, waits for its end and returns the
 * requested paths in order, so the number of paths shows how many steps ran. The tests share one
 * store, and ads loaded by one test are still there in the next.
 */
import { store } from '@/shell/store';
import { createRoute } from '@service/http';
import { runService } from '@test/service';

import { requestAdsMeasureDataLoadAction } from './adsSlice';
import { ZERO_AD_ID } from './getUserIdfa';
import type { AdsMeasureRequest, PlacementKey } from './types';

/**
 * The routes read this object at each request, so a test can change the answers while the service
 * runs.
 */
const answers: { measure?: unknown; network?: { status?: number; body: unknown } } = {};

const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/banner/info', () => ({ body: { data: answers.measure } })),
    createRoute('adNetwork', 'GET', 'caulyImpress', () => answers.network!),
    createRoute('adNetwork', 'GET', 'seen/:id', () => ({ status: 204 })),
  ],
});

const PAGE = { locationPage: 'landing', locationTag1: 'popup', locationTag2: '', deviceType: 'android' };

/** Loads the ads of a placement, and waits until all requests have ended. */
async function load(key: PlacementKey, more: Partial<AdsMeasureRequest> = {}) {
  // Drops the requests of earlier loads, so that the result holds only those of this one.
  service.current.requests.length = 0;
  store.dispatch(requestAdsMeasureDataLoadAction({ key, version: '15', scode: 'id-1', ...PAGE, ...more }));
  // The dispatch has already set the first flag when the loop starts. Later, the saga ends one
  // step and starts the next without waiting in between, so the timer can't fire while all three
  // flags are false too early.
  const isBusy = () => {
    const { isRequestAdsMeasureDataFetching, isAdsDataFetching, isExposureAdsDadaFetching } =
      store.getState().ads;
    return isRequestAdsMeasureDataFetching || isAdsDataFetching || isExposureAdsDadaFetching;
  };
  while (isBusy()) await new Promise((done) => setTimeout(done, 5));
  return service.current.requests.map(({ url }) => url.pathname + url.search);
}

/**
 * An empty `inform` stays empty, because `??` replaces only null and undefined. Such an ad has no
 * address for the report.
 */
const ad = (id: number, inform?: string) => ({
  title: `광고${id}_home`,
  link: 'https://example.com',
  shape_info: 'https://example.com/a.png',
  inform: inform ?? `http://ads.${process.env.EXPO_PUBLIC_SERVICE_DOMAIN}/seen/${id}`,
});

beforeEach(() => {
  // The count 0 must still lead to a request for one ad. The second entry shows that only the
  // first one is used.
  answers.measure = [{ code: 'app-1', size: '360*186', count: 0 }, { code: 'unused' }];
  answers.network = { body: { ads: [ad(1), ad(2, ''), ad(3)] } };
});

test('a load asks the main server first, then the ad network, and reports the ads as shown', async () => {
  const [measure, network, ...pings] = await load('EntryPopup', { scode: ZERO_AD_ID, option: 'a b' });
  // The empty `locationTag2` is left out of the query. `requestAdsMeasureBannerData` does not
  // encode the space in `option`; it turns into %20 further down, when the URL is processed.
  expect(measure).toBe(
    '/v7/banner/info?dev_mode=real&device_type=android&location_page=landing&location_tag1=popup&option=a%20b',
  );
  expect(network).toBe(
    '/caulyImpress?api_version=2.1.0&ad_form=banner&content_type=json&package=kr.kavrin.app&scode_type=adid' +
      '&platform=android&sdk_type=s2s&sdk_version=5.2.2&pakey=kavrin_standinkey' +
      '&paenc=0123456789abcdef0123456789abcdef01234567&timestamp=1577836800&creative_type=img' +
      '&support_ad_shape=banner&code=app-1&scode=00000000-0000-0000-0000-000000000000&version=15' +
      '&ad_dim=360x186&secure=1&ad_count=1',
  );
  // The reports are sent in parallel, so their order is not fixed and the paths are sorted. The
  // second ad has no address, which leaves two reports for three ads.
  expect(pings.toSorted()).toEqual(['/seen/1', '/seen/3']);
  expect(store.getState().ads.EntryPopup.adsData).toHaveLength(3);
  expect(store.getState().ads.isExposureAdsDadaError).toBeNull();
});

test('a random placement loads one ad, and a browser sends the request of an iPhone', async () => {
  answers.measure = [{ code: 'app-2', size: '360*100', count: 4 }];
  const [, network] = await load('brandDetail', { deviceType: 'web', locationTag2: 'random' });
  const query = new URLSearchParams(network?.split('?')[1]);
  // The plan asks for 4 ads, but 'random' in `locationTag2` lowers the number to 1.
  expect(query.get('ad_count')).toBe('1');
  expect([query.get('platform'), query.get('scode_type')]).toEqual(['iphone', 'idfa']);
});

test.each([
  ['a failed request', { status: 500, body: {} }],
  ['no list', { body: { ads: { message: 'no inventory' } } }],
  ['nothing', { body: {} }],
])(
  'after %s from the ad network, the previous ads stay, and none are reported as shown',
  async (_, network) => {
    await load('cafeListTop');
    const before = store.getState().ads.cafeListTop.adsData;
    expect(before).toHaveLength(3);
    answers.network = network;
    // Two requests are the plan and the ads; a third would be a report. `toBe` then checks that
    // the list in the store is still the same object, not an equal copy.
    expect(await load('cafeListTop')).toHaveLength(2);
    const { cafeListTop, isAdsDataError } = store.getState().ads;
    expect(cafeListTop.adsData).toBe(before);
    expect(isAdsDataError?.message).toBeTruthy();
    // The request contains the ID of the device. The error in the store must not.
    expect(JSON.stringify(isAdsDataError)).not.toContain('id-1');
  },
);

test('an ad without a title or a link is left out', async () => {
  answers.network = {
    body: { ads: [null, { ...ad(1), link: null }, { ...ad(2), title: undefined }, ad(3)] },
  };
  // `slice(2)` skips the requests for the plan and the ads. The incomplete ads are removed before
  // the list is stored, so they are not reported either.
  expect((await load('EntryPopup')).slice(2)).toEqual(['/seen/3']);
  expect(store.getState().ads.EntryPopup.adsData).toEqual([ad(3)]);
});

test('an empty list of ads is no failure', async () => {
  await load('cafeListTop');
  answers.network = { body: { ads: [] } };
  // Unlike a reply without a list, an empty list replaces the previous ads.
  expect(await load('cafeListTop')).toHaveLength(2);
  expect(store.getState().ads.cafeListTop.adsData).toEqual([]);
  expect(store.getState().ads.isAdsDataError).toBeNull();
});

test.each([[[]], [undefined]])('a placement planned as %j asks the network for nothing', async (measure) => {
  answers.measure = measure;
  // An empty plan and a missing one both become an empty list in the saga. The second step then
  // fails before it sends a request, with an error that names the placement.
  expect(await load('brandDetail')).toHaveLength(1);
  expect(store.getState().ads.isAdsDataError?.message).toContain('brandDetail');
});
