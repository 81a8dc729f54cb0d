import assert from 'node:assert/strict';
import { mock, test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { buttonWith, field, press, see, selectTab } from './steps.mts';
import { endSessions } from '../service/members';
import type { Service } from '../service/server';

const SECOND = 1000;
const HOUR = 60 * 60 * SECOND;
const DAY = 24 * HOUR;

const prepare = (page: Page) => page.clock.install();

/**
 * The user leaves the app, and returns after this many milliseconds. The clock of the stand-in service moves on, too.
 */
async function comeBackAfter(page: Page, absence: number): Promise<void> {
  // Read before the reset, so that absences add up: after one minute and then three days, the
  // clock stands three days and one minute after the first call.
  const now = Date.now() + absence;
  // Mock timers that are already enabled cannot be enabled again, so a second absence needs this
  // reset.
  mock.timers.reset();
  mock.timers.enable({ apis: ['Date'], now });
  await page.clock.setSystemTime(now);
  // The page was not really hidden. A listener that reads the visibility state finds it visible,
  // as after a return.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await whenLoaded(page);
}

const readsOf = (service: Service) =>
  service.requests.filter(({ method, url }) => method === 'GET' && url.pathname.startsWith('/v7'));

/** Returns the paths that the app has requested since the last call. */
function takeReads(service: Service): string[] {
  // Strips the version, so '/v7.1/events' becomes 'events'.
  const paths = readsOf(service).map(({ url }) => url.pathname.replace(/^\/v[\d.]+\//, ''));
  // Empties the array of the service in place, so that the service goes on logging into the same
  // one.
  service.requests.length = 0;
  // Sorting makes the result independent of the order of parallel requests. Duplicates stay, so a
  // path that is requested twice shows up in a comparison.
  return paths.sort();
}

test('data reload when the user returns after days, also on covered screens, but not after a minute', async () => {
  const { page, service } = await openApp('/mypage', { ...MEMBER, prepare });
  await see(page, '커뮤니티 알림');
  await selectTab(page, '홈');
  await see(page, 'HOT글');
  await whenLoaded(page);
  takeReads(service);

  await comeBackAfter(page, 60 * SECOND);
  // The app requests the events again, since the member may have taken part in one meanwhile.
  assert.deepEqual(takeReads(service), ['events']);

  // The home is in front and 마이페이지 is covered, yet the data of both must load now.
  await comeBackAfter(page, 3 * DAY);
  assert.deepEqual(takeReads(service), [
    'app/user/info/profile/1',
    'car/new-release',
    'car/popular-rank/body-style/preview',
    'car/popular-rank/price/preview',
    'community/home/hot',
    'community/home/review',
    'estimate/aggregation/requests',
    'events',
    'inapp/messages/enable',
    'notification/common/check',
    'notification/community',
    'notification/news',
    'user/car/interest',
  ]);

  await selectTab(page, '마이페이지');
  await whenLoaded(page);
  // Nothing is left to load, as the covered screen was already brought up to date.
  assert.deepEqual(takeReads(service), []);
  // Counts hidden texts too. After three days, an age in minutes or hours would be out of date.
  const ages = await page.getByText(/^\d+(분|시간) 전$/).count();
  assert.equal(ages, 0);
});

test('the lists of cafes reload when their screen is focused again, but not when the app returns to the foreground', async () => {
  const { page, service } = await openApp('/community/cafe', { ...MEMBER, prepare });
  const takeCafeReads = () => takeReads(service).filter((path) => path.startsWith('forums'));
  await see(page, '카페 인기순');
  // The first round checks the screen as opened, the second the one behind 모두보기. Each must load
  // something first, or the empty list after the absence would prove nothing.
  for (const open of [() => undefined, () => press(page, '모두보기')]) {
    await open();
    await whenLoaded(page);
    assert.notDeepEqual(takeCafeReads(), []);
    await comeBackAfter(page, 60 * SECOND);
    assert.deepEqual(takeCafeReads(), []);
  }
  await page.goBack();
  await whenLoaded(page);
  assert.deepEqual(takeCafeReads(), [
    'forums/user-forum',
    'forums/user-forum/contents/hot/preview',
    'forums/user-forum/joined/preview',
  ]);
});

test('a session that has expired in the background opens the login only on a screen that needs it', async () => {
  const { page, service } = await openApp('/mypage', { ...MEMBER, prepare });
  await see(page, '커뮤니티 알림');
  await selectTab(page, '탐색');
  await whenLoaded(page);
  endSessions(service);
  takeReads(service);
  await comeBackAfter(page, 2 * HOUR);
  // This request shows that the app did react to the return, so the missing login field below
  // means something.
  assert.ok(takeReads(service).includes('notification/news'));
  const email = field(page, '이메일을 입력해주세요.');
  assert.equal(await email.count(), 0);
  await selectTab(page, '마이페이지');
  await email.waitFor();
});

test('data that failed to load are requested again when the app returns to the foreground', async () => {
  const mainServer = /\/v7[.\d]*\//;
  const { page } = await openApp('/search', {
    ...VISITOR,
    // Replaces the prepare of VISITOR. It still installs the clock, and makes the main server fail
    // before the app sends its first request.
    prepare: async (opened) => {
      await prepare(opened);
      await opened.route(mainServer, (route) => route.fulfill({ status: 500 }));
    },
  });
  const failures = page.getByText(/불러오지 못했습니다/).filter({ visible: true });
  await failures.first().waitFor();
  await selectTab(page, '홈');
  // Counting from zero, this waits for a fourth visible message. The messages on the covered tab
  // do not count.
  await failures.nth(3).waitFor();

  await page.unroute(mainServer);
  // One second is enough here: failed data must be requested again however short the absence was.
  await comeBackAfter(page, SECOND);
  await see(page, '참여하기');
  await selectTab(page, '탐색');
  await see(page, '국산 브랜드');
  // Data in the Redux store only reload when the user presses the button.
  await page.getByRole('tab', { name: '조건별 검색' }).click();
  await press(page, '다시 시도하기');
  await failures.first().waitFor({ state: 'detached' });
});

test('a post that failed to load offline can be reloaded with a button once the phone is online again', async () => {
  const { page } = await openApp('/community/13/1132', MEMBER);
  // Open each screen once, so that the browser has cached its script.
  await see(page, /전기차 충전 예절/);
  await page.goto(new URL('/community/cafe', page.url()).href);
  await see(page, '물자국 지우는 법 정리');
  await whenLoaded(page);
  await page.context().setOffline(true);
  await buttonWith(page, /물자국 지우는 법 정리/)
    .first()
    .click();
  await see(page, '게시글을 불러오지 못했습니다.');
  await page.context().setOffline(false);
  await press(page, '다시 시도하기');
  await page.getByText('게시글을 불러오지 못했습니다.').waitFor({ state: 'detached' });
});

test('comments keep their page and their order when they reload', async () => {
  const { page, service } = await openApp('/community/13/1130', VISITOR);
  // Takes the latest request for the comments, leaving out those for the best ones, and expects
  // page 2 sorted by likes. It reads the log without emptying it.
  const expectPlace = async () => {
    await whenLoaded(page);
    const lists = readsOf(service).filter(({ url }) => /1130\/comment$/.test(url.pathname));
    const last = lists.findLast(({ query }) => query.get('order') !== 'best');
    assert.deepEqual([last?.query.get('page'), last?.query.get('order')], ['2', 'like']);
    await buttonWith(page, '댓글 정렬: 좋아요순').waitFor();
  };
  // Wait until all comments have loaded. Otherwise they could interrupt the animation of the menu.
  await whenLoaded(page);
  await press(page, '댓글 정렬: 등록순', '좋아요순', '2페이지');
  await expectPlace();
  // Without this, expectPlace could be satisfied by the request from before the absence.
  service.requests.length = 0;
  await comeBackAfter(page, 20 * SECOND);
  await expectPlace();

  service.requests.length = 0;
  await buttonWith(page, /장모님이/).click();
  await page.getByRole('heading', { name: /장모님이/ }).waitFor();
  await whenLoaded(page);
  await press(page, '뒤로 가기');
  await expectPlace();
});
