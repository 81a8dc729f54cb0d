/*
 * Checks what hosted pages can do in the app around them, and what the app tells them.
 * `openHostedPage` opens the app with such a page in an iframe, `waitForHostedPage` returns its
 * frame, and the tests then press buttons in it or send messages to the app. The result is read
 * from the header, the dialogs and the address of the app. Pages on the `elsewhere` hosts stand
 * for other companies: they must get no session, and the app must ignore their messages. Answers
 * in `overrides` make pages slow, endless or broken.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Frame, Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { waitForHostedPage, openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { until } from './patience.mts';
import { answerWithHtml, answerWithData, createRoute, refuse } from '../service/http';

const MEMBER = 'hong@example.com';

/**
 * The quotes around the target are part of the search. Without them, `webview` would also match a
 * message that merely has a `webviewUrl`.
 */
const press = (frame: Frame, target: string) => frame.locator(`[data-message*='"${target}"']`).last().click();

/**
 * Waits until the app has handed over its data. Otherwise a check that there is no token in it
 * could succeed simply because nothing has arrived yet.
 */
const readHanded = async (frame: Frame) => {
  await frame.getByText('orvikDeviceId').last().waitFor();
  return frame.locator('#handed').innerText();
};

test('only pages of the service receive the session', async () => {
  const { page } = await openHostedPage('/sell-my-car', { member: MEMBER });
  const own = await waitForHostedPage(page, 'sell-my-car');
  assert.match(own.url(), /\?token=kavrin-member-1$/);
  assert.match(await readHanded(own), /"token":"kavrin…"/);

  // The link leads the same iframe to another host, so what the app hands over has to depend on
  // the page that is shown now.
  await own.getByText('다른 회사 페이지').click();
  const other = await waitForHostedPage(page, 'elsewhere');
  const handed = await readHanded(other);
  // The other page does get an answer from the app, but with null in place of the token.
  assert.match(handed, /"token":null/);
  assert.doesNotMatch(handed, /kavrin…/);
});

test("a page of another host shows the host as its title, and can't read the session", async () => {
  const { page } = await openHostedPage('http://www.elsewhere.localhost:PORT/sell-my-car', {
    member: MEMBER,
  });
  const other = await waitForHostedPage(page, 'elsewhere');
  await page.getByRole('heading', { name: /…\S+\.localhost:\d+$/ }).waitFor();
  assert.equal(await page.getByRole('banner').count(), 0);
  // The two hosts have different origins, so the browser itself refuses the access.
  await assert.rejects(
    other.evaluate(() => window.parent.localStorage.length),
    /SecurityError/,
  );
  // Looks for the token in the address as well as in the data, both in full and in the short form
  // that the page displays.
  assert.doesNotMatch(other.url() + (await readHanded(other)), /kavrin(-member|…)/);
});

test('after going back to a page of another host, the title is that host again', async () => {
  let visits = 0;
  const overrides = [
    createRoute('web', 'GET', 'form', () => {
      visits += 1;
      // When the page loads for the second time, it never finishes loading.
      return answerWithHtml(`<a href="javascript:location = 'http://www.kavrin.localhost:' + location.port + '/event'">Go</a>
        ${visits > 1 ? '<img src="/endless">' : ''}`);
    }),
    createRoute('web', 'GET', 'endless', () => new Promise<never>(() => undefined)),
  ];
  const { page } = await openHostedPage('http://www.elsewhere.localhost:PORT/form', {
    title: '본인확인',
    overrides,
  });
  const host = page.getByRole('heading', { name: /…\S+\.localhost:\d+$/ });
  // Looks for the frame by its address alone, since on the second visit the page never finishes
  // loading. The next page belongs to the service, so the title given at the start must appear
  // again.
  const goOn = async () => {
    await (
      await until(
        () => page.frames().find((one) => one.url().endsWith('/form')),
        () => 'No form',
      )
    )
      .getByText('Go')
      .click();
    await page.getByRole('heading', { name: '본인확인' }).waitFor();
  };
  await host.waitFor();
  await goOn();
  await page.getByRole('button', { name: '뒤로 가기' }).click();
  // The page is now loading for the second time and will not finish. The host must appear as the
  // title all the same.
  await host.waitFor();
  await goOn();
  // The second time, go back through the browser's history instead of the arrow.
  await page.evaluate(() => history.back());
  await host.waitFor();
});

test('a page of another host does not keep the title of the previous page', async () => {
  const overrides = [createRoute('web', 'GET', 'form', () => answerWithHtml('<p>Form</p>'))];
  const { page } = await openHostedPage('/event', { title: '본인확인', overrides });
  await page.getByRole('heading', { name: '본인확인' }).waitFor();
  const own = await waitForHostedPage(page, '/event');
  await own.evaluate(() => location.assign(`http://www.elsewhere.localhost:${location.port}/form`));
  // The given title may only stand above pages of the service. Otherwise the other company's form
  // would look like a part of the app.
  await page.getByRole('heading', { name: '본인확인' }).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: '뒤로 가기' }).click();
  await page.getByRole('heading', { name: '본인확인' }).waitFor();
});

test("a page of another host that was opened from a car's page does not receive the viewed cars, and shows its host instead of the logo", async () => {
  const { page } = await openApp('/car/7', { stored: RETURNING_VISITOR });
  const car = await waitForHostedPage(page, 'car-detail/7');
  await car.evaluate(() => location.assign(`http://www.elsewhere.localhost:${location.port}/event`));
  const other = await waitForHostedPage(page, 'elsewhere');
  await page.getByRole('heading', { name: /…\S+\.localhost:\d+$/ }).waitFor();
  await page.getByRole('banner').waitFor({ state: 'detached' });
  // Wait until nothing more is going on. A list of viewed cars that arrived late would otherwise
  // be missed.
  await whenIdle(page);
  assert.doesNotMatch(await other.locator('body').innerText(), /viewedCarGradeIdList/);
  await page.getByRole('button', { name: '뒤로 가기' }).click();
  await waitForHostedPage(page, 'car-detail/7');
  await page.getByRole('heading', { name: /localhost/ }).waitFor({ state: 'detached' });
  await page.getByRole('banner').waitFor();
});

test('the app handles the messages of its own pages, and ignores those of other hosts', async () => {
  const { page } = await openHostedPage('/event');
  await press(await waitForHostedPage(page, '/event'), 'toast');
  await page.getByText('신청이 저장되었습니다.').waitFor();

  const foreign = await openHostedPage('http://www.kavrin.elsewhere.localhost:PORT/a.html');
  const frame = await waitForHostedPage(foreign.page, 'elsewhere');
  // Listens in the window of the app, to learn when the message has arrived. The promise is
  // wrapped in an object because `evaluateHandle` would wait for a bare one, and the button is
  // only pressed afterwards.
  const message = await foreign.page.evaluateHandle(() => ({
    arrival: new Promise((done) =>
      addEventListener('message', ({ data }) => String(data).includes('"toast"') && done(true)),
    ),
  }));
  await press(frame, 'toast');
  await message.evaluate(({ arrival }) => arrival);
  // The message has arrived by now. Give the app time to react before checking that it hasn't.
  await whenIdle(foreign.page);
  assert.equal(await foreign.page.getByText('신청이 저장되었습니다.').count(), 0);
});

test('a script in an outside link does not run inside the app', async () => {
  const { page } = await openHostedPage('javascript:parent.document.title="taken.over"');
  await page.getByRole('button', { name: '구매상담' }).waitFor();
  await whenLoaded(page);
  // The only frame is the app itself, so no iframe was made for the address.
  assert.equal(page.frames().length, 1);
  assert.notEqual(await page.title(), 'taken.over');
});

test('a message with an address that is no text opens a blank screen', async () => {
  const { page } = await openHostedPage('/event');
  // The number 7 stands where the app expects text. Treating it as text could throw an error and
  // take down the whole app.
  await openScreenFromPage(page, 'Web', { url: 7 });
  await page.locator('iframe').waitFor({ state: 'detached' });
  await whenIdle(page);
  // The button belongs to the app, and shows that it still works around the blank screen.
  assert.ok(await page.getByRole('button', { name: '구매상담' }).isVisible());
});

test('the back arrow goes back inside a hosted page first, and then leaves the screen', async () => {
  const { page } = await openHostedPage('/event');
  await press(await waitForHostedPage(page, '/event'), 'webview');
  const inner = await waitForHostedPage(page, 'customer-service');
  await inner.getByText('다음 단계').click();
  await inner.getByText('다른 회사 페이지').click();
  await waitForHostedPage(page, 'elsewhere');

  // Screens lie above each other and each can have an arrow, so take the last. The locator
  // searches again for every click, so it also fits after a screen has closed.
  const arrow = page.getByRole('button', { name: '뒤로 가기' }).last();
  await arrow.click();
  await waitForHostedPage(page, 'customer-service#2');
  await arrow.click();
  await waitForHostedPage(page, /customer-service$/);
  await arrow.click();
  // The third press finds no more entries of the hosted page, so it closes the screen. The event
  // page's own address is encoded inside that of the app, hence `%2F`.
  await page.waitForURL(/%2Fevent\//);
});

test('a hosted page that closes itself leaves no history entries behind', async () => {
  const { page } = await openHostedPage('/event');
  await press(await waitForHostedPage(page, '/event'), 'webview');
  const inner = await waitForHostedPage(page, 'customer-service');
  // Adds an entry to the history inside the hosted page.
  await inner.getByText('다음 단계').click();
  await inner.getByText('현재 위치 /customer-service#2').waitFor();
  await press(inner, 'cashbackGoBack');
  // Closing must skip both entries, the one with `#2` and the one without. If one were left, the
  // app would still be at the customer service.
  await page.waitForURL(/%2Fevent\//);
});

test('hosted pages can change the header, ask for a login and open screens', async () => {
  const { page } = await openHostedPage('/event');
  const frame = await waitForHostedPage(page, '/event');
  await press(frame, 'setTitle');
  await page.getByRole('heading', { name: '바뀐 제목' }).waitFor();
  await frame.getByRole('button', { name: '헤더 숨기기' }).click();
  await page.getByRole('heading', { name: '바뀐 제목' }).waitFor({ state: 'detached' });

  await press(frame, 'login');
  const notice = page.getByRole('dialog');
  await notice.getByText('이벤트 서비스는 카브린 회원에게').waitFor();
  // This notice is only confirmed. The one after it is followed to the login form.
  await notice.getByRole('button', { name: '확인' }).click();
  await notice.waitFor({ state: 'detached' });

  await press(frame, 'sellMyCarLogin');
  await page.getByText('카브린 내차팔기 신청은 로그인 후 가능합니다.').waitFor();
  await page.getByRole('button', { name: '로그인' }).click();
  await page.waitForURL('**/emailLogin**');
});

test('a slow page without the script for the app is not reloaded or closed', async () => {
  const { page } = await openHostedPage('/teams/slow');
  const frame = await waitForHostedPage(page, 'teams/slow');
  // The app also sends a request of its own to find out if the page exists. The host refuses it.
  const refusal = page.waitForEvent('requestfailed', (request) => request.method() === 'HEAD');
  await frame.getByLabel('이름').fill('홍길동');
  await refusal;
  // The app adds a second iframe for a while. Only look at the input after that has gone, when the
  // app has made up its mind about the page.
  await page.locator('iframe').nth(1).waitFor({ state: 'attached' });
  await page.locator('iframe').nth(1).waitFor({ state: 'detached' });
  await whenIdle(page);
  // A reload would have emptied the field.
  assert.equal(await frame.getByLabel('이름').inputValue(), '홍길동');
});

test('a visible page stays open while its pictures are loading, even if the host answers no other request', async () => {
  const never = () => new Promise<never>(() => undefined);
  const overrides = [
    createRoute('web', 'GET', 'album', () => answerWithHtml('<input aria-label="이름"><img src="/picture">')),
    createRoute('web', 'GET', 'picture', never),
  ];
  // Runs before the page opens, so that the app's timers use the clock of the test from the start.
  const prepare = async (page: Page) => {
    await page.clock.install();
    // The app asks with a HEAD request if the page exists. That one is left without an answer,
    // while the request for the page itself goes through.
    await page.route('**/album', (route) =>
      route.request().method() === 'HEAD' ? never() : route.continue(),
    );
  };
  const { page } = await openHostedPage('/album', { overrides, prepare });
  const name = page.locator('iframe').contentFrame().getByLabel('이름');
  await name.fill('홍길동');
  // Start waiting before the clock moves, or the request could be missed.
  const question = page.waitForRequest((request) => request.method() === 'HEAD');
  await page.clock.runFor(6000);
  await question;
  // Let another 6 seconds pass without an answer. The app must not take the silence to mean that
  // the page is broken.
  await page.clock.runFor(6000);
  await whenIdle(page);
  assert.equal(await name.inputValue(), '홍길동');
});

test('a focused page can open a screen while its own dialog is open', async () => {
  const { page } = await openHostedPage('/event');
  const frame = await waitForHostedPage(page, '/event');
  const messages = [{ target: 'consultingComplete' }, { target: 'calculator', gradeId: 1029 }];
  await frame.evaluate(
    (texts) => texts.forEach((text) => parent.postMessage(text, '*')),
    [JSON.stringify(messages[0])],
  );
  // This dialog comes from the page's own message. So it must not count as a cover that stops the
  // page from opening a screen.
  await page.getByRole('alertdialog').waitFor();
  await frame.evaluate((text) => parent.postMessage(text, '*'), JSON.stringify(messages[1]));
  // The first letter is left out so that the pattern fits it in either case.
  await page.waitForURL(/alculator/);
});

test("a covered page can't open or close a screen, but can change its own title", async () => {
  const { page } = await openHostedPage('/event');
  const below = await waitForHostedPage(page, '/event');
  const post = (frame: Frame, message: object) =>
    frame.evaluate((text) => parent.postMessage(text, '*'), JSON.stringify(message));
  // Swaps the name in the page's own address, which keeps the host and the port.
  const webview = { target: 'webview', webviewUrl: below.url().replace('event', 'customer-service') };
  // Sends the message twice at once. The first one opens a screen above the page, so the second
  // comes from a covered page and must have no effect.
  await below.evaluate(
    (text) => [1, 2].forEach(() => parent.postMessage(text, '*')),
    JSON.stringify(webview),
  );
  const above = await waitForHostedPage(page, 'customer-service');
  // If the app obeyed this, it would close the screen above, which the user is looking at.
  await post(below, { target: 'back' });
  await post(below, { target: 'sellMyCarLogin' });
  await post(below, { target: 'setTitle', title: '새 제목' });
  await whenIdle(page);
  // The request for a login would have opened a dialog.
  assert.equal(await page.getByRole('alertdialog').count(), 0);
  await post(above, { target: 'back' });
  // One step back leads to the event page, so the doubled message has opened only one screen.
  await page.waitForURL(/%2Fevent\//);
  await page.getByRole('heading', { name: '새 제목' }).waitFor();
});

test('the back arrow leaves a page that has redirected to another one', async () => {
  const { page } = await openHostedPage('/teams/moved');
  await waitForHostedPage(page, 'teams/parts');
  await whenLoaded(page);
  await page.getByRole('button', { name: '뒤로 가기' }).click();
  // One press leads home. If the address that redirects had stayed in the history, the arrow would
  // only lead to the same page again.
  await page.waitForURL(/\/home/);
});

test('a page of another host that never finishes loading does not keep the title of the previous page', async () => {
  const overrides = [
    createRoute('web', 'GET', 'form', () => answerWithHtml('<img src="/endless">')),
    createRoute('web', 'GET', 'endless', () => new Promise<never>(() => undefined)),
  ];
  const { page } = await openHostedPage('/event', { title: '본인확인', overrides });
  const title = page.getByRole('heading', { name: '본인확인' });
  await title.waitFor();
  await (
    await waitForHostedPage(page, '/event')
  ).evaluate(() => location.assign(`http://www.elsewhere.localhost:${location.port}/form`));
  // The new page never fires its `load` event, so the old title has to go without it.
  await title.waitFor({ state: 'detached' });
});

test('a member can enter an event once, and a guest is asked to log in', async () => {
  const finish = async (frame: Frame) => {
    for (const box of await frame.getByRole('checkbox').all()) await box.check();
    await frame.getByRole('button', { name: '점검 마치고 응모하기' }).click();
  };
  const visit = await openHostedPage('/ads/winter-check');
  await finish(await waitForHostedPage(visit.page, 'winter-check'));
  await visit.page.getByText('이벤트 서비스는 카브린 회원에게').waitFor();

  // Starts the app anew as a member, since the first visit was that of a guest.
  const { page } = await openHostedPage('/ads/winter-check', { member: MEMBER });
  await finish(await waitForHostedPage(page, 'winter-check'));
  await page.getByText('응모되었어요.').waitFor();
  // The reload clears what the page remembers. That the member has entered must then come from the
  // service.
  await page.reload();
  const entered = (await waitForHostedPage(page, 'winter-check')).getByRole('button', {
    name: '신청 완료',
    exact: true,
  });
  await entered.waitFor();
  assert.equal(await entered.isDisabled(), true);
});

test('a dialog that a hosted page opens shows no focus ring until a key is pressed', async () => {
  const { page } = await openHostedPage('/event');
  await press(await waitForHostedPage(page, '/event'), 'cashbackPopup');
  await page.getByRole('button', { name: '확인' }).waitFor();
  // Reads the outline of whatever has the focus. It is `none` if no ring is drawn.
  const getRing = () => page.evaluate(() => getComputedStyle(document.activeElement!).outlineStyle);
  assert.equal(await getRing(), 'none');
  await page.keyboard.press('Tab');
  assert.notEqual(await getRing(), 'none');
});

test('messages with wrong values do not crash the app', async () => {
  const { page } = await openHostedPage('/event');
  const post = async (address: string, message: object) =>
    (await waitForHostedPage(page, address)).evaluate(
      (text) => window.parent.postMessage(text, '*'),
      JSON.stringify(message),
    );
  // Here and in the next message, an object stands where the app expects text.
  await post('/event', { target: 'toast', message: { text: '안내' } });
  await post('/event', { target: 'setTitle', title: { text: '제목' } });
  await openScreenFromPage(page, 'NonUsedAudi', {});
  // The message names the screen but not the car, so the detail page has to open without a number.
  await post('non-used-audi', { target: 'navigation', navigationData: { stack: 'NonUsedAudiDetail' } });
  const detail = await waitForHostedPage(page, 'non-used-audi/detail');
  await detail.getByRole('button', { name: '뒤로 가기' }).click();
  await page.waitForURL('**/NonUsedAudi');
});

test('the page of a certified used car opens the consultation about that car', async () => {
  const { page } = await openHostedPage('/event', { member: MEMBER });
  await openScreenFromPage(page, 'NonUsedAudi', { from: 'brand' });
  await press(await waitForHostedPage(page, /non-used-audi$/), 'NonUsedAudiDetail');
  const detail = await waitForHostedPage(page, 'non-used-audi/detail/7');
  await press(detail, 'consulting');
  const consulting = await waitForHostedPage(page, 'consulting/8');
  assert.match(consulting.url(), /\?token=kavrin-member-1$/);
  await press(consulting, 'goBack');
  await page.getByRole('dialog', { name: '인증 중고차 상담' }).waitFor({ state: 'detached' });
  // Closing the consultation must leave the page of the car open below it.
  assert.equal(await page.getByTitle('인증 중고차').last().isVisible(), true);
});

test('a cashback application that fails shows a message, and can be sent again', async () => {
  // The route reads this anew for each request. So the same page first gets an error, and a
  // success once it is changed.
  let isDown = true;
  const overrides = [
    createRoute('web', 'POST', 'applications', () =>
      isDown ? refuse(500, '점검 중') : answerWithData(true),
    ),
  ];
  const { page } = await openHostedPage('/event', { member: MEMBER, overrides });
  await openScreenFromPage(page, 'AutoCashbackConsulting', {});
  const form = await waitForHostedPage(page, 'auto-cashback');
  await form.getByLabel('한 번에 결제할게요').check();
  const apply = form.getByRole('button', { name: '상담 신청하기' });
  await apply.click();
  await page.getByText('신청하지 못했어요. 잠시 후 다시 시도해 주세요.').waitFor();
  isDown = false;
  // The form must still be filled in and its button usable, because nothing is entered again.
  await apply.click();
  await page.getByRole('dialog', { name: '오토캐시백 상담 신청 완료' }).waitFor();
});

test('a finished cashback consultation offers to sell the old car', async () => {
  const { page } = await openHostedPage('/event');
  await openScreenFromPage(page, 'AutoCashback', { from: 'estimate' });
  await press(await waitForHostedPage(page, 'auto-cashback'), 'consultSuccess');
  await page.getByRole('button', { name: '내차팔기 신청하기' }).click();
  // A guest has no session, so the address says `null` where a member's token would be.
  await waitForHostedPage(page, /sell-my-car\?token=null$/);
  // The offer has to replace the consultation, not just cover it.
  assert.equal(
    page.frames().some((frame) => frame.url().includes('auto-cashback')),
    false,
  );
});

for (const [route, params, said] of [
  ['NonUsedAudi', {}, '에러가 발생했습니다.'],
  ['Web', { url: 'http://www.kavrin.elsewhere.localhost/closed' }, '현재 접속이 원활하지 않아요..'],
] as const) {
  test(`a page of ${route} that cannot be loaded shows a message`, async () => {
    const { page } = await openHostedPage('/event');
    // Set up only after the event page has opened, since that page is needed to open the next
    // screen. The pattern fits the pages of both rows.
    await page.context().route(/non-used-audi|closed/, (request) => request.abort());
    await openScreenFromPage(page, route, params);
    await page.getByText(said).waitFor();
  });
}

test('offline, a message with a picture replaces a hosted page, and its button leads home', async () => {
  const { page } = await openApp('/home', { stored: RETURNING_VISITOR });
  const fetched = (name: string) =>
    page.waitForEvent('requestfinished', (request) => request.url().includes(name));
  // Offline nothing more can be fetched. So the picture and the code of the screen must have
  // arrived before.
  await Promise.all([fetched('error_timeout'), fetched('WebScreen')]);
  await page.context().setOffline(true);
  // Offline the page can't be reloaded. But going back in the browser's history still opens another screen of the app.
  await page.evaluate(
    (address) => {
      // `pushState` alone doesn't tell the app about a new address, but going back does. So add
      // the address and one more entry, and then return from the second to the first.
      for (const entry of [address, '/']) history.pushState({}, '', entry);
      history.back();
    },
    `/web/${btoa('http://www.kavrin.localhost/event')}/이벤트`,
  );
  await page.getByText('현재 접속이 원활하지 않아요..').waitFor();
  const isPictureShown = () =>
    [...document.images].some(({ src, naturalWidth }) => src.includes('error_timeout') && naturalWidth > 0);
  // An image that failed to load has a width of 0, so this also proves that the picture came from
  // what was fetched before.
  await page.waitForFunction(isPictureShown);
  await page.getByRole('button', { name: '다시 시도하기' }).click();
  // There is still no connection, so the button leads to the home with a message about the
  // network.
  await page.getByText('네트워크 연결 불가').waitFor();
  await page.waitForURL('**/home');
});
