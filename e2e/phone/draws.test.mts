/*
 * Checks the web pages of prize draws: the address they open with, the messages the app sends
 * them, and how the back key leaves them. Tests that depend on the day set the clock at launch.
 */
import assert from 'node:assert/strict';

import { HOME, walk, walkOnAndroid } from './driver/walk';

const DRAW = { member: 'hong@example.com', link: 'kavrin://event?eventId=911&eventRound=12' };
const token = 'kavrin-member-1';

walk('the page of a draw gets the session, but a page of another host does not', async (launch, system) => {
  const phone = await launch({ ...DRAW, now: new Date('2026-03-01T12:00:00+09:00') });
  const page = await phone.page();
  assert.ok(
    page.source.url.endsWith(`/ads/benefit?eventId=911&token=${token}&eventRound=12&platform=${system}`),
  );
  assert.deepEqual(page.received(), [{ token, isMidNight: false }]);

  await page.followLink('http://www.elsewhere.localhost:8080/');
  await phone.goToBackground();
  await phone.comeToFront();
  // The first message went to the app's own page and is skipped. After the move to another host,
  // both later messages must carry null in place of the token.
  assert.deepEqual(page.received().slice(1), [
    { token: null, isMidNight: false },
    { token: null, isNextDay: true },
  ]);
});

walk('after a link has opened one draw, a push or a tap opens another', async (launch) => {
  const phone = await launch({ link: 'kavrin://event?eventId=1005' });
  assert.match((await phone.page()).source.url, /eventId=1005&token=null/);
  await phone.tap('뒤로 가기');
  await phone.goToBackground();
  await phone.tapPush({ deeplink: 'kavrin://event?eventId=911' });
  assert.match((await phone.page()).source.url, /eventId=911&token=null/);
  await phone.tap('뒤로 가기');
  await phone.tap('다음 주 응모 이벤트');
  // Decoding makes the Korean gift text comparable, and keeps the separators of the query intact.
  assert.match(
    decodeURI((await phone.page()).source.url),
    /\/notice\?eventId=912&.*&gift=캠핑 의자 세트 10명$/,
  );
});

walk('the page of a draw learns whether the user returns on the same day', async (launch) => {
  const phone = await launch({ ...DRAW, now: new Date('2026-03-01T23:59:30+09:00') });
  const page = await phone.page();
  // The flag is true for a return on the same day. Starting at 23:59:30, one second away ends
  // before midnight, and 30 more seconds reach 00:00:01, which gives false. The order matters, as
  // the clock runs on.
  for (const [absence, isNextDay] of [
    [1000, true],
    [30_000, false],
  ] as const) {
    await phone.goToBackground();
    await phone.wait(absence);
    await phone.comeToFront();
    assert.deepEqual(page.received().at(-1), { token, isNextDay });
  }
});

walkOnAndroid('the back key goes back inside the pages of a draw before it closes them', async (launch) => {
  const phone = await launch(DRAW);
  const page = await phone.page();
  await page.followLink('/ads/benefit/notice');
  await phone.pressBack();
  // The first press returns to the address the page started with, and the second closes the draw.
  assert.equal(page.url(), page.source.url);
  await phone.pressBack();
  await phone.see(HOME);
});
