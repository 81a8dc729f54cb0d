/*
 * Checks the editor for posts and similar forms: inserting photos, asking before text is lost,
 * keeping drafts, and reacting to pushes. The tests type into a form and then interrupt it with
 * the back key, a push, or a restart that stands for the system ending the app. Two questions have
 * to be told apart: `QUESTION` belongs to a new post, which is stored as a draft on leaving, and
 * `LOSS` to forms whose changes are dropped. Where replies are held back, the test can act while a
 * request is still under way.
 */
import assert from 'node:assert/strict';

import { EVENT_PAGE } from '../sampleAddresses';
import type { Phone } from './driver/phone';
import { HOME, walk, walkOnAndroid, walkOnIos } from './driver/walk';

const WRITER = { member: 'hong@example.com', link: 'kavrin://community/write/1/13' };
const QUESTION = '글 작성을 취소하시겠습니까?';
const LOSS = '입력하신 내용이 삭제됩니다.';

/**
 * This looks at the present state and doesn't wait. One element with the label and exactly this
 * text is enough.
 */
const holds = (phone: Phone, label: string, text: string) =>
  phone.findAll(label).some(({ props }) => props.text === text);

walk('chosen photos are inserted at the cursor in their order, and uploaded', async (launch) => {
  const photos = [
    { name: 'wide.jpg', width: 4000, height: 2000 },
    { name: 'moving.gif', mime: 'image/gif' },
  ];
  const phone = await launch({ ...WRITER, photos });
  await phone.type('제목', '주말 세차');
  await phone.type('내용', '전과후');
  // The text has three characters. With the cursor at 2, the photos split it into '전과' and '후'.
  await phone.fire('내용', 'topSelectionChange', { selection: { start: 2, end: 2 } });

  // With the replies held back, the first press on the button surely happens during the upload. It
  // must show a notice instead of sending the post.
  const release = phone.holdReplies('image_upload');
  await phone.tap('사진 첨부');
  await phone.waitFor(() => phone.findAll('사진 삭제', { includeHidden: true }).length === 2);
  await phone.tap('작성완료');
  await phone.see(/사진을 올리고 있습니다/);

  release();
  await phone.wait(1000);
  await phone.tap('작성완료');
  // The check of the ending leaves out other requests below this path, such as those that store a
  // draft at `13/temp`.
  const post = await phone.waitFor(() =>
    phone.requests('v7/community/13', 'POST').find(({ url }) => url.pathname.endsWith('/13')),
  );
  const blocks: { content?: string; payload?: Record<string, { imagePath: string }> }[] = JSON.parse(
    (post.body as { extra: string }).extra,
  );
  // A text block yields its text and a photo block the extension of its file. So the list shows
  // the order of the blocks, and that the JPEG and the GIF have kept their own formats.
  const kinds = blocks.map(
    ({ content, payload = {} }) => content ?? Object.values(payload)[0]?.imagePath.split('.').at(-1),
  );
  assert.deepEqual(kinds, ['전과', 'jpeg', 'gif', '후']);

  // In latin1 every byte becomes one character, so the binary upload can be searched like text.
  const uploads = phone.requests('image_upload').map(({ body }) => (body as Buffer).toString('latin1'));
  // The pattern is counted once per frame. Two matches mean that the GIF is still animated after
  // the upload.
  const frames = uploads.find((upload) => upload.includes('GIF89a'))?.match(/\x21\xF9\x04/g);
  assert.equal(frames?.length, 2);
  assert.ok(uploads.some((upload) => upload.includes('wide.jpg.1280.jpeg')));
});

walkOnIos('without permission for photos, the editor offers to open the settings', async (launch) => {
  const phone = await launch({ ...WRITER, permissions: { photos: false } });
  await phone.tap('사진 첨부');
  await phone.see('저장공간 접근 권한 요청');
  await phone.tap('확인');
  await phone.seeNo('저장공간 접근 권한 요청');
  assert.equal(phone.calls('LinkingManager', 'openSettings').length, 1);
});

walkOnAndroid('the back key asks before it closes a post, and the draft is offered later', async (launch) => {
  const phone = await launch(WRITER);
  await phone.type('제목', '쓰다 만 글');
  // The first press opens the question, the second closes only the question, and the third opens
  // it again, so that the post can be left.
  await phone.pressBack();
  await phone.see(QUESTION);
  await phone.pressBack();
  await phone.seeNo(QUESTION);
  await phone.pressBack();
  await phone.tap('나가기');
  await phone.sent('13/temp', 'POST');
  await phone.seeNo('게시글 작성');

  await phone.openLink(WRITER.link);
  await phone.tap('이어서 작성');
  assert.ok(phone.findAll('제목').some(({ props }) => props.text === '쓰다 만 글'));
  await phone.pressBack();
  await phone.seeNo('게시글 작성');
  // The restored draft hasn't been changed, so one press closes it without a question.
  assert.equal(phone.shows(QUESTION), false);
});

walk('the sheet for car tags opens after the dialog before it has closed', async (launch) => {
  const phone = await launch({ ...WRITER, link: 'kavrin://community/write/1/12' });
  await phone.tap('차량 선택');
  for (const row of [/^기아/, /^K5/, /^2024/, /노블레스/]) await phone.tap(row);
  await phone.tap('차량태그');
  await phone.tap('차량태그하기');
  await phone.see('브랜드를 선택하세요');
});

walk('a push opens above an unfinished post, or asks before it closes the post', async (launch) => {
  const phone = await launch({ member: WRITER.member });
  await phone.see(HOME);
  // This puts another post below the editor, so the editor isn't directly above the home.
  await phone.openLink('community/13/1132');
  await phone.openLink(WRITER.link);
  await phone.type('제목', '쓰다 만 글');
  await phone.tapPush({ deeplink: 'kavrin://community/29/1131' });
  await phone.see('무선충전 패드에 두면 휴대폰이 따끈해져요');
  assert.equal(phone.shows(QUESTION), false);

  // Unlike the push before, this one leads to the home, which would close the post. So the app has
  // to ask.
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.tap('계속 작성');
  assert.ok(holds(phone, '제목', '쓰다 만 글'));
  await phone.tap('차량태그');
  await phone.see('브랜드를 선택하세요');
  // The sheet for tags is still open here, and the question has to be usable nevertheless.
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.tap('나가기');
  await phone.see(HOME);
  await phone.sent('13/temp', 'POST');
});

walk('the confirmation to close a form appears above its open sheet, and keeps the sheet', async (launch) => {
  const phone = await launch({ member: WRITER.member });
  await phone.see(HOME);
  await phone.openLink(`web/${EVENT_PAGE}/News`);
  const page = await phone.page();
  // The form is opened by a message from the hosted page, as its own link would do it.
  await page.post({ target: 'navigateInApp', navTarget: 'BestShotWrite' });
  await phone.type('제목', '쓰다 만 글');
  await phone.tap('차량태그');
  await phone.tap(/^기아/);
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.see(LOSS);
  await phone.tap('취소');
  // The sheet must still list the models of the brand that was chosen before the question.
  // Otherwise this row would be missing.
  await phone.tap(/^K5/);
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.tap('확인');
  await phone.see(HOME);
});

walk('a push asks for confirmation before it closes a changed post or the form of a cafe', async (launch) => {
  const phone = await launch({ member: WRITER.member });
  await phone.see(HOME);
  await phone.openLink(WRITER.link);
  await phone.type('제목', '고칠 글');
  await phone.type('내용', '본문');
  // The post has to be published first, because `LOSS` is the question for changes to an existing
  // post.
  await phone.tap('작성완료');
  await phone.tap('게시글 메뉴');
  await phone.tap('수정하기');
  await phone.type('내용', '고친 본문');
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.see(LOSS);
  await phone.tap('취소');
  await phone.tap('수정완료');
  await phone.see('수정이 완료되었습니다.');

  await phone.openLink('community/cafe');
  await phone.tap('카페 만들기');
  await phone.tap('카페 만들기');
  await phone.type('카페를 간단하게 소개해주세요.', '주말마다');
  await phone.tapPush({ deeplink: 'kavrin://forum/101' });
  await phone.see(LOSS);
  await phone.tap('취소');
  assert.ok(holds(phone, '카페를 간단하게 소개해주세요.', '주말마다'));
  await phone.tapPush({ deeplink: 'kavrin://forum/101' });
  await phone.tap('확인');
  await phone.sent('forums/101');
  await phone.seeNo('카페를 간단하게 소개해주세요.');
});

walk(
  'a post is offered as a draft after the system has ended the app, until it is published',
  async (launch) => {
    const phone = await launch(WRITER);
    const offer = '이어서 작성하시겠습니까?';
    await phone.type('제목', '쓰다 만 글');
    await phone.goToBackground();
    await phone.comeToFront();
    // The app was still running, so its editor is intact and nothing needs to be offered.
    assert.equal(phone.shows(offer), false);
    // The restart gives the editor no chance to ask or save. What was typed has to be stored when
    // the app goes to the background.
    await phone.goToBackground();

    await phone.restart({ link: WRITER.link });
    await phone.tap('이어서 작성');
    assert.ok(holds(phone, '제목', '쓰다 만 글'));
    await phone.type('내용', '본문');
    await phone.tap('작성완료');
    await phone.see('게시글 메뉴');
    await phone.restart({ link: WRITER.link });
    // That an offer is missing means something only after the app has asked for a draft and had
    // time to show it.
    await phone.sent('community/temp', 'GET');
    await phone.wait(1000);
    assert.equal(phone.shows(offer), false);
  },
);

walk('the changes of a post are kept after the system has ended the app', async (launch) => {
  const phone = await launch(WRITER);
  await phone.type('제목', '고칠 글');
  await phone.type('내용', '본문');
  await phone.tap('작성완료');
  const { url } = await phone.sent('/push', 'POST');
  const edit = async () => {
    await phone.tap('게시글 메뉴');
    await phone.tap('수정하기');
  };
  await edit();
  await phone.type('내용', '고친 본문');
  await phone.goBack();
  await phone.see(LOSS);
  await phone.tap('취소');
  await phone.goToBackground();

  await phone.restart({ link: `kavrin:/${url.pathname.replace('/v7', '').replace('/push', '')}` });
  await edit();
  assert.ok(holds(phone, '내용', '고친 본문'));
});

walk(
  'a push during the sending of a post asks for no confirmation, and a notice shows the result',
  async (launch) => {
    const phone = await launch({ member: WRITER.member });
    await phone.see(HOME);
    await phone.openLink(WRITER.link);
    await phone.type('제목', '보내는 글');
    await phone.type('내용', '본문');
    // The reply stays away until the home is open, so the notice has to appear although the editor
    // is gone.
    const release = phone.holdReplies('v7/community/13');
    await phone.tap('작성완료');
    await phone.tapPush({ deeplink: 'kavrin://home' });
    await phone.see(HOME);
    assert.equal(phone.shows(QUESTION), false);
    release();
    await phone.see('게시글이 등록되었습니다.');

    // Sending a post must not stop later drafts from being stored and offered.
    await phone.openLink(WRITER.link);
    await phone.type('제목', '쓰다 만 글');
    await phone.tap('뒤로 가기');
    await phone.tap('나가기');
    await phone.openLink(WRITER.link);
    await phone.see('이어서 작성');
  },
);
