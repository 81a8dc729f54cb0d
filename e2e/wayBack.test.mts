/*
 * Checks where the browser's back button leads after moving through the app by buttons, tabs, the
 * logo and the back arrow. The cases in `WAYS` are data for one loop: it opens an address, takes
 * the steps, and then goes back place by place until `about:blank`, where the browser tab began.
 * The tests after the loop cover what this form can't express, such as a deleted post, a changed
 * form or a reload.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { submitLogin } from './signIn.mts';
import {
  button,
  carPage,
  consultationForm,
  field,
  openAccountEdit,
  press,
  see,
  selectTab,
  submitPost,
} from './steps.mts';

/**
 * The loop clicks the button that a string or pattern names, and calls a function with the page.
 * In both cases the address must change, or the wait after the step times out.
 */
type Step = string | RegExp | ((page: Page) => Promise<unknown>);

/**
 * Returns a step instead of taking it, so that `tab('홈')` can stand in the `steps` of a case.
 */
const tab = (name: string) => (page: Page) => selectTab(page, name);
const logo = (page: Page) => page.getByLabel('카브린 홈').click();
/**
 * Closed at both ends, and `addressOf` includes the query, so `/home?from=x` would not match. The
 * pattern for the community leaves the end open.
 */
const home = /^\/home$/;
const community = /^\/community\/topic/;

const toMarkedCars = (page: Page) => press(carPage(page), /^관심 차량 담아/);

/** Opens the page about cashback. The consultation only offers it when a car is chosen. */
const toCashback = (page: Page) =>
  press(consultationForm(page), /현대/, /그랜저/, /2.5 프리미엄/, /^오토캐시백/);

/**
 * `from` is opened directly, as a link would do it. If `back` is empty, the first press on the
 * back button must already leave the site.
 */
type Way = { isMember?: true; from: string; steps: Step[]; back: RegExp[] };

/**
 * Each step opens another address. `back` lists the addresses to which the back button then leads, before it leaves the
 * site.
 */
const WAYS: Record<string, Way> = {
  'a post to the home, and then to the post that a link has opened': {
    from: '/community/13/1130',
    steps: [logo, /장모님이/],
    back: [home, /1130$/],
  },
  'a car to the home, and then to the car that a link has opened': {
    from: '/car/1029',
    steps: [logo, /^쏘렌토/],
    back: [home, /^\/car\/1029$/],
  },
  'the bookmarks to another car, the bookmarks, and the car that a link has opened': {
    isMember: true,
    from: '/car/1029',
    steps: [toMarkedCars, /^BMW 5시리즈/, toMarkedCars],
    back: [/^\/car\/1361/, /^\/interest/, /^\/car\/1029$/],
  },
  'a car that was opened twice to the bookmarks, and then to the car again': {
    isMember: true,
    from: '/car/1029',
    steps: [toMarkedCars, /^현대 그랜저/],
    back: [/^\/interest/, /^\/car\/1029$/],
  },
  'the point store to the point history, and then to the store that a link has opened': {
    isMember: true,
    from: '/pointStore',
    steps: [/^사용 가능한 포인트/, '사용하기'],
    back: [/^\/myPoint/, /^\/pointStore/],
  },
  'the point guide to the point history, the roulette, and the guide that a link has opened': {
    isMember: true,
    from: '/pointGuide',
    steps: ['카브린런 바로가기', '내역보기', '포인트 적립 안내'],
    back: [/^\/myPoint/, /^\/kavrinRun/, /^\/pointGuide/],
  },
  'the cashback page to the consultation, and then to the cashback page before it': {
    from: '/home',
    steps: [/^오토캐시백/, '구매상담', toCashback],
    back: [/^\/Consulting/, /^\/AutoCashback/, home],
  },
  'the login to my page, the home, and the login that a link has opened': {
    from: '/emailLogin',
    steps: [logo, tab('마이페이지'), '로그인'],
    back: [/^\/mypage/, home, /^\/emailLogin$/],
  },
  'tab to tab, in the order in which they were open': {
    from: '/home',
    steps: [tab('탐색'), tab('마이페이지'), tab('홈'), tab('마이페이지')],
    back: [home, /^\/mypage/, /^\/search/, home],
  },
  'the tabs to the list that was open in one of them, and then to the home': {
    from: '/home',
    steps: [/^세단 인기 차량 더보기/, tab('탐색'), tab('홈'), tab('커뮤니티')],
    back: [/^\/bodyType/, /^\/search/, /^\/bodyType/, home],
  },
  "the community's tab to the home, and then to the community that a link has opened": {
    from: '/community/topic/all',
    steps: [logo, tab('커뮤니티')],
    back: [home, community],
  },
  'the search to the home, and then to the results that a link has opened': {
    from: '/nonElectricSearchResult',
    steps: [logo, '차량검색'],
    back: [home, /^\/nonElectricSearchResult/],
  },
  'the list of reviews to the home, and then to the cafes that a link has opened': {
    isMember: true,
    from: '/community/cafe',
    steps: [tab('홈'), /^오너들의 리뷰/],
    back: [home, /^\/community\/cafe/],
  },
  'a roulette that a link has opened, and that the home has opened again, out of the site': {
    from: '/kavrinRun',
    steps: [logo, tab('탐색'), tab('홈'), /^카브린런 시동걸기/],
    back: [],
  },
  'the search by conditions to the home, skipping the search by name': {
    from: '/home',
    steps: ['검색', /원하는 조건/],
    back: [home],
  },
  'the list of all posts to the home, skipping the post before': {
    from: '/home',
    steps: [/장모님이/, '전체보기'],
    back: [home],
  },
  'the notices to the community, and then to the news that a link has opened': {
    isMember: true,
    from: '/mypage/1',
    steps: [/커뮤니티 이용 규칙/],
    back: [community, /^\/mypage\/1/],
  },
  'a second notice to the community and the news, and then the same for the first notice': {
    isMember: true,
    from: '/mypage/1',
    steps: [/커뮤니티 이용 규칙/, tab('마이페이지'), /커뮤니티 이용 규칙/],
    back: [community, /^\/mypage\/1/, /Notice/, community, /^\/mypage\/1/],
  },
  'the search in a cafe to the cafe': {
    from: '/forum/101',
    steps: ['카페에서 검색'],
    back: [/^\/forum\/101/],
  },
  'the home to the list of cafes, after a login from a cafe': {
    from: '/community/cafe',
    steps: [/^집밥 충전 연구소 완속/, '가입하기', (page) => submitLogin(page)],
    back: [/^\/community\/cafe/],
  },
};

/**
 * Leaves out the origin, so that patterns can begin with the path. Decoding keeps Korean
 * parameters readable in the trail that a failed check prints.
 */
const addressOf = (page: Page) => {
  const { pathname, search } = new URL(page.url());
  return decodeURIComponent(pathname + search);
};

for (const [name, { isMember, from, steps, back }] of Object.entries(WAYS)) {
  test(`the back button leads from ${name}`, async () => {
    const { page } = await openApp(from, isMember ? MEMBER : VISITOR);
    await whenLoaded(page);
    const trail = [];
    for (const step of steps) {
      // Read before the step, because the address may already be the new one when the step's
      // promise resolves.
      const before = page.url();
      if (typeof step === 'function') await step(page);
      else await button(page, step).click();
      // Without this wait, `addressOf` could still read the address of the previous screen, and
      // the next step could start there.
      await page.waitForURL((url) => url.href !== before);
      await whenLoaded(page);
      trail.push(addressOf(page));
    }
    for (const place of back) {
      await page.goBack();
      await whenLoaded(page);
      // The message lists the addresses that the steps really opened, joined like `/home >
      // /search`. The failed pattern alone would not tell at which step the history went another
      // way.
      assert.match(addressOf(page), place, trail.join(' > '));
    }
    // After the last expected place, one more step back must reach the blank page. A surplus entry
    // in the history would keep the tab on the site, and the wait would time out.
    await page.goBack();
    await page.waitForURL('about:blank');
  });
}

test('the back arrow of a list leads home, also after another tab was selected', async () => {
  const { page } = await openApp('/home', VISITOR);
  await button(page, /^세단 인기 차량 더보기/).click();
  await page.waitForURL(/bodyType/);
  for (const [name, address] of [
    ['탐색', /search/],
    ['홈', /bodyType/],
  ] as const) {
    // The search tab covers the list, and the home tab brings the list back instead of the home
    // itself. So the arrow is pressed on a list that was left and shown again.
    await selectTab(page, name);
    await page.waitForURL(address);
  }
  await press(page, '뒤로 가기');
  await page.waitForURL(/home$/);
  // From the home, the way back leads to the search. The list that the arrow has closed must not
  // turn up in between.
  await page.goBack();
  await page.waitForURL(/search/);
});

test('the back button leads from a list to the home, and then to the same list that a link has opened before', async () => {
  const { page } = await openApp('/priceRange/20', VISITOR);
  await whenLoaded(page);
  await logo(page);
  const more = /만원대 인기 차량 더보기$/;
  await button(page, more).click();
  for (const [address, shown] of [
    [/priceRange/, /^1 /],
    [home, more],
    [/priceRange/, /^1 /],
  ] as const) {
    // `home` allows nothing after the path, so the patterns are tested against the path without
    // its query.
    await page.waitForURL((url) => address.test(url.pathname));
    // The address can change before the screen does. A button of the screen shows that it has
    // really been drawn again.
    await button(page, shown).waitFor();
    // Runs in the last round as well, so the third step back already leaves the site, and the wait
    // after the loop has nothing left to go through.
    await page.goBack();
  }
  await page.waitForURL('about:blank');
});

test('going back to a post that was deleted on another screen shows that it is deleted', async () => {
  const { page } = await openApp('/community/13/1130', MEMBER);
  await logo(page);
  await selectTab(page, '마이페이지');
  await press(page, 'MY 활동', /다들 첫/, '게시글 메뉴', '삭제하기');
  await page.getByRole('dialog', { name: '삭제하시겠습니까?' }).getByText('삭제하기').click();
  await see(page, '삭제가 완료되었습니다.');
  // The places come in the reverse order of the visit. The entry that the link opened is older
  // than the deletion and is reached last, so it must show the notice instead of the post.
  for (const place of [/mypage/, /home/, /1130/]) {
    await page.goBack();
    await page.waitForURL(place);
  }
  await see(page, '삭제 처리된 글입니다.');
});

test('the logo leads home from a changed form after a confirmation', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  await openAccountEdit(page);
  // The confirmation depends on a changed form. If the app left without asking, `press` would find
  // no 확인.
  await field(page, '이름').fill('김바꿈');
  await logo(page);
  await press(page, '확인');
  await page.waitForURL(/home$/);
  await page.goBack();
  await page.waitForURL(/mypage/);
});

test('after a reload of the editor and a saved edit, the history contains the post only once', async () => {
  const { page } = await openApp('/community/13/1130', MEMBER);
  await press(page, '게시글 메뉴', '수정하기');
  // The editor must be open before the reload, or the reload would hit the post instead.
  await field(page, '제목').waitFor();
  // A reload drops what the app holds in memory, while the browser keeps its history entries.
  // After the edit, a single step back must still leave the site, so neither the editor nor a
  // second copy of the post may remain.
  await page.reload();
  await field(page, '제목').fill('고친 제목');
  await submitPost(page, '수정완료');
  await page.getByRole('heading', { name: '고친 제목' }).waitFor();
  await page.goBack();
  await page.waitForURL('about:blank');
});
