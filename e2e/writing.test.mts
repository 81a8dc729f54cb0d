/*
 * Writes, edits and deletes posts in the app, and checks both the screen and what the service has
 * received. Much of it is about drafts and about requests that are late, lost or refused. Such
 * trouble is made in two places: `page.route` holds or stops a request in the browser, while the
 * overrides from `troubles` act in the service, which may have made the change already. Tests
 * often reload or open the editor's address again, as this shows which text is offered as a draft.
 * Helpers that hold something return or set a function, which the test must call to let it go on.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, delayUntilOthersAnswered, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import { signInAgain, submitLogin } from './signIn.mts';
import {
  button,
  chooseInSheet,
  chooseCar,
  field,
  fillLongReview,
  LONG_TEXT,
  pickPhotos,
  press,
  rate,
  see,
  sendFromOtherDevice,
  setTabHidden,
  submitPost,
} from './steps.mts';
import { holdFirstAnswer, loseFirstAnswer, createTroubledRoute, type Trouble } from './troubles';
import { createRoute, refuse } from '../service/http';
import { endSessions } from '../service/members';
import type { Service } from '../service/server';

/**
 * The path has to match as a whole, so a draft that is saved at `/v7/community/13/temp` doesn't
 * count as the post. The type of the body is a mere assertion: a value that was sent as a number,
 * such as `id_forum`, is still a number.
 */
const postedTo = async (service: Service, topic: number) =>
  (await service.waitFor(({ method, url }) => method === 'POST' && url.pathname === `/v7/community/${topic}`))
    .body as Record<string, string>;

/**
 * Holds back what the app reads of the member's draft on the server, until the test calls the returned function. If there is
 * a post on the device, the app doesn't wait long for that. So a test should have its draft only on the server.
 */
async function holdDraftAnswers(page: Page): Promise<() => void> {
  // A promise runs its executor at once, so `release` is already the real function when it is
  // returned. Once it is called, later requests pass without delay. The route ignores the method,
  // so deleting a draft waits as well, but saving one at `/13/temp` does not match.
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/v7/community/temp', (route) => isReleased.then(() => route.continue()));
  return release;
}

/** Saves a draft on the server, as another device of the member would. */
const saveDraftOnOtherDevice = (service: Service, title: string) =>
  sendFromOtherDevice(service, MEMBER.member, 'POST', '/v7/community/13/temp', {
    community: { selectedTopicType: 13, draftId: 1, inputData: { title } },
    selectionList: {},
  });

test('a photo and a link are inserted at the cursor, and the post keeps their order', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  await field(page, '제목').fill('제주 다녀왔어요');
  await field(page, '내용').pressSequentially('첫날둘째날');
  // The text has five syllables. Three steps to the left put the cursor between 첫날 and 둘째날, where
  // the photo then splits it into two texts.
  for (let step = 0; step < 3; step += 1) await page.keyboard.press('ArrowLeft');
  await pickPhotos(page, '사진 첨부', 1);
  await button(page, '사진 삭제').waitFor();

  // The last field is the text behind the photo. Typing at its end turns 둘째날 into 둘째날 코스, which
  // the check of the blocks expects.
  await field(page, '내용').last().click();
  await page.keyboard.press('End');
  await page.keyboard.type(' 코스');
  await button(page, '링크 첨부').click();
  await field(page, '링크').fill('example.com/jeju-drive');
  // Holds back the click until the text of 확인 has turned white. `getComputedStyle` returns colours
  // in the form `rgb(...)`, so the comparison needs exactly this spelling.
  await page.waitForFunction(() =>
    [...document.querySelectorAll('div')].some(
      (node) => node.textContent === '확인' && getComputedStyle(node).color === 'rgb(255, 255, 255)',
    ),
  );
  await button(page, '확인').click();
  await page.getByText('제주 해안도로 드라이브 코스 정리').waitFor();
  await button(page, '내용 입력').click();
  await page.keyboard.type('끝');
  await submitPost(page);

  // The order of the parts travels as JSON in `extra`. A block without `content`, such as the
  // photo, is represented by its type, so a single list checks texts and insertions together.
  const blocks: { type: string; content?: string }[] = JSON.parse((await postedTo(service, 13)).extra!);
  assert.deepEqual(
    blocks.map(({ type, content }) => content ?? type),
    ['첫날', 'image', '둘째날 코스', 'link', '끝'],
  );

  await button(page, '게시글 메뉴').waitFor();
  // The parts are to be measured in the published post, so the editor has to be gone first.
  await field(page, '제목').waitFor({ state: 'detached' });
  const parts = [
    page.getByText('첫날'),
    button(page, '사진 크게 보기'),
    page.getByText('둘째날 코스'),
    page.getByText('제주 해안도로 드라이브 코스 정리'),
    page.getByText('끝', { exact: true }),
  ];
  // The parts are listed in the order of the post, so their upper edges must already ascend. The
  // check sorts a copy, because `sort` changes its own array, which would then be compared with
  // itself.
  const tops = await Promise.all(parts.map(async (part) => (await part.boundingBox())!.y));
  assert.deepEqual(
    tops,
    [...tops].sort((one, other) => one - other),
  );
});

test('a tap on the empty space below a post moves the cursor to the end of its last text', async () => {
  const { page } = await openApp('/community/write/1/13', MEMBER);
  const writeBelow = async (text: string) => {
    await page.touchscreen.tap(200, 690);
    await page.keyboard.type(text);
    return field(page, '내용').inputValue();
  };
  await field(page, '내용').fill('첫날');
  // Moves the cursor away from the end. If the tap didn't bring it back, the result would be `첫
  // 둘째날날` instead of `첫날 둘째날`.
  await page.keyboard.press('ArrowLeft');
  assert.equal(await writeBelow(' 둘째날'), '첫날 둘째날');
  await pickPhotos(page, '사진 첨부', 1);
  await button(page, '사진 삭제').waitFor();
  // The photo is now the last part of the post. The typed text must start a text of its own below
  // it, and not continue the one above.
  assert.equal(await writeBelow('끝'), '끝');
});

test('a post can only be sent once its photos are uploaded', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  let letUploadsGo = () => undefined as void;
  const mayGo = new Promise<void>((resolve) => (letUploadsGo = resolve));
  // All uploads wait for the same promise, so the chosen photos stay unfinished until the test
  // calls `letUploadsGo`.
  await page.route('**/image_upload', (route) => mayGo.then(() => route.continue()));
  // Counts the buttons that remove a photo, and so the photos in the form. The expected number is
  // passed as an argument because the function runs in the browser and can't see variables of the
  // test.
  const photos = (count: number) =>
    page.waitForFunction(
      (expected) => document.querySelectorAll('[aria-label="사진 삭제"]').length === expected,
      count,
    );
  await fillTitle(page);
  await pickPhotos(page, '사진 첨부', 2);
  await photos(2);
  await pickPhotos(page, '사진 첨부', 2);
  await photos(4);

  // The wait for the file chooser begins before the click that opens it, as the event would
  // otherwise be missed.
  const choosing = page.waitForEvent('filechooser');
  await button(page, '사진 첨부').click();
  // Name and type promise an image, but the content isn't one. The app must report this and keep
  // its four photos.
  const unreadable = { name: 'IMG_1.heic', mimeType: 'image/heic', buffer: Buffer.from('ftypheic') };
  await (await choosing).setFiles(unreadable);
  await page.getByText('이미지가 등록되지 않았습니다.').waitFor();
  await photos(4);

  await button(page, '사진 삭제').first().click();
  await photos(3);
  // With the uploads still held, this attempt may only bring up the notice. The post goes out with
  // `submitPost`, after the uploads are released.
  await page.getByText('작성완료').click();
  await page.getByText('사진을 올리고 있습니다.').waitFor();

  letUploadsGo();
  await submitPost(page);
  const { images } = (await postedTo(service, 13)) as unknown as { images: number[] };
  // Two and two photos were chosen, the unreadable file added none, and one was removed, which
  // leaves three. The `Set` counts different photos, so one that was sent in place of another
  // would lower the number.
  assert.equal(new Set(images).size, 3);
});

test('no syllable is lost or doubled while Korean is typed slowly', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  // A session of the DevTools protocol, which Playwright offers for Chromium only. It can send the
  // intermediate states of an input method, which ordinary key presses don't produce.
  const keyboard = await page.context().newCDPSession(page);
  for (const name of ['제목', '내용']) {
    await field(page, name).click();
    for (const strokes of [
      ['ㅅ', '시', '신'],
      ['ㅊ', '차'],
    ]) {
      for (const text of strokes) {
        // Replaces the syllable that is being composed, so ㅅ, 시 and 신 are stages of one syllable
        // and not three characters.
        await keyboard.send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
        // Wait about as long as the app's inputs delay their changes, so that the changes come between the keys. The
        // text must always be the same.
        await page.waitForTimeout(200);
      }
      // Commits the finished syllable. After both rounds the field must contain 신차; a stage that
      // was kept by mistake would leave something like `시신차`.
      await keyboard.send('Input.insertText', { text: strokes.at(-1)! });
    }
  }
  await button(page, '작성완료').click();
  const { title, contents } = await postedTo(service, 13);
  assert.deepEqual([title, contents], ['신차', '신차\n']);
});
test("the browser's back button asks for confirmation, and saves a draft", async () => {
  const { page, service } = await openEditor();
  await field(page, '제목').fill('쓰다 만 글');
  await page.goBack();
  await button(page, '나가기').click();
  // The draft must have reached the service before the test loads a new document, since that can
  // cancel requests of the old one.
  await service.waitFor(({ method, url }) => method === 'POST' && url.pathname.endsWith('/temp'));
  await page.waitForURL(/community\/topic/);

  // The draft was begun with the topic 자유주제, but this address opens the editor for another one.
  // The draft must be offered there, too.
  await page.goto(`http://localhost:${service.port}/community/write/1/26`);
  await button(page, '이어서 작성').click();
  assert.equal(await field(page, '제목').inputValue(), '쓰다 만 글');
});

/** Opens the editor from the community tab, so that the back button has a screen to return to. */
async function openEditor() {
  const app = await openApp('/community/topic/all', MEMBER);
  await startPost(app.page);
  return app;
}

async function startPost(page: Page): Promise<void> {
  await press(page, '글쓰기');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /자유주제/ })
    .click();
}

/**
 * The question about a stored draft. Tests that expect none use `count`, which doesn't wait, so
 * they first let the app finish its requests. Otherwise a zero could just mean that the question
 * hasn't come yet.
 */
const OFFER = '이어서 작성하시겠습니까?';
/**
 * Waits until a text field holds exactly this text. It compares `value`, which follows what the
 * app or the user enters, unlike the element's text content.
 */
const untilHeld = (page: Page, text: string) =>
  page.waitForFunction(
    (expected) => [...document.querySelectorAll('textarea')].some(({ value }) => value === expected),
    text,
  );

test('a post that is published after the user has left the editor shows a notice, and is not offered as a draft', async () => {
  const { page } = await openEditor();
  let release = () => undefined as void;
  const answer = new Promise<void>((resolve) => (release = resolve));
  // The pattern ends after the topic, so it holds the post itself, while drafts at `/13/temp`
  // pass.
  await page.route(/v7\/community\/13$/, (route) => answer.then(() => route.continue()));
  await fillTitle(page);
  await field(page, '내용').fill('보내는 글');
  await submitPost(page);
  // Leaving the editor only tests the right case while the post is on its way, so wait for the
  // sign that it is being sent.
  await page.getByLabel('전송 중').waitFor();
  await press(page, '뒤로 가기');
  await button(page, '글쓰기').waitFor();
  assert.equal(await page.getByRole('alertdialog').count(), 0);
  await startPost(page);
  await field(page, '제목').waitFor();
  await whenIdle(page);
  assert.equal(await page.getByText(OFFER).count(), 0);
  await press(page, '뒤로 가기');
  // Until here the service hasn't received the post, and the editor was opened once without an
  // offer. Now the post goes through, and the same check is repeated, since the draft must stay
  // away after the publication as well.
  release();
  await see(page, '게시글이 등록되었습니다.');
  await startPost(page);
  await field(page, '제목').waitFor();
  await whenIdle(page);
  assert.equal(await page.getByText(OFFER).count(), 0);
});

test('an editor that opens while another post is being sent does not offer that post, but another draft', async () => {
  const { override, asked, release } = holdFirstAnswer('POST v7/community/:type');
  const { page, service } = await openApp('/community/topic/all', { ...MEMBER, overrides: [override] });
  await startPost(page);
  await fillTitle(page);
  await field(page, '내용').fill('보내는 글');
  // The service now has a draft that differs from the text in this editor. That is the one the
  // next editor should offer.
  await saveDraftOnOtherDevice(service, '다른 기기의 글');
  await submitPost(page);
  await asked;
  await press(page, '뒤로 가기');

  // Has to be in place before the editor opens, because the editor reads the draft then. The post
  // is answered first and the draft requests afterwards, so the app must still tell the two texts
  // apart when the post is already published.
  const answerDraftRequests = await holdDraftAnswers(page);
  await startPost(page);
  await field(page, '제목').waitFor();
  release();
  await see(page, '게시글이 등록되었습니다.');
  answerDraftRequests();
  await whenLoaded(page);
  await press(page, '이어서 작성');
  assert.equal(await field(page, '제목').inputValue(), '다른 기기의 글');
});

test('a refused post stays in the editor, and can be sent again without a question about the previous post', async () => {
  const posting = createTroubledRoute('POST v7/community/:type');
  const { page } = await openApp('/community/topic/all', { ...MEMBER, overrides: [posting.override] });
  const write = async (text: string) => {
    await startPost(page);
    await field(page, '제목').fill(text);
    await field(page, '내용').fill(text);
    // Wait for the list of the member's posts. After an error, the app compares it to find out if the post was created.
    await whenLoaded(page);
    await submitPost(page);
  };
  await write('첫째 글');
  await button(page, '게시글 메뉴').waitFor();
  await press(page, '뒤로 가기');
  // The route reads `state` at each request. Setting the trouble after the first post refuses the
  // second one, and clearing it lets the same text through at the next attempt.
  posting.state.trouble = 'is refused';
  await write('둘째 글');
  await see(page, '에러가 발생했습니다.');
  assert.equal(await field(page, '내용').inputValue(), '둘째 글');
  posting.state.trouble = undefined;
  await submitPost(page);
  await page.getByRole('heading', { name: '둘째 글' }).waitFor();
});

/**
 * Matches the address of a new post, but not that of a draft, which continues with `/temp`.
 * Otherwise `count` would include the saved drafts.
 */
const SENT = /^\/v7\/community\/13$/;

/**
 * Sends a post that was stored as a draft. The app gets no answer, so it doesn't know if the post was published. Then
 * the editor opens again.
 */
async function loseSight(trouble: Trouble, leave: (page: Page) => Promise<unknown>) {
  const posting = createTroubledRoute('POST v7/community/:type', trouble);
  // The member's list of posts, in which the app looks for the post after an error. As long as the
  // list can't be read either, the app can't find out what happened.
  const looking = createTroubledRoute('GET v7.1/user/contents');
  const { page, service } = await openApp('/community/write/1/13', {
    ...MEMBER,
    overrides: [posting.override, looking.override],
  });
  await fillTitle(page);
  await field(page, '내용').fill('한 번만 쓸 글');
  // After the reload the typed text comes back as a draft, so what is sent next is a resumed draft
  // and not a fresh text.
  await page.reload();
  await press(page, '이어서 작성');
  await field(page, '내용').waitFor();
  // A function, so that tests can count again after further steps. It counts what the service has
  // received, even if `never arrives` kept it from carrying out the request.
  const count = () =>
    service.requests.filter(({ method, url }) => method === 'POST' && SENT.test(url.pathname)).length;

  await page.route(/v7\/community\/13$/, async (route) => {
    // The list fails from the moment the post leaves the browser. Before that it loads as usual,
    // so the app can know which posts existed.
    looking.state.trouble = 'never arrives';
    await route.continue();
  });
  await submitPost(page);
  // The post must have reached the service before `leave` runs. Otherwise the new document could
  // cancel the request, and nothing would have been sent.
  await service.waitFor(({ method, url }) => method === 'POST' && SENT.test(url.pathname));
  await leave(page);
  await page.unrouteAll();
  // From here on, both routes work again, so the second attempt meets a service without trouble.
  posting.state.trouble = looking.state.trouble = undefined;
  await page.goto(`http://localhost:${service.port}/community/write/1/13`);
  await press(page, '이어서 작성');
  // The second attempt brings up a question instead of publishing the post. The function returns
  // at this point, and the tests check the question and answer it.
  await submitPost(page);
  return { page, count };
}

const confirmUnknownEnd = (page: Page) => press(page, '확인');
/**
 * Waits until the form is gone, so that the next navigation doesn't interrupt the app while it
 * leaves the editor.
 */
const leaveEditor = async (page: Page) => {
  await confirmUnknownEnd(page);
  await press(page, '뒤로 가기');
  await field(page, '내용').waitFor({ state: 'detached' });
};

// With `answer is late`, the service publishes the post at once but replies after twelve seconds.
// `leave` does nothing in that case, so `loseSight` loads the editor anew while the app is still
// waiting, which has the effect of closing the page.
for (const [name, trouble, leave] of [
  ['with a lost answer', 'answer is lost', confirmUnknownEnd],
  ['with an error after it was published', 'work is followed by an error', confirmUnknownEnd],
  ['with a lost answer, and then left,', 'answer is lost', leaveEditor],
  ['just before the page was closed', 'answer is late', async () => undefined],
] as const)
  test(`a post that was sent ${name} is offered as a draft, and its published copy is shown before it is sent again`, async () => {
    const { page, count } = await loseSight(trouble, leave);
    await press(page, '확인하기');
    await button(page, '게시글 메뉴').waitFor();
    await page.goBack();
    // The second attempt has led to the question and then to the published copy, without another
    // request. Only 다시 등록 makes the count rise from 1 to 2.
    assert.equal(count(), 1);
    await submitPost(page);
    await press(page, '다시 등록');
    await button(page, '게시글 메뉴').waitFor();
    assert.equal(count(), 2);
  });

test('a post whose answer was lost in one browser tab asks for confirmation in another one, too', async () => {
  const posting = createTroubledRoute('POST v7/community/:type');
  const looking = createTroubledRoute('GET v7.1/user/contents');
  const { page } = await openApp('/community/write/1/13', {
    ...MEMBER,
    overrides: [posting.override, looking.override],
  });
  await fillTitle(page);
  await field(page, '내용').fill('두 탭에서 본 글');
  await page.reload();
  await press(page, '이어서 작성');
  // Pages of one context share their storage, so the second tab can resume the same draft. Both
  // tabs then hold the same text.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await press(other, '이어서 작성');
  posting.state.trouble = 'answer is lost';
  looking.state.trouble = 'never arrives';
  await submitPost(other);
  await confirmUnknownEnd(other);
  // The list can be read again, so the first tab is able to find the post that the second one has
  // published. `posting` would still lose an answer, but the app must ask before it sends
  // anything.
  looking.state.trouble = undefined;
  await submitPost(page);
  await see(page, /이미 등록된 글이 있습니다/);
});

test('a post that got lost is sent again only after a confirmation', async () => {
  const { page, count } = await loseSight('never arrives', confirmUnknownEnd);
  await see(page, /접수되었는지 확인되지 않았습니다/);
  await press(page, '취소');
  // The lost post counts as 1, as the service has received it. Cancelling the question adds
  // nothing, and sending again makes it 2.
  assert.equal(count(), 1);
  await submitPost(page);
  await press(page, '다시 등록');
  await button(page, '게시글 메뉴').waitFor();
  assert.equal(count(), 2);
});

test('a lost post that is sent again and left stays a draft with its text, and does not change the next editor', async () => {
  const posting = createTroubledRoute('POST v7/community/:type', 'never arrives');
  const { page } = await openApp('/community/topic/all', { ...MEMBER, overrides: [posting.override] });
  const write = async (text: string) => {
    await press(page, '글쓰기');
    await press(page.getByRole('dialog'), /자유주제/);
    await fillTitle(page);
    await field(page, '내용').fill(text);
  };
  await write('첫 글');
  await submitPost(page);
  await confirmUnknownEnd(page);
  posting.state.trouble = undefined;
  // Changes the text after the failed attempt. The draft that is offered at the end must contain
  // this later text and not the one that was sent first.
  await field(page, '내용').fill('첫 글, 그리고 더');
  let answer = () => {};
  const isHeld = new Promise<void>((resolve) => (answer = resolve));
  // Holds the list of the member's posts, so that the second attempt is still undecided when the
  // member leaves and starts another post.
  await page.route('**/user/contents*', (route) => isHeld.then(() => route.continue()));
  await submitPost(page);
  await press(page, '뒤로 가기');

  await write('둘째 글');
  // The answer for the first post arrives while the editor of the second one is open. The message
  // may appear there, but the text in the editor must remain that of the second post.
  answer();
  await confirmUnknownEnd(page);
  assert.equal(await field(page, '내용').inputValue(), '둘째 글');
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  // Back from the published second post to the list. A new editor must offer the first post again,
  // since that one was not published.
  await page.goBack();
  await press(page, '글쓰기');
  await press(page.getByRole('dialog'), /자유주제/);
  await press(page, '이어서 작성');
  assert.equal(await field(page, '내용').inputValue(), '첫 글, 그리고 더');
});

test('text from before a reload is offered as a draft, until it is published', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  await fillTitle(page);
  await field(page, '내용').fill('한참 쓴 글');
  await page.reload();
  await press(page, '이어서 작성');
  assert.equal(await field(page, '내용').inputValue(), '한참 쓴 글');
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();

  // The wait begins before the navigation, because an earlier answer would be missed. Until the
  // app has read the drafts on the server, a missing offer proves nothing.
  const asked = page.waitForResponse((reply) => reply.url().endsWith('/v7/community/temp'));
  await page.goto(`http://localhost:${service.port}/community/write/1/13`);
  await asked;
  await whenIdle(page);
  assert.equal(await page.getByText(OFFER).count(), 0);
});

test('closing an unchanged post does not overwrite the changes of another device', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  await fillTitle(page);
  await field(page, '내용').fill('전화로 쓴 글');
  await whenIdle(page);
  // Hiding the tab makes the app save its draft. The test takes the body of that request as the
  // model for the change from the other device.
  await setTabHidden(page, true);
  const { body } = await service.waitFor(
    ({ method, url }) => method === 'POST' && url.pathname.endsWith('/13/temp'),
  );
  const { community, ...draft } = body as { community: { inputData: object; savedAt: number } };
  const inputData = { ...community.inputData, title: '더 쓴 글' };
  // Sends the same draft with a new title and a `savedAt` that is higher by one, so the service
  // holds a version that is slightly newer than the one in this editor.
  await sendFromOtherDevice(service, MEMBER.member, 'POST', '/v7/community/13/temp', {
    ...draft,
    community: { ...community, inputData, savedAt: community.savedAt + 1 },
  });
  // Nothing was typed since the draft was saved. If leaving stored the draft again, the title 새 글
  // would replace 더 쓴 글.
  await press(page, '뒤로 가기', '나가기');
  await whenLoaded(page);
  await page.goto(`http://localhost:${service.port}/community/write/1/13`);
  await press(page, '이어서 작성');
  assert.equal(await field(page, '제목').inputValue(), '더 쓴 글');
});

test('text that the app has promised to save is offered later, even if another browser tab has discarded its draft', async () => {
  const { page, service } = await openEditor();
  await fillTitle(page);
  await field(page, '내용').fill('두 탭에서 본 글');
  await whenIdle(page);
  await setTabHidden(page, true);
  const other = await page.context().newPage();
  const openOther = () => other.goto(`http://localhost:${service.port}/community/write/1/13`);
  await openOther();
  // Discards the draft that the first tab has saved by being hidden. The first tab still shows the
  // text, but its stored copy is gone.
  await press(other, '새로 작성');
  await whenLoaded(other);

  await setTabHidden(page, false);
  await press(page, '뒤로 가기');
  // The dialog promises that the text is kept. The text has not changed since it was last saved,
  // yet the app must store it anew, or the promise would be broken.
  await see(page, '작성하신 내용은 임시저장됩니다.');
  await press(page, '나가기');
  await whenLoaded(page);
  await openOther();
  await press(other, '이어서 작성');
  assert.equal(await field(other, '내용').inputValue(), '두 탭에서 본 글');
});

test('a published post is not offered as a draft, even if the tab was closed before the server had deleted the draft', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  await fillTitle(page);
  await field(page, '내용').fill('다 쓴 글');
  await page.reload();
  await press(page, '이어서 작성');
  // Fails the requests to the draft's address, including the deletion after the post is published.
  // The route belongs to this page, so the second tab reaches the service normally.
  await page.route('**/v7/community/temp', (route) => route.abort());
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  // A request that is still pending when its tab closes would never count as answered.
  await whenLoaded(page);
  const other = await page.context().newPage();
  await page.close();

  await other.goto(`http://localhost:${service.port}/community/write/1/13`);
  await field(other, '내용').waitFor();
  // The new tab has to make up for the deletion that failed in the closed one. After that, the
  // draft must not be offered.
  await service.waitFor(({ method, url }) => method === 'DELETE' && url.pathname === '/v7/community/temp');
  await whenLoaded(other);
  assert.equal(await other.getByText(OFFER).count(), 0);
});

test('a quick question on a slow connection leaves the long review alone', async () => {
  const { page, service } = await openEditor();
  await fillTitle(page);
  await field(page, '내용').fill(LONG_TEXT);
  // Starts to wait before leaving, since leaving saves the draft. The review must be stored on the
  // server before the draft answers are held.
  const isSaved = page.waitForResponse((reply) => reply.url().endsWith('13/temp'));
  await press(page, '뒤로 가기', '나가기');
  await isSaved;

  const answerDraftRequests = await holdDraftAnswers(page);
  // Both questions are written and published while the app waits for the server's draft, so it
  // can't know of the review yet. Publishing them must not delete or replace it, the second time
  // either.
  for (const question of ['급한 질문', '또 하나의 질문']) {
    await startPost(page);
    await fillTitle(page);
    await field(page, '내용').fill(question);
    await submitPost(page);
    await page.getByText(question).waitFor();
    await page.goBack();
  }
  answerDraftRequests();
  await whenLoaded(page);
  await page.goto(`http://localhost:${service.port}/community/write/1/13`);
  await press(page, '이어서 작성');
  // Compares the whole text, so a review that was cut short or overwritten by a question would be
  // noticed.
  assert.equal(await field(page, '내용').inputValue(), LONG_TEXT);
});

test('a draft that loads while the user is typing is not offered, and the typed text is kept', async () => {
  const { page, service } = await openApp('/community/topic/all', MEMBER);
  await saveDraftOnOtherDevice(service, '먼저 쓴 글');
  const answerDraftRequests = await holdDraftAnswers(page);
  await startPost(page);
  const text = field(page, '내용').first();
  await text.click();
  // Typing starts before the server's draft has arrived. From then on the text in the editor takes
  // precedence, and the late answer must not bring up the question.
  await page.keyboard.type('새 글을');
  const answer = page.waitForResponse('**/v7/community/temp');
  answerDraftRequests();
  await answer;
  await text.blur();
  await whenLoaded(page);
  assert.equal(await page.getByText(OFFER).count(), 0);

  // Now there are two candidates: the draft from the other device and the text typed here. The
  // typed text must be the one that is offered.
  await page.reload();
  await press(page, '이어서 작성');
  assert.equal(await text.inputValue(), '새 글을');
});

test('the question about a draft replaces no dialog, covers no sheet, and ignores a key that was meant for the text', async () => {
  const { page, service } = await openApp('/community/topic/all', MEMBER);
  await saveDraftOnOtherDevice(service, '먼저 쓴 글');
  // Loading a new document leaves the routes of the page in place. So an answer that is held
  // before `reopen` is also held for the new editor.
  const reopen = async () => {
    await page.goto(`http://localhost:${service.port}/community/topic/all`);
    await startPost(page);
    await field(page, '내용').waitFor();
  };

  let answerDraftRequests = await holdDraftAnswers(page);
  await reopen();
  await page.keyboard.type('새');
  await press(page, '뒤로 가기');
  await see(page, '글 작성을 취소하시겠습니까?');
  answerDraftRequests();
  await whenLoaded(page);
  // The same question must be there after the draft has arrived. If the offer had replaced it, 계속
  // 작성 could not be pressed below.
  await see(page, '글 작성을 취소하시겠습니까?');
  await press(page, '계속 작성');
  // Clears the typed syllable. In the end the editor must offer the draft from the other device,
  // and not a text from this part of the test.
  await field(page, '내용').fill('');

  // Playwright asks the newest matching route first. This one holds the requests again, although
  // the first is still registered and lets everything through.
  answerDraftRequests = await holdDraftAnswers(page);
  await reopen();
  // Opens the sheet for choosing a car while the draft is on its way. The offer must not appear on
  // top of it when the answer comes.
  await press(page, '차량태그');
  await see(page, '브랜드를 선택하세요');
  answerDraftRequests();
  await whenLoaded(page);
  assert.equal(await page.getByText(OFFER).count(), 0);

  await reopen();
  await page.getByText(OFFER).waitFor();
  // A focused button reacts to the space bar. If the question took the focus when it opened, this
  // key could answer it by mistake, and the button pressed next would be gone.
  await page.keyboard.press('Space');
  await press(page, '이어서 작성');
  assert.equal(await field(page, '제목').inputValue(), '먼저 쓴 글');
});

test('a draft of a notice is published in the cafe where it was begun', async () => {
  const { page, service } = await openApp('/community/write/115/101', MEMBER);
  await fillTitle(page);
  await field(page, '내용').fill('카페 공지입니다');
  await page.reload();
  await page.getByText(OFFER).waitFor();
  // In the cafe where the draft was begun, the question contains no hint about the place. Opened
  // from another topic, it must say that the post will go to its first place.
  assert.equal(await page.getByText(/처음 쓰던 곳/).count(), 0);
  await page.goto(`http://localhost:${service.port}/community/write/1/13`);
  await see(page, /^이어서 작성하면 처음 쓰던 곳에 등록됩니다\./);
  await press(page, '이어서 작성');
  await submitPost(page);
  // The post goes to the address of topic 13, and the cafe is given in the body. 115 comes from
  // the first address, `/community/write/115/101`, and not from the editor in which the draft was
  // resumed.
  const { id_forum, notice } = await postedTo(service, 13);
  assert.deepEqual([id_forum, notice], [115, 'Y']);
  await button(page, '게시글 메뉴').waitFor();
});

for (const way of ['뒤로 가기', 'reload']) {
  test(`a refused post that the author has cleared is not offered as a draft: ${way}`, async () => {
    const refusal = createRoute('main', 'POST', 'v7/community/13', () =>
      refuse(400, '등록할 수 없는 글입니다.'),
    );
    const { page } = await openApp('/community/topic/all', { ...MEMBER, overrides: [refusal] });
    await startPost(page);
    await fillTitle(page);
    await field(page, '내용').fill('거절될 글');
    await submitPost(page);
    await see(page, '등록할 수 없는 글입니다.');
    // The refused text may have been stored by now. Emptying both fields must remove it, so that
    // neither leaving nor a reload brings it back.
    await field(page, '제목').fill('');
    await field(page, '내용').fill('');
    if (way === 'reload') await page.reload();
    else {
      await press(page, way);
      await startPost(page);
    }
    await field(page, '내용').waitFor();
    await whenLoaded(page);
    assert.equal(await page.getByText(OFFER).count(), 0);
  });
}

test('the search for cars opens after leaving the editor, but not later if the user has stayed', async () => {
  const { page } = await openEditor();
  await fillTitle(page);
  // The member first asks for the search but stays, and then leaves by the back arrow. The earlier
  // wish must be forgotten by then, so the way leads to the community and not to the search.
  await press(page, '차량검색', '계속 작성', '뒤로 가기', '나가기');
  await button(page, '글쓰기').waitFor();
  await whenLoaded(page);
  assert.match(page.url(), /community\/topic/);

  await startPost(page);
  // The first part has left a draft, so the new editor asks about it. The question must be
  // answered before the form can be filled in.
  await press(page, '새로 작성');
  await fillTitle(page);
  await press(page, '차량검색', '나가기');
  await page.waitForURL(/\/search/);
});

test('leaving an edited post asks for confirmation only if it was changed, and a reload keeps the changes', async () => {
  const { page } = await openApp('/community/write/1/13', MEMBER);
  await fillTitle(page);
  await field(page, '내용').fill('고칠 글');
  await submitPost(page);
  const edit = () => press(page, '게시글 메뉴', '수정하기');
  await edit();
  await field(page, '내용').waitFor();
  // Nothing was changed, so this must leave without a question. A dialog would cover the menu that
  // `edit` opens next.
  await page.goBack();
  await edit();
  await field(page, '내용').waitFor();
  await page.reload();
  await untilHeld(page, '고칠 글');
  await press(page, '뒤로 가기');

  await edit();
  await field(page, '내용').fill('고친 글');
  // The app's arrow and the browser's back button must both ask. 취소 keeps the editor open with its
  // text, which the reload afterwards needs.
  for (const leave of [() => press(page, '뒤로 가기'), () => page.goBack()]) {
    await leave();
    await page.getByText('입력하신 내용이 삭제됩니다.').waitFor();
    await press(page, '취소');
  }
  await page.reload();
  await untilHeld(page, '고친 글');
  await page.goBack();
  await press(page, '확인');
  await edit();
  // Confirming has discarded the change that had survived the reload, so the editor opens with the
  // published text again.
  assert.equal(await field(page, '내용').inputValue(), '고칠 글');

  await field(page, '내용').fill('다시 고친 글');
  await page.reload();
  await untilHeld(page, '다시 고친 글');
  await submitPost(page, '수정완료');
  await field(page, '내용').waitFor({ state: 'detached' });
  await see(page, '다시 고친 글');
});

test('a member who logs in above the editor of another member does not see the text, and its author finds it again', async () => {
  const { page, service } = await openEditor();
  // Answers new posts with 401 in the browser, so the service doesn't receive them and the text
  // remains unpublished. Other methods at this address pass.
  await page.route(/v7\/community\/13$/, (route) =>
    route.request().method() === 'POST' ? route.fulfill({ status: 401 }) : route.continue(),
  );
  await fillTitle(page);
  await field(page, '내용').fill('길동이 쓴 글');
  await submitPost(page);
  await field(page, '이메일을 입력해주세요.').waitFor();
  await page.getByLabel('전송 중').waitFor({ state: 'detached' });
  await submitLogin(page, 'member02@example.com', 'drive123!');
  // Waits until the stored session belongs to the other member. Opening a new document earlier
  // could start it with the first member's session.
  await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('두아이아빠'));
  await field(page, '제목').waitFor({ state: 'detached' });

  const editor = `http://localhost:${service.port}/community/write/1/13`;
  const asked = page.waitForResponse((reply) => reply.url().endsWith('/v7/community/temp'));
  await page.goto(editor);
  await asked;
  await whenIdle(page);
  // Checks the field as well as the offer, since the text could also show up in the editor without
  // any question.
  assert.deepEqual([await page.getByText(OFFER).count(), await field(page, '내용').inputValue()], [0, '']);

  // Remove the session. The browser then starts with the first member's again. Use a page without the app, which would
  // store its own session.
  await page.goto(`http://localhost:${service.port}/favicon.png`);
  await page.evaluate(() => localStorage.removeItem('persist:root'));
  await page.goto(editor);
  await press(page, '이어서 작성');
  assert.equal(await field(page, '내용').inputValue(), '길동이 쓴 글');
});

test('a guest who opens a link to the editor gets the login, and then the editor with the right topic', async () => {
  const { page } = await openApp('/community/write/101/26', VISITOR);
  await submitLogin(page);
  await page.getByText('리뷰 차량을 선택해주세요.').waitFor();
  // Covered screens can stay in the document, so a count of exactly one also rules out a second
  // editor behind the first.
  assert.equal(await page.getByText('게시글 작성').count(), 1);
});

test('a new post and an edited post are kept after the session has expired', async () => {
  const { page } = await openApp('/community/write/1/13', MEMBER);
  let isExpired = false;
  await page.route(/v7\/community\/13(\/\d+)?$/, (route) => {
    // The flag works once: the test sets it just before sending, the next POST or PUT gets 401,
    // and the attempt after the login passes. The optional number in the pattern covers the edited
    // post, but not a draft at `/13/temp`.
    if (!isExpired || !['POST', 'PUT'].includes(route.request().method())) return route.continue();
    isExpired = false;
    return route.fulfill({ status: 401 });
  });

  await fillTitle(page);
  await field(page, '내용').fill('오래 쓴 글');
  isExpired = true;
  await submitPost(page);
  await signInAgain(page);
  // Logging in doesn't send the post by itself. The editor must still hold the text, so that the
  // member can send it again.
  await submitPost(page);

  await button(page, '게시글 메뉴').click();
  await button(page, '수정하기').click();
  await field(page, '내용').fill('오래 고친 글');
  isExpired = true;
  await submitPost(page, '수정완료');
  await signInAgain(page);
  await submitPost(page, '수정완료');
  await page.getByText('수정이 완료되었습니다.').waitFor();
  await page.getByText('오래 고친 글').last().waitFor();
});

test('after the session has expired, the login opens when a post is sent, and not while it is typed', async () => {
  const { page, service } = await openApp('/community/topic/all', MEMBER);
  await whenLoaded(page);
  // Ends the sessions in the service while the app still believes to be logged in. It learns of
  // this from the first refused request, here the one that reads the draft.
  endSessions(service);
  const reading = page.waitForResponse('**/v7/community/temp');
  await startPost(page);
  await fillTitle(page);
  assert.equal((await reading).status(), 401);
  await whenLoaded(page);
  // The app has already received a 401, but reading a draft is no reason to interrupt the typing.
  // The login may open when the post is sent.
  assert.equal(await field(page, '이메일을 입력해주세요.').count(), 0);
  await field(page, '내용').fill('늦게 쓴 글');
  await submitPost(page);
  await signInAgain(page);
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  await see(page, '늦게 쓴 글');
});

/**
 * Leaves 장점 empty, because `TOPICS` names it as the field that the test fills in and later
 * changes. `rows` are chosen in the sheet in the given order, such as brand, region and branch.
 */
async function fillScoredReview(page: Page, opener: string, ...rows: RegExp[]): Promise<void> {
  await field(page, '제목').fill('다녀왔어요');
  await chooseInSheet(page, opener, ...rows);
  await rate(page, '별점');
  await field(page, '단점').fill('없어요');
}

const fillTitle = (page: Page) => field(page, '제목').fill('새 글');

/**
 * For each kind of post: the address of its editor, the field whose text appears in the post, and a function that fills
 * in the others.
 */
const TOPICS: [address: string, textField: string, fill: (page: Page) => Promise<void>][] = [
  ['1/101', '내용', fillTitle],
  ['2/100', '내용', fillTitle],
  ['101/13', '내용', fillTitle],
  [
    '1/12',
    '내용',
    async (page) => {
      await fillTitle(page);
      await field(page, '예산').fill('4천만원');
      await chooseCar(page);
      await chooseCar(page, /시그니처/);
    },
  ],
  ['1/29', '내용', (page) => fillTitle(page).then(() => chooseCar(page))],
  ['1/26', '내용', (page) => chooseCar(page).then(() => rate(page, '별점'))],
  ['1/41', '총평', (page) => fillLongReview(page, '프로모션', '연비')],
  ['1/11', '총평', (page) => fillLongReview(page, '가격', '유지관리')],
  [
    '1/32',
    '장점',
    async (page) => {
      await fillScoredReview(page, '카테고리 선택', /^세차용품/);
      await field(page, '제품명').fill('카샴푸');
    },
  ],
  ['1/27', '장점', (page) => fillScoredReview(page, '전시장 선택', /^현대/, /^서울/, /\d개/, /평균|평점/)],
  ['1/28', '장점', (page) => fillScoredReview(page, 'AS센터 선택', /^현대/, /^서울/, /\d개/, /평균|평점/)],
  [
    '1/42',
    '내용',
    async (page) => {
      await chooseCar(page);
      await chooseInSheet(page, /외장색상/, /블랙/);
      await chooseInSheet(page, /내장색상/, /전체/);
    },
  ],
];

/** Reviews without a title. After a lost answer, only the user can recognise them. */
const WITHOUT_TITLE = ['1/26', '1/41', '1/11'];

/**
 * The first entry is also passed to `delayUntilOthersAnswered`, so the route for new posts has to
 * stay in front.
 */
const LOSING_ANSWERS = [
  'POST v7/community/:type',
  'PUT v7/community/:type/:id',
  'DELETE v7/community/:type/:id',
];

for (const [address, textField, fill] of TOPICS) {
  test(`a post of /community/write/${address} can be written, edited and deleted, even if the first answers are lost`, async () => {
    const { page } = await openApp(`/community/write/${address}`, {
      ...MEMBER,
      member: 'partner@example.com',
      overrides: LOSING_ANSWERS.map(loseFirstAnswer),
    });
    await delayUntilOthersAnswered(page, LOSING_ANSWERS[0]!);
    // Takes the first visible match, since a covered screen may contain the same text. The match
    // may be part of a longer text, so the padding doesn't matter.
    const shown = (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor();
    const padding = textField === '총평' ? LONG_TEXT : '';
    await fill(page);
    await field(page, textField).fill(`처음 쓴 글 ${padding}`);
    await submitPost(page);
    const mustUserCompare = WITHOUT_TITLE.includes(address);
    // Posts with a title are recognised by the app, and the editor closes by itself. For the
    // others, the member has to close the notice, send again, and choose to look at the published
    // copy.
    if (mustUserCompare) {
      await confirmUnknownEnd(page);
      await submitPost(page);
      await press(page, '확인하기');
    }
    await field(page, textField).waitFor({ state: 'detached' });
    await shown('처음 쓴 글');

    // Inquiries about cars in stock can't be changed, only deleted.
    if (!address.endsWith('42')) {
      await button(page, '게시글 메뉴').click();
      await button(page, '수정하기').click();
      // The editor with the sent review is still open, and closes first.
      if (mustUserCompare) await press(page, '나가기');
      // Adds to the present text instead of replacing it. Finding both the old and the new words
      // later shows that the editor had loaded the published text.
      await field(page, textField).fill(`${await field(page, textField).inputValue()}에 덧붙임`);
      await submitPost(page, '수정완료');
      await field(page, textField).waitFor({ state: 'detached' });
      await shown('에 덧붙임');
      await shown('처음 쓴 글');
    }

    await button(page, '게시글 메뉴').click();
    await button(page, '삭제하기').click();
    await page
      .getByRole('dialog', { name: '삭제하시겠습니까?' })
      .getByRole('button', { name: '삭제하기' })
      .click();
    // The service has deleted the post, but its answer was lost. The app must still find out that
    // the deletion has worked and report it.
    await shown('삭제가 완료되었습니다.');
  });
}

/**
 * The button lies in a hosted page within a frame, while the sheet and the form that it opens
 * belong to the app. So `feed` is used for the click, and `page` for what follows.
 */
async function beginPhotoPost(page: Page): Promise<void> {
  const feed = await waitForHostedPage(page, '/new-community/bestshot');
  await feed.getByRole('button', { name: '내 차 사진 올리기' }).click();
  await chooseInSheet(page, '브랜드 선택', /기아/);
  await fillTitle(page);
  await field(page, '내용').fill('어제 출고했어요');
}

for (const [name, address, write] of [
  [
    "a photo post of one's own car",
    'topic/bestshot',
    async (page: Page) => {
      await beginPhotoPost(page);
      await pickPhotos(page, '사진 첨부', 3);
      await pickPhotos(page, '사진 첨부', 2);
      await submitPost(page, '등록하기');
    },
  ],
  [
    'a review',
    'write/1/41',
    async (page: Page) => {
      await fillLongReview(page, '프로모션', '연비');
      // The common check expects five photos, so `fillLongReview` has to add three before these
      // two.
      await pickPhotos(page, '사진 추가하기', 2);
      await field(page, '총평').fill(LONG_TEXT);
      await submitPost(page);
    },
  ],
] as const) {
  test(`${name} shows its photos in the order in which they were chosen`, async () => {
    const { page } = await openApp(`/community/${address}`, MEMBER);
    await write(page);
    await page.waitForFunction(() => {
      const photos = [...document.querySelectorAll('[aria-label="사진 크게 보기"]')];
      // Identifies a photo by its shape, as height divided by width: 150 by 300 pixels gives 0.5.
      // The expected list starts again at 0.5 after the third photo, where the second choice
      // begins. The wait repeats the check until the photos have their final size.
      const shapes = photos.map(({ clientWidth, clientHeight }) => (clientHeight / clientWidth).toFixed(1));
      return shapes.join() === '0.5,0.6,0.7,0.5,0.6';
    });
  });
}

test('the form of an edited post closes after the answer, even if it was closed and opened again meanwhile', async () => {
  const { override, asked, release } = holdFirstAnswer('PUT v7/community/:type/:id');
  const { page } = await openApp('/community/13/1130', { ...MEMBER, overrides: [override] });
  await press(page, '게시글 메뉴', '수정하기');
  await field(page, '제목').fill('고친 제목');
  await submitPost(page, '수정완료');
  // The service has received the edit and made the change, but its answer is still held.
  await asked;
  await press(page, '뒤로 가기');
  await page.getByText('수정완료').waitFor({ state: 'detached' });
  await press(page, '게시글 메뉴', '수정하기');
  // The second form must be open before the answer is released. Otherwise the last wait would find
  // no 수정완료 and succeed without testing anything.
  await see(page, '수정완료');
  release();
  await page.getByText('수정완료').waitFor({ state: 'detached' });
  await button(page, '게시글 메뉴').waitFor();
});

test('after a photo post got no answer, the app does not claim success, and the next one asks for confirmation', async () => {
  const { page, service } = await openApp('/community/topic/bestshot', MEMBER);
  await beginPhotoPost(page);
  await pickPhotos(page, '사진 첨부', 1);
  let lose = () => {};
  const isLeft = new Promise<void>((resolve) => (lose = resolve));
  await page.route(/v7\/community\/\d+$/, async (route) => {
    if (route.request().method() !== 'POST') return route.continue();
    // Holds the post until the form is closed, and then lets it fail. The app gets no answer at
    // all, so it can't know whether the post was published.
    await isLeft;
    return route.abort();
  });
  await submitPost(page, '등록하기');
  await press(page, '뒤로 가기');
  await page.getByText('등록하기').waitFor({ state: 'detached' });
  // The failure arrives when the form is already gone, so the app has to show the message on the
  // screen below.
  lose();
  await see(page, /처리되었는지 확인하지 못했습니다/);
  // Without the route, a second post would reach the service. If none does, it is the app's
  // question that has stopped it.
  await page.unroute(/v7\/community\/\d+$/);

  await beginPhotoPost(page);
  await pickPhotos(page, '사진 첨부', 1);
  await submitPost(page, '등록하기');
  await see(page, /다시 등록하시겠습니까/);
  // The first post was aborted in the browser, and the second is waiting for the member's reply.
  // So the service must not have recorded any post.
  assert.ok(
    !service.requests.some(({ method, url }) => method === 'POST' && /community\/\d+$/.test(url.pathname)),
  );
});

test('a photo post shows its text, and its last photo cannot be removed', async () => {
  const { page } = await openApp('/community/topic/bestshot', MEMBER);
  await beginPhotoPost(page);
  await pickPhotos(page, '사진 첨부', 1);
  await submitPost(page, '등록하기');
  await field(page, '내용').waitFor({ state: 'detached' });
  await page.getByText('어제 출고했어요').waitFor();

  await button(page, '게시글 메뉴').click();
  await button(page, '수정하기').click();
  // The form lets the member remove the photo. The refusal comes when the edit is sent.
  await button(page, '사진 삭제').click();
  await submitPost(page, '수정완료');
  await page.getByText('차량 사진은 필수로 등록해주세요').first().waitFor();
});
