import assert from 'node:assert/strict';

import { answerWithData, createRoute } from '../../service/http';
import { loseFirstAnswer } from '../troubles';
import type { Phone } from './driver/phone';
import { HOME, walk, walkOnAndroid, walkOnIos } from './driver/walk';
import { photograph } from './picture/photograph';

const MEMBER = { member: 'hong@example.com' };
const LINK = 'kavrin://community/13/1132';
const TITLE = /^전기차 충전 예절/;
const HOT_POST = /^장모님이/;
const EVENT_LOG_PERIOD = 3000;
const BLOCKING = { remoteConfig: { block_user_feature: true } };

const loadsOf = (phone: Phone, id: number) =>
  phone.requests(`/community/13/${id}`, 'GET').filter(({ url }) => url.pathname.endsWith(String(id))).length;

const brazeEvents = (phone: Phone) => phone.calls('BrazeReactBridge', 'logCustomEvent').map(([name]) => name);

async function chooseInMenu(phone: Phone, menu: string, row: string, confirmation: string): Promise<void> {
  await phone.tap(menu);
  await phone.tap(row);
  await phone.tap(confirmation);
}

walk('a push opens its post, where a button turns notifications about comments off', async (launch) => {
  const phone = await launch(MEMBER);
  await phone.see(HOME);
  await phone.goToBackground();
  await phone.tapPush({ deeplink: `${LINK}?from=push` });
  await phone.see(TITLE);
  assert.ok(brazeEvents(phone).includes('view_community_post_detail'));

  await phone.tap('댓글 알림 끄기');
  await phone.see('알림 받기가 해제되었습니다.');
  await phone.tap('댓글 알림 켜기');
  await phone.see('이 글의 댓글 업데이트 알림을 받습니다.');
  assert.deepEqual(
    phone.requests('1132/push').map(({ body }) => body),
    [{ push: 'N' }, { push: 'Y' }],
  );
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('a push to another post keeps an unsent comment', async (launch) => {
  const phone = await launch({ ...MEMBER, link: LINK });
  const typed = async () => (await phone.see('댓글 입력')).props.text;
  await phone.see(TITLE);
  await phone.type('댓글 입력', '쓰다 만 댓글');
  await phone.goToBackground();
  await phone.tapPush({ deeplink: 'kavrin://community/13/1149' });
  await phone.see(HOT_POST);
  assert.equal(await typed(), '');
  await phone.openLink(LINK);
  await phone.see(TITLE);
  assert.equal(await typed(), '쓰다 만 댓글');
});

walk('an unsent comment and its photo are restored after the system has ended the app', async (launch) => {
  const photos = [{ name: 'car.jpg', width: 4000, height: 3000 }];
  const phone = await launch({ ...MEMBER, link: LINK, photos });
  await phone.see(TITLE);
  await phone.type('댓글 입력', '쓰다 만 댓글');
  await phone.tap('사진 첨부');
  await phone.see('댓글 등록');
  await phone.goToBackground();

  await phone.restart({ link: LINK });
  await phone.see('첨부한 사진');
  assert.equal((await phone.see('댓글 입력')).props.text, '쓰다 만 댓글');
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');
  const [comment] = phone.requests('1132/comment', 'POST').map(({ body }) => body as { id_image?: number });
  assert.ok(comment?.id_image);
});

walk('a restored comment that was published without an answer is recognised at once', async (launch) => {
  const overrides = [loseFirstAnswer('POST v7/community/:type/:id/comment')];
  const phone = await launch({ ...MEMBER, link: LINK, overrides });
  await phone.type('댓글 입력', '쓰다 만 댓글');
  await phone.goToBackground();

  await phone.restart({ link: LINK });
  // The user sends the comment without touching the text field.
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');
  assert.equal(phone.requests('1132/comment', 'POST').length, 1);
});

const withLink = (link: string) =>
  createRoute('main', 'GET', 'v7/community/:type/:id/comment', () =>
    answerWithData({
      infos: [{ id_comment_info: 1, comment: '여기요', link }],
      total_comment_count: 1,
      current_page: 1,
    }),
  );

for (const [what, link, opened] of [
  ['another post', 'http://m.kavrin.localhost:8080/community/13/1149', { role: 'heading', name: HOT_POST }],
  ['a cafe', 'http://m.kavrin.localhost:8080/forum/101', '세차하는 사람들'],
  ['a page', 'http://shop.example/car', 'shop.example'],
] as const)
  walk(`a double tap on a link in a post opens ${what} only once, above the post`, async (launch) => {
    const phone = await launch({ ...MEMBER, overrides: [withLink(link)] });
    await phone.see(HOME);
    await phone.openLink(LINK);
    await phone.see(TITLE);
    await phone.tap({ role: 'link' }, { times: 2 });
    await phone.see(opened);
    await phone.tap('뒤로 가기');
    await phone.see({ role: 'heading', name: TITLE });
    await phone.tap('뒤로 가기');
    await phone.see(HOME);
  });

walk('a link from a post to itself does not open the post again', async (launch) => {
  const link = 'http://m.kavrin.localhost:8080/community/13/1132?from=share';
  const phone = await launch({ ...MEMBER, overrides: [withLink(link)] });
  await phone.see(HOME);
  await phone.openLink(LINK);
  await phone.tap({ role: 'link' });
  await phone.see(TITLE);
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('only the focused post reloads when the app returns to the foreground', async (launch) => {
  const phone = await launch({ link: LINK });
  await phone.tap(HOT_POST);
  await phone.seeNo(TITLE);
  const [covered, inFront] = [loadsOf(phone, 1132), loadsOf(phone, 1149)];
  await phone.goToBackground();
  await phone.comeToFront();
  assert.deepEqual([loadsOf(phone, 1132), loadsOf(phone, 1149)], [covered, inFront + 1]);
});

walkOnAndroid(
  'the back key goes back one screen at a time, and from a post that a link has opened to the community',
  async (launch) => {
    const variables = { community: { detail: { backToHotTab: { enabled: true } } } };
    const phone = await launch({ ...MEMBER, link: LINK, variables });
    await phone.tap(HOT_POST);
    await phone.tap(/댓글 달기$/);
    await phone.see('대댓글 작성');
    await phone.pressBack();
    await phone.see({ role: 'heading', name: HOT_POST });
    await phone.pressBack();
    await phone.see(TITLE);

    await phone.tap(/댓글 달기$/);
    await phone.pressBack();
    await phone.see(TITLE);
    await phone.pressBack();
    await phone.sent('/new-community/hot');
    assert.equal(phone.hasExited, false);
  },
);

walkOnIos('a long swipe goes back one post, and a short one does not', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink(LINK);
  await phone.tap(HOT_POST);
  const [, handlerTag] = phone.calls('RNGestureHandlerModule', 'createGestureHandler').at(-1)!;
  async function swipe(translationX: number): Promise<void> {
    const [ACTIVE, END] = [4, 5];
    const finger = { handlerTag, translationX, velocityX: 0 };
    await phone.emit('onGestureHandlerStateChange', { ...finger, state: ACTIVE });
    await phone.emit('onGestureHandlerStateChange', { ...finger, oldState: ACTIVE, state: END });
  }

  await swipe(20);
  await phone.see({ role: 'heading', name: HOT_POST });
  await swipe(300);
  await phone.wait(2000);
  await phone.see(TITLE);
  await phone.wait(EVENT_LOG_PERIOD);
  const sent = JSON.stringify(phone.requests('', 'POST').map(({ body }) => body));
  assert.equal(sent.match(/community_post_back_click/g)?.length, 1);
});

walk('blocking the author of a post is sent to the server, and opens the community', async (launch) => {
  const overrides = [loseFirstAnswer('POST v7.2/user/block')];
  const phone = await launch({ ...MEMBER, ...BLOCKING, overrides });
  await phone.see(HOME);
  await phone.openLink(LINK);
  await chooseInMenu(phone, '게시글 메뉴', '사용자 차단', '차단');
  await phone.see('차단이 완료되었습니다.');
  assert.deepEqual((await phone.sent('user/block')).body, { id_user: 3 });
  assert.equal(phone.device.storage.get('blockedUsers'), '[3]');
  await phone.sent('/new-community/all');
  await phone.seeNo(TITLE);
});

walk('a late answer to a block does not close the post that was opened meanwhile', async (launch) => {
  const phone = await launch({ ...MEMBER, ...BLOCKING });
  await phone.see(HOME);
  await phone.openLink(LINK);
  const release = phone.holdReplies('user/block');
  await chooseInMenu(phone, '게시글 메뉴', '사용자 차단', '차단');
  await phone.openLink('kavrin://community/13/1149');
  await phone.see({ role: 'heading', name: HOT_POST });
  release();
  await phone.see('차단이 완료되었습니다.');
  await phone.see({ role: 'heading', name: HOT_POST });
  assert.deepEqual(phone.requests('/new-community/all'), []);
});

walk('reported comments and those of blocked authors disappear only on this device', async (launch) => {
  const phone = await launch({ ...MEMBER, ...BLOCKING, link: LINK });
  await phone.see(/^기름때삼촌/);
  await chooseInMenu(phone, '댓글 메뉴', '사용자 차단', '차단');
  await phone.seeNo(/^기름때삼촌/);
  await chooseInMenu(phone, '댓글 메뉴', '댓글 신고', '신고하기');
  await phone.sent('1132/comment/5405/report');
  await phone.seeNo(/^사과한입/);
  assert.deepEqual(phone.requests('user/block'), []);
  const { storage } = phone.device;
  assert.deepEqual([storage.get('blockedUsers'), storage.get('blockedComments')], ['[17]', '[5405]']);
});

walk('the comments of a blocked author disappear from the best comments', async (launch) => {
  const phone = await launch({ ...MEMBER, ...BLOCKING, link: 'kavrin://community/27/1012' });
  await phone.see('BEST 1');
  await chooseInMenu(phone, '댓글 메뉴', '사용자 차단', '차단');
  await phone.seeNo('BEST 1');
  await phone.see(/^좋아요 5개를 받으면/);
});

walk('a comment can only be sent once its photo is uploaded', async (launch) => {
  const phone = await launch({ ...MEMBER, link: LINK, photos: [{ name: 'car.jpg' }] });
  await phone.type('댓글 입력', '사진 올립니다');
  const release = phone.holdReplies('image_upload');
  await phone.tap('사진 첨부');
  await phone.see('첨부한 사진');
  assert.equal(phone.shows('댓글 등록'), false);
  release();
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');
  const { body } = await phone.sent('1132/comment', 'POST');
  assert.match(JSON.stringify(body), /^{"comment":"사진 올립니다","id_image":\d+}$/);
  await phone.see('댓글 사진 크게 보기');
});

walkOnIos('without permission for photos, the comment field offers to open the settings', async (launch) => {
  const phone = await launch({ ...MEMBER, link: LINK, permissions: { photos: false } });
  await phone.tap('사진 첨부');
  await phone.see('저장공간 접근 권한 요청');
});

walk('wrong data in a post do not crash the app', async (launch) => {
  const link = { title: { text: '제목' }, image: 7, link: 'https://shop.example/car' };
  const extra = JSON.stringify([
    { type: 'text', content: { text: '글' } },
    { type: 'image', payload: { 0: { imagePath: 7 } } },
    { type: 'link', payload: { 0: { data: link } } },
    { type: 'text', content: '남은 글' },
  ]);
  const post = { id_contents: 1132, type: 13, title: '이상한 글', forum: { id: 1 }, extra, nick_name: ['a'] };
  const comment = { id_comment_info: 1, comment: ['a'], image_url: 7, link: link.link, link_title: {} };
  const phone = await launch({
    link: LINK,
    overrides: [
      createRoute('main', 'GET', 'v7/community/:type/:id', () => answerWithData(post)),
      createRoute('main', 'GET', 'v7/community/:type/:id/comment', () =>
        answerWithData({ infos: [comment], total_comment_count: 1, current_page: 1 }),
      ),
    ],
  });
  await phone.see('이상한 글');
  // On iOS the text of a post is in a read-only text field.
  const inFields = () => phone.findAll({ role: 'textbox' }).map(({ props }) => props.text);
  await phone.waitFor(() => [...phone.texts(), ...inFields()].includes('남은 글'), 'the sound text');
  assert.ok(phone.findAll(link.link).length >= 2);
});

walk('a post keeps its scroll position after seven other posts were open above it', async (launch) => {
  const phone = await launch({ ...MEMBER, link: LINK });
  const LIST = '놓치기 아까운 HOT글';
  const countLists = () => phone.findAll(LIST, { includeHidden: true }).length;
  const others = [HOT_POST, /^우리 집 막내/, HOT_POST, /^우리 집 막내/, HOT_POST, /^우리 집 막내/, HOT_POST];
  await phone.scroll(LIST, 150);
  const left = await photograph(phone);
  for (const title of others) await phone.tap(title);
  assert.ok(countLists() < others.length, 'Those far below still have their content.');
  for (const _ of others) await phone.tap('뒤로 가기');
  assert.equal(countLists(), 1);
  assert.ok(left.equals(await photograph(phone)));
});

walk('a photo post can be read and closed while the list of other photos is loading', async (launch) => {
  const phone = await launch({ link: 'kavrin://home' });
  await phone.see(HOME);
  phone.holdReplies('community/home/contents');
  await phone.openLink('kavrin://community/13/1125');
  await phone.see('이런 사진은 어때요?');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('going back from one comment thread to another shows the right comments', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://mypage' });
  await phone.tap('MY 활동');
  await phone.tap(/^작성 댓글/);
  await phone.tap('2번 규칙 좋아요. 광고는 광고라고!');
  await phone.tap('본문보기');
  await phone.tap('댓글 달기', { index: 0 });
  await phone.see('대댓글 작성');
  await phone.see('두아이아빠');
  await phone.tap('뒤로 가기');
  await phone.see('커뮤니티 이용 규칙을 새로 정리했습니다');
  await phone.tap('뒤로 가기');
  await phone.see('본문보기');
  await phone.see('길동');
  assert.ok(!phone.shows('두아이아빠'));
});

walkOnAndroid(
  'going back from a car that was opened from a post leads to the post, also if another car is open below',
  async (launch) => {
    const phone = await launch({ link: 'kavrin://car/1029' });
    await phone.page();
    await phone.openLink('kavrin://community/26/1004');
    await phone.tap(/^기아 레이 24년식/);
    await phone.seeNo('게시글 메뉴');
    await phone.pressBack();
    await phone.see('게시글 메뉴');
  },
);
