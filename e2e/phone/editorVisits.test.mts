/*
 * Checks what the post editor holds after the user has been elsewhere: no data of other screens in
 * a new post, and no unfinished work lost without a question. Small helpers bring the phone to a
 * starting point, such as a saved draft or an open photo form. Later steps read the fields on the
 * screen or the bodies of sent requests. Open screens and drafts carry over from step to step, so
 * the order of the steps decides what lies below the editor.
 */
import assert from 'node:assert/strict';

import { EVENT_PAGE } from '../sampleAddresses';
import type { Phone } from './driver/phone';
import { HOME, walk } from './driver/walk';

const member = 'hong@example.com';
const CAFE = 'kavrin://forum/101';
const OFFER = '이어서 작성하시겠습니까?';
const QUESTION = '글 작성을 취소하시겠습니까?';

const K5 = { brand: '기아', model: 'K5', grade: '노블레스', year: 2024, gradeId: 1020 };
const GRANDEUR = { brand: '현대', model: '그랜저', grade: '캘리그래피', year: 2024, gradeId: 1029 };
/**
 * The same number is the type in the page's message and the first part of the path `26/temp`, to
 * which the draft is sent.
 */
const SHORT_REVIEW = 26;

/**
 * Takes the last match, as an editor further down may have a field with the same label. A missing
 * field also gives '', so an empty result does not prove that the editor is open; `publish`
 * therefore waits for the heading first.
 */
const valueOf = (phone: Phone, label: string) => phone.findAll(label).at(-1)?.props.text ?? '';

/** Sends the message with which a car's page opens the editor for a short review. */
async function review(phone: Phone, car: typeof K5): Promise<void> {
  await (await phone.page()).post({ target: 'communityWrite', type: SHORT_REVIEW, ...car });
}

/**
 * Returns right after the tap, since what follows depends on earlier steps: an empty editor after
 * the detours, but the offer of the draft in the walk that has saved one. The caller waits for
 * what it expects.
 */
async function writeInCafe(phone: Phone): Promise<void> {
  await phone.tapPush({ deeplink: CAFE });
  await phone.tap('글쓰기');
}

async function openPhotoForm(phone: Phone): Promise<void> {
  await phone.openLink(`web/${EVENT_PAGE}/News`);
  await (await phone.page()).post({ target: 'navigateInApp', navTarget: 'BestShotWrite' });
}

/**
 * Needs an open editor for a new post. The request is awaited at the end, so that the draft is on
 * its way to the service before the caller opens another screen.
 */
async function leaveWithDraft(phone: Phone, title: string): Promise<void> {
  await phone.type('제목', title);
  await phone.goBack();
  await phone.tap('나가기');
  await phone.sent('13/temp', 'POST');
}

/** Checks that the editor for a new post in a cafe is empty, and sends a post. */
async function publish(phone: Phone): Promise<void> {
  await phone.see('게시글 작성');
  assert.equal(valueOf(phone, '제목'), '');
  await phone.type('제목', '새 글');
  await phone.type('내용', '본문');
  await phone.tap('작성완료');
  await phone.see('게시글 메뉴');
  // Saving a draft also posts below this path. The pattern wants digits at the end, so
  // `/v7/community/13` matches and `/v7/community/13/temp` does not.
  const { url, body } = phone
    .requests('v7/community/', 'POST')
    .find(({ url }) => /\/\d+$/.test(url.pathname))!;
  assert.equal(url.pathname, '/v7/community/13');
  const { title, id_forum, images, ...cars } = body as Record<string, unknown>;
  assert.deepEqual([title, id_forum, images ?? []], ['새 글', 101, []]);
  // `cars` holds what is left of the body. The two compared cars and the tagged cars must be
  // absent from it, or a car of an earlier screen has slipped into the post.
  assert.deepEqual([cars.target1, cars.target2, cars.id_cargrades], [undefined, undefined, undefined]);
}

async function estimate(phone: Phone): Promise<void> {
  await phone.tap(HOME);
  for (const row of [/^기아/, /^K5/, /^2024/, /노블레스/]) await phone.tap(row);
  await phone.see('견적 계산기');
  await phone.goBack();
}

/**
 * The keys complete the names of the tests, and a later walk looks one up by its text, so renaming
 * a key means changing that walk as well.
 */
const DETOURS: Record<string, (phone: Phone) => Promise<void>> = {
  'a comparison whose second car was not chosen': async (phone) => {
    await phone.openLink('search/2');
    await phone.tap('비교할 차량 선택하기', { index: 0 });
    for (const row of [/^기아/, /^K5/, /^2024/, /노블레스/]) await phone.tap(row);
    await phone.see(/^두 번째 차량의/);
    await phone.tap('닫기');
  },
  'an unchanged edit of another post': async (phone) => {
    await phone.openLink('community/13/1059');
    await phone.tap('게시글 메뉴');
    await phone.tap('수정하기');
    await phone.see('게시글 수정');
    // The title is '' until the post has loaded, and '' counts as false, so this waits for real
    // data that could leak into the next post.
    await phone.waitFor(() => valueOf(phone, '제목'));
  },
};

for (const [name, goThere] of Object.entries(DETOURS)) {
  walk(`a new post contains no data of ${name}`, async (launch) => {
    const phone = await launch({ member });
    await phone.see(HOME);
    await goThere(phone);
    await writeInCafe(phone);
    await publish(phone);
  });
}

walk('a draft is offered after an estimate, and contains no data of that', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://community/write/1/13' });
  await leaveWithDraft(phone, '쓰다 만 글');
  await phone.openLink('home');
  await estimate(phone);
  await writeInCafe(phone);
  await phone.see(OFFER);
  await phone.tap('이어서 작성');
  assert.equal(valueOf(phone, '제목'), '쓰다 만 글');

  // The user chooses another topic. The post still belongs to the screen that has opened the editor.
  await phone.tap('구매고민');
  await phone.tap('확인');
  await phone.tap('자유주제');
  // The draft was begun in forum 1, as its link says, yet `publish` expects 101, the cafe from
  // which the editor was opened this time.
  await publish(phone);
});

walk('a review keeps its car when the page of another car opens the editor', async (launch) => {
  const phone = await launch({ member });
  await phone.see(HOME);
  await phone.openLink('car/1020');
  await review(phone, K5);
  await phone.see(/K5/);
  await phone.type('내용', '조용해요');
  await phone.tapPush({ deeplink: 'kavrin://car/1029' });
  await review(phone, GRANDEUR);
  await phone.see(QUESTION);
  await phone.tap('계속 작성');
  assert.equal(valueOf(phone, '내용'), '조용해요');
  assert.ok(phone.shows(/K5/) && !phone.shows(/그랜저/));

  await phone.goBack();
  await phone.tap('나가기');
  const { body } = await phone.sent(`${SHORT_REVIEW}/temp`, 'POST');
  assert.deepEqual((body as { selectionList: { carData: object } }).selectionList.carData, K5);
});

walk('a new post replaces only the open post, after a confirmation', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://community/write/1/13' });
  await phone.type('제목', '쓰다 만 글');
  await phone.tapPush({ deeplink: CAFE });
  await phone.tap('글쓰기');
  await phone.tap('나가기');
  await phone.see(OFFER);
  await phone.tap('새로 작성');
  assert.equal(valueOf(phone, '제목'), '');
  // One step back must end at the cafe. A replaced editor that was left in the stack would show
  // its heading here.
  await phone.goBack();
  await phone.seeNo('게시글 작성');
  await phone.see('글쓰기');
});

walk('a new post asks for confirmation before it replaces an unfinished photo post', async (launch) => {
  const phone = await launch({ member });
  await phone.see(HOME);
  await openPhotoForm(phone);
  await phone.type('제목', '내 차');
  await phone.tapPush({ deeplink: CAFE });
  await phone.tap('글쓰기');
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('취소');
  assert.equal(valueOf(phone, '제목'), '내 차');
  await phone.openLink('community/write/1/13');
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('확인');
  await phone.see('게시글 작성');
  assert.equal(valueOf(phone, '제목'), '');
});

walk("a review from a car's page offers an existing draft, and creates no empty one", async (launch) => {
  const phone = await launch({ member, link: 'kavrin://community/write/1/13' });
  await leaveWithDraft(phone, '쓰다 만 글');
  await phone.openLink('car/1020');
  await review(phone, K5);
  await phone.see(OFFER);
  await phone.tap('새로 작성');
  await phone.see(/K5/);
  await phone.goBack();
  await phone.seeNo('게시글 작성');
  assert.equal(phone.shows(QUESTION), false);
  await phone.openLink('community/write/1/13');
  // An offer could take a moment to appear, so its absence means something only after a wait.
  await phone.wait(2000);
  assert.equal(phone.shows(OFFER), false);
});

walk('a new post contains nothing of an edited post that is still loading', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://community/13/1059' });
  await phone.tap('게시글 메뉴');
  // The hold must begin before the tap that asks for the post. The answer then arrives at
  // `release`, when the new post is already open.
  const release = phone.holdReplies('community/13/1059');
  await phone.tap('수정하기');
  await phone.openLink('community/write/1/13');
  release();
  await phone.wait(1000);
  await phone.see('게시글 작성');
  assert.equal(valueOf(phone, '제목'), '');
});

walk(
  'a link replaces an unchanged editor with a new post, and keeps the screens above the previous editor',
  async (launch) => {
    const phone = await launch({ member });
    await phone.see(HOME);
    await DETOURS['an unchanged edit of another post']!(phone);
    // 101 is the forum and 13 the end of the path, the values that `publish` compares.
    await phone.openLink('community/write/101/13');
    await publish(phone);

    await phone.openLink('home');
    await openPhotoForm(phone);
    await phone.see('등록하기');
    await phone.tapPush({ deeplink: CAFE });
    await phone.see('글쓰기');
    // The untouched photo form lies below the cafe. The link drops it without a question, and one
    // step back from the new post must still reach the cafe.
    await phone.openLink('community/write/1/13');
    await phone.see('게시글 작성');
    await phone.goBack();
    await phone.see('글쓰기');
  },
);

walk('a draft stays saved or discarded if the app goes to the background at once', async (launch) => {
  const link = 'kavrin://community/write/1/13';
  const phone = await launch({ member, link });
  await phone.type('제목', '쓰다 만 글');
  await phone.goBack();
  await phone.tap('나가기', { pause: 100 });
  await phone.goToBackground();
  await phone.restart({ link });
  await phone.see(OFFER);

  // The second half tests the opposite case: a changed title is discarded, and after the
  // background the edit must show the old title again.
  await phone.restart({ link: 'kavrin://community/13/1130' });
  await phone.tap('게시글 메뉴');
  await phone.tap('수정하기');
  const title = valueOf(phone, '제목');
  await phone.type('제목', '버릴 제목');
  await phone.goBack();
  await phone.tap('확인', { pause: 100 });
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.tap('게시글 메뉴');
  await phone.tap('수정하기');
  assert.equal(valueOf(phone, '제목'), title);
});
