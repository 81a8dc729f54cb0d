/*
 * Checks the life of a cafe from its creation to its closing, and whether lists, search results
 * and the cafe's page follow each change. The tests act as different members and read the
 * service's record of requests to see what was sent and how often. Several of them hold back,
 * refuse or lose an answer, so that the app has to cope with a result that it does not know yet.
 * The helpers wait for a form or menu to disappear, because its buttons share their names with
 * those of the next screen.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR, whenLoaded } from './appPage.mts';
import { button, confirm, field, enterCafeName, pickPhotos, press, see, submitPost } from './steps.mts';
import { createTroubledRoute } from './troubles';
import type { Route, ServiceRequest } from '../service/http';

const leaveForm = (page: Page) =>
  page.getByText('카페 정보 수정', { exact: true }).waitFor({ state: 'detached' });

/** Opens the form that changes a cafe, after its page has loaded again. */
async function manage(page: Page): Promise<void> {
  // A form that is still closing has buttons with the same names, so it must be gone before the
  // menu is opened.
  await leaveForm(page);
  await see(page, '활동점수');
  await press(page, '더보기', '수정하기');
  // The menu's entry has the same name as the button that saves the form. Without this wait, a
  // later press could hit the menu.
  await page.getByRole('dialog', { name: '메뉴' }).waitFor({ state: 'detached' });
}

const open = (address: string, member: string, overrides: Route[] = []) =>
  openApp(address, { member, stored: RETURNING_VISITOR, overrides });

async function begin(page: Page): Promise<void> {
  await press(page, '카페 만들기');
  await confirm(page, '카페 만들기');
}

test('if the changes of a cafe fail after the user has left the form, the app shows what has failed', async () => {
  const change = createTroubledRoute('PATCH v7.1/forums/:id', 'is refused');
  const { page } = await open('/forum/101', 'member18@example.com', [change.override]);
  // A placeholder until the next line, where the promise stores its own resolver at once.
  let release = () => undefined as void;
  const answer = new Promise<void>((resolve) => (release = resolve));
  // Holds back only the change. Other requests to the same address go on, so the page of the cafe
  // can still load.
  await page.route(/forums\/101$/, (route) =>
    route.request().method() === 'PATCH' ? answer.then(() => route.continue()) : route.continue(),
  );
  await manage(page);
  await field(page, '카페 소개').fill('물 한 양동이면 됩니다.');
  await press(page, '수정하기', '뒤로 가기');
  await field(page, '카페 소개').waitFor({ state: 'detached' });
  // Lets the refused answer through only now, when the form can no longer show the error.
  release();
  await see(page, /^\[카페\] 에러가 발생했습니다\.$/);
});

test('a member creates a cafe, writes into it, renames, closes and reopens it', async () => {
  const { page, service } = await open('/community/cafe', 'new@example.com');
  await see(page, '아직 가입한 카페가 없으시네요.');
  await begin(page);
  await enterCafeName(page, '새벽 세차단');
  await field(page, '카페 소개').fill('해 뜨기 전에 모여요');
  await page.getByRole('radio', { name: /^방장/ }).click();
  await press(page, '카페 만들기');
  await see(page, '게시글이 없습니다.');
  const created = await service.waitFor(
    ({ method, url }) => method === 'POST' && url.pathname === '/v7.1/forums',
  );
  // Compares the whole body, so an additional field would fail the test too. The choice of the
  // radio button arrives as enable_user 0.
  assert.deepEqual(created.body, {
    title: '새벽 세차단',
    description: '해 뜨기 전에 모여요',
    enable_user: 0,
  });

  await press(page, '글쓰기');
  await field(page, '제목').fill('첫 모임 안내');
  await field(page, '내용').fill('토요일 다섯 시');
  await submitPost(page);
  await page.getByText('작성완료').waitFor({ state: 'detached' });
  await see(page, '토요일 다섯 시');
  await press(page, '뒤로 가기');
  await button(page, /첫 모임 안내/).click();
  await press(page, '게시글 메뉴', '수정하기');
  await field(page, '제목').fill('둘째 모임 안내');
  await submitPost(page, '수정완료');
  await page.getByRole('heading', { name: '둘째 모임 안내' }).waitFor();
  await press(page, '뒤로 가기');
  // The list must show the new title after going back, although it was loaded with the old one.
  await button(page, /둘째 모임 안내/).waitFor();

  await manage(page);
  await enterCafeName(page, '아침 세차단');
  await press(page, '수정하기');
  await page.getByRole('heading', { name: '아침 세차단' }).waitFor();

  await manage(page);
  await page.getByText(/3개월마다 수정 가능/).waitFor();
  await press(page, '폐쇄하기');
  await confirm(page, '폐쇄하기');
  await see(page, '카페 폐쇄 신청이 완료되었습니다.');

  await manage(page);
  // The pattern takes ten characters for the date, four for the year, two each for month and day,
  // and two dots.
  await page.getByText(/^해당 카페는 [\d.]{10}에 폐쇄될 예정입니다\.$/).waitFor();
  // The cafe still exists until that date, so the closing can be cancelled, and the form then
  // offers it again.
  await press(page, '폐쇄 취소하기');
  await confirm(page, '취소하기');
  await see(page, '카페 폐쇄가 취소되었습니다.');
  await manage(page);
  await button(page, '폐쇄하기').waitFor();
  await press(page, '뒤로 가기');

  await button(page, /둘째 모임 안내/).click();
  await press(page, '게시글 메뉴', '삭제하기');
  // Searches inside the question, because the menu entry that opened it has the same text.
  await page.getByRole('dialog', { name: '삭제하시겠습니까?' }).getByText('삭제하기').click();
  await see(page, '게시글이 없습니다.');
});

test('a cafe that the member has left, reported or deleted is missing in the list of joined cafes after going back', async () => {
  const { page } = await open('/community/cafe', 'hong@example.com');
  // The heading contains the number of joined cafes, so waiting for it also waits until the list
  // is up to date.
  const joined = (count: number) => page.getByRole('heading', { name: `내 카페 ${count}` }).waitFor();
  await press(page, '모두보기');
  await joined(10);

  await press(page, /^집밥 충전 연구소/);
  await see(page, '826');
  await press(page, '더보기', '탈퇴하기');
  // The number of members falls by one, from 826 to 825, before the test goes back to the list.
  await see(page, '825');
  await press(page, '뒤로 가기');
  await joined(9);

  await press(page, /^세차하는 사람들/, '더보기', '신고하기', '카페 신고하기');
  await see(page, '신고되었습니다.');
  // No press of the back button comes before this, so the app must return to the list by itself
  // after the report.
  await joined(8);

  await press(page, /^방장 첫 차 사는 날/);
  await manage(page);
  await press(page, '폐쇄하기');
  await confirm(page, '폐쇄하기');
  // This cafe is deleted at once, unlike the one in the test above, which only receives a date.
  await see(page, '카페가 삭제되었습니다.');
  await joined(7);

  await press(page, '뒤로 가기');
  await see(page, '카페 인기글');
  await see(page, '7');
});

test('the page of a cafe reloads once after a new post, and once after a change of the cafe', async () => {
  const { page, service } = await open('/forum/101', 'member18@example.com');
  // Empties the service's record while reading it, so each call counts only the requests since the
  // previous one. It waits for the page first, or a late request would slip into the next count.
  async function countLoads(): Promise<number> {
    await whenLoaded(page);
    const requests = service.requests.splice(0);
    return requests.filter(({ method, url }) => method === 'GET' && url.pathname === '/v7.1/forums/101')
      .length;
  }
  await see(page, '활동점수');
  assert.equal(await countLoads(), 1);

  await press(page, '글쓰기');
  await field(page, '제목').fill('첫 모임 안내');
  await field(page, '내용').fill('토요일 다섯 시');
  await submitPost(page);
  await page.getByText('작성완료').waitFor({ state: 'detached' });
  await see(page, '토요일 다섯 시');
  await whenLoaded(page);
  await press(page, '뒤로 가기');
  await button(page, /첫 모임 안내/).waitFor();
  // This count covers writing the post, reading it and coming back, and all of that together may
  // load the cafe only once.
  assert.equal(await countLoads(), 1);

  await manage(page);
  await field(page, '카페 소개').fill('물 한 양동이면 됩니다.');
  await press(page, '수정하기');
  await see(page, '물 한 양동이면 됩니다.');
  assert.equal(await countLoads(), 1);
});

test('the form of a cafe is filled in again after a jump forward in the history', async () => {
  const { page } = await open('/community/cafe', 'hong@example.com');
  const introduction = field(page, '카페 소개');
  await press(page, '모두보기', /^방장 첫 차 사는 날/);
  await manage(page);
  await introduction.waitFor();
  const text = await introduction.inputValue();
  // An empty text would let the comparison below succeed with any empty field.
  assert.notEqual(text, '');
  // The entries are the list, the cafe and the form. Two steps back skip the cafe, and two steps
  // forward open the form without passing through it again.
  await page.evaluate(() => history.go(-2));
  await introduction.waitFor({ state: 'detached' });
  await page.evaluate(() => history.go(2));
  await page.waitForFunction(
    (value) => [...document.querySelectorAll('textarea')].some((one) => one.value === value),
    text,
  );
});

test('the results of a search for cafes show a changed cafe, and lose a deleted one', async () => {
  const { page } = await open('/community/cafe', 'hong@example.com');
  await press(page, '검색');
  await page.locator('input:focus').fill('첫 차');
  await page.keyboard.press('Enter');
  await press(page, /첫 차 사는 날/);
  await manage(page);
  await field(page, '카페 소개').fill('첫 차를 사고 나서도 모입니다.');
  await press(page, '수정하기');
  // The form has a back button of its own, so the next press must wait until it is gone.
  await leaveForm(page);
  await press(page, '뒤로 가기');
  // Finds the cafe by its new introduction, which shows that the results were updated and not just
  // kept.
  await press(page, /첫 차를 사고 나서도 모입니다/);
  await manage(page);
  await press(page, '폐쇄하기');
  await confirm(page, '폐쇄하기');
  await see(page, '카페가 삭제되었습니다.');
  await button(page, /첫 차를 사고 나서도 모입니다/).waitFor({ state: 'detached' });
});

test('the back button leads from the search in a cafe to the cafe', async () => {
  const { page } = await open('/forum/101', 'hong@example.com');
  await press(page, '카페에서 검색');
  await page.locator('input:focus').fill('동전');
  await page.keyboard.press('Enter');
  await see(page, '1건');
  // One press must lead from the results straight to the cafe, without stopping at an empty
  // search.
  await page.goBack();
  await page.waitForURL('**/forum/101');
  await see(page, '활동점수');
});

test('the form of a cafe waits for the upload of a picture, and keeps the previous picture if an upload fails', async () => {
  // Nothing is wrong at first. Setting the trouble later changes how the same route answers the
  // next upload.
  const { override, state } = createTroubledRoute('POST v7.1/forums/thumbnail');
  let arrive = () => undefined as void;
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  // Delays the normal handling until arrive is called. From then on the promise is settled, and
  // later uploads pass without a wait.
  const upload = {
    ...override,
    handle: (request: ServiceRequest) => arrival.then(() => override.handle(request)),
  };
  const { page, service } = await open('/forum/115', 'hong@example.com', [upload]);
  const isComing = page.getByLabel('사진 올리는 중');
  const readPicture = () => button(page, '카페 사진 선택').locator('img').getAttribute('src');
  await manage(page);
  await pickPhotos(page, '카페 사진 선택', 1);
  await isComing.waitFor();
  // Saving must be refused while the picture is on its way, and cancelling the question about
  // leaving must keep the form open.
  await press(page, '수정하기');
  await see(page, /사진을 올리고 있습니다/);
  await press(page, '뒤로 가기', '취소');
  arrive();
  await isComing.waitFor({ state: 'detached' });
  const first = await readPicture();

  state.trouble = 'never arrives';
  await pickPhotos(page, '카페 사진 선택', 1);
  await see(page, /이미지가 등록되지 않았습니다/);
  // The failed upload must leave the source of the first picture in place.
  assert.equal(await readPicture(), first);

  await press(page, '수정하기');
  await see(page, '카페 정보가 수정되었습니다.');
  const { body } = await service.waitFor(({ method }) => method === 'PATCH');
  // Only the picture has changed, so the request must not contain the name or the introduction.
  assert.deepEqual(Object.keys(body as object), ['id_image']);
});

const createAgain = (page: Page) => press(page, '카페 만들기');
async function comeBack(page: Page): Promise<void> {
  // Loads the page anew, so the form and its memory of the attempt are gone. The app then has to
  // find the cafe when the name is checked.
  await page.goto(new URL('/community/cafe', page.url()).href);
  await begin(page);
  await field(page, '카페 이름').fill('새벽 세차단');
  await press(page, '중복 확인');
}

for (const [name, goOn] of [
  ['next press', createAgain],
  ['check of its name after a reload', comeBack],
] as const)
  test(`if the answer to the creation of a cafe is lost, the app finds the cafe at the ${name}`, async () => {
    const creation = createTroubledRoute('POST v7.1/forums', 'answer is lost');
    const look = createTroubledRoute('GET v7.2/forums/user-forum/joined');
    // The list of joined cafes works until the creation is sent and fails from then on. The app
    // therefore cannot look up whether the cafe exists, and has to say that it does not know.
    function createUnnoticed(request: ServiceRequest) {
      look.state.trouble = 'is refused';
      return creation.override.handle(request);
    }
    const { page, service } = await open('/community/cafe', 'new@example.com', [
      { ...creation.override, handle: createUnnoticed },
      look.override,
    ]);
    await press(page, '카페 만들기');
    await confirm(page, '카페 만들기');
    await enterCafeName(page, '새벽 세차단');
    await field(page, '카페 소개').fill('해 뜨기 전에 모여요');
    await press(page, '카페 만들기');
    await see(page, /처리되었는지 확인하지 못했습니다/);

    // The list must work again before the next attempt, since the app has to find the existing
    // cafe this time.
    look.state.trouble = undefined;
    await goOn(page);
    await see(page, /이미 등록된 카페가 있습니다/);
    await press(page, '확인하기');
    await page.getByRole('heading', { name: '새벽 세차단' }).waitFor();
    const creations = service.requests.filter(
      ({ method, url }) => method === 'POST' && url.pathname === '/v7.1/forums',
    );
    // A second request would mean that the app had sent the creation again instead of finding the
    // first cafe.
    assert.equal(creations.length, 1);

    // The user has seen the first cafe, so the app must not ask about it again.
    creation.state.trouble = undefined;
    await page.goto(new URL('/community/cafe', page.url()).href);
    await begin(page);
    await enterCafeName(page, '저녁 세차단');
    await field(page, '카페 소개').fill('해 진 뒤에 모여요');
    await press(page, '카페 만들기');
    await see(page, '카페가 만들어졌습니다.');
  });
