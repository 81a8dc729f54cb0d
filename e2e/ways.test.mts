/*
 * Opens features by their buttons, checks the address and a text of the new screen, and returns
 * through the history. `STARTS` gives a start address, an optional member and the ways to try from
 * there. The ways of one start run one after another on the same page, so each has to end on the
 * start screen for the next to find its button. At the end, the requests that the service has
 * recorded must contain no 404.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp } from './appPage.mts';
import { carPage } from './steps.mts';
import { stored } from './tour.mts';

type Text = string | RegExp;

/**
 * A button, the address of the screen that it opens, and a text on that screen or in its hosted page. The address contains the
 * parameters of the screen. The text only appears if the screen has received them correctly.
 */
type Way = [button: Text, address: RegExp, shows: Text | { hosted: Text }];

const MEMBER = 'hong@example.com';
const LOGIN = '아이디 찾기';
/**
 * Accepts any number as the type and any word as the origin, so one pattern serves the different
 * buttons that open the editor. The text of each way then tells whether the right car or grade has
 * arrived.
 */
const EDITOR = /^\/community\/write\?type=\d+&from=\w+$/;

const TO_FEATURES: Way[] = [
  [/^신차 구매 상담/, /^\/new-car-consulting-landing\?isFrom=home$/, '자동차 중개 서비스'],
  [
    /^이번 주 응모/,
    /^\/event\/DC\?eventId=911&.*eventRound=12&eventStatus=1&from=home$/,
    { hosted: '3,127명' },
  ],
  [/^카브린런/, /^\/kavrinRun\?from=home$/, '실시간 당첨현황'],
  [/^친구 초대/, /^\/invite\?from=home$/, '초대 링크 보내기'],
  ['차량비교', /^\/search\/2\/home$/, '비교할 차량 선택하기'],
  ['구매상담', /^\/Consulting$/, { hosted: '기아' }],
];

const TO_POSTS: Way[] = [
  [/^신형 프리우스/, /^\/community\/11\/\d+\?typeName=오너의 리뷰&from=home$/, '총점'],
  [/장모님이/, /^\/community\/13\/\d+\?typeName=자유주제&from=home$/, /^장모님이/],
  [
    '오너들의 리뷰!',
    /^\/community\/topic\/ownerReview\?from=home_owner_review$/,
    { hosted: '신형 프리우스' },
  ],
  ['HOT글', /^\/community\/topic\/hot\?from=home_hot$/, { hosted: '장모님이' }],
];

/** Steps that open the editor come last. At the next visit, the editor would offer the draft. */
const STARTS: [address: string, member: string | undefined, ways: Way[]][] = [
  ['/home', undefined, [...TO_FEATURES, ...TO_POSTS]],
  [
    '/home',
    MEMBER,
    [
      ...TO_FEATURES,
      ['관련글', /^\/relatedPost\?.*gradeId=1029.*from=interest_car$/, '그랜저에 대해 작성된 글입니다.'],
    ],
  ],
  [
    '/car/1029',
    MEMBER,
    [
      [/^렌트 60개월/, /^\/estimate-calculator\/1029\/rent\?from=car_detail$/, '36,930,000원'],
      ['구매 상담 신청', /^\/Consulting$/, { hosted: '2.5 프리미엄' }],
      [/^한줄평 평점/, /^\/community\/26\/\d+\?typeName=한줄평&from=car_detail$/, '조용함이 취미가 됨'],
      ['오너리뷰 쓰기', EDITOR, '2.5 프리미엄'],
    ],
  ],
  ['/car/1361', MEMBER, [[/^살까 말까/, EDITOR, '520i']]],
  ['/car/1223', MEMBER, [['전시장 후기 쓰기', EDITOR, /^기아 /]]],
  [
    '/car/1029',
    undefined,
    [
      ['구매 상담 신청', /^\/Consulting$/, { hosted: '2.5 프리미엄' }],
      ['한줄평 쓰기', /^\/emailLogin\?from=car_detail&routeName=opener$/, LOGIN],
    ],
  ],
  [
    '/relatedPost?gradeId=1038&brand=현대&model=그랜저&grade=캘리그래피&year=2024',
    MEMBER,
    [
      [/그랜저 하이브리드 6개월/, /^\/community\/11\/\d+\?.*from=interest_car_community$/, '총점'],
      ['글쓰기', EDITOR, '캘리그래피'],
    ],
  ],
  [
    '/relatedPost?gradeId=1038',
    undefined,
    [['글쓰기', /^\/emailLogin\?from=interest_car_community$/, LOGIN]],
  ],
];

/**
 * `URL` keeps Korean text percent-encoded, while the patterns contain it in plain form, as in
 * `typeName=한줄평`. A space must arrive as `%20`, because `decodeURIComponent` leaves a `+`
 * unchanged.
 */
const readable = ({ pathname, search }: URL) => decodeURIComponent(pathname + search);

/** Waits for a text on the focused screen. Covered screens stay in the document, and may contain the same text. */
async function seeInFront(page: Page, shows: Way[2]): Promise<void> {
  // The `*` excludes whatever lies inside an element with `aria-hidden=true`, at any depth.
  const inFront = page.locator(':visible:not([aria-hidden=true] *)');
  const found =
    typeof shows === 'object' && 'hosted' in shows
      ? page.locator('iframe').and(inFront).last().contentFrame().getByText(shows.hosted)
      : page.getByText(shows).and(inFront);
  // Visibility is checked again because `inFront` only selects the frame, not the texts in it.
  // `first` is needed since a locator with several matches would make `waitFor` fail.
  await found.filter({ visible: true }).first().waitFor();
}

for (const [start, member, ways] of STARTS) {
  test(`a ${member ? 'member' : 'guest'} opens other features from ${start}, and goes back`, async (context) => {
    const { page, service } = await openApp(start, { member, stored });
    // The start address is relative and needs the page's address as its base. Only the path is
    // kept, so the later waits ignore a changed query.
    const { pathname } = new URL(start, page.url());
    const place = pathname.startsWith('/car/') ? carPage(page) : page;

    for (const [name, address, text] of ways) {
      await context.test(String(name), async () => {
        // A locator looks for its element at each use, so this one also finds the button after the
        // return. `exact` matters for the strings; Playwright ignores it for patterns.
        const opener = place.getByRole('button', { name, exact: true }).first();
        await opener.click();
        await page.waitForURL((url) => url.pathname !== pathname);
        try {
          assert.match(readable(new URL(page.url())), address);
          await seeInFront(page, text);
        } finally {
          // Going back in `finally` returns to the start screen even after a failed check, so one
          // broken way doesn't make the following ones fail. `history.back` merely starts the
          // navigation, hence the wait for the path below.
          await page.evaluate(() => history.back());
        }
        await page.waitForURL((url) => url.pathname === pathname);
        await opener.waitFor();
      });
    }
    const missed = service.requests.filter(({ status }) => status === 404);
    // Comparing addresses with an empty list, instead of checking a count, prints the missed
    // addresses when the test fails.
    assert.deepEqual(
      missed.map(({ url }) => url.href),
      [],
    );
  });
}
