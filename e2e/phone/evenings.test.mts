/*
 * Strings many features together on one phone and checks that a value entered in one place turns
 * up there again and not elsewhere. Taps, pushes, links and messages from web pages move between
 * screens, and the checks compare text fields, page addresses and the bodies of sent requests.
 * State builds up from step to step: drafts, chosen cars, regions and logins made early in a walk
 * are what its later checks look for, so a step can rarely be moved or dropped alone.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import type { Query, TextPattern } from './driver/queries';
import { signIn } from './driver/signIn';
import { HOME, walk } from './driver/walk';
import { endSessions } from '../../service/members';

// Each test uses many features one after the other without restarting the app, as a user may do in one evening. Data of one
// feature must not appear in the next.

const member = 'hong@example.com';

/**
 * The order is that of the lists a user goes through: brand, model, year, grade. `tapAll` taps
 * them so, and `write` takes its fields by position and skips the year.
 */
const GRANDEUR = ['현대', '그랜저', /^2024/, '2.5 프리미엄'];
const K5 = ['기아', 'K5', /^2024/, '하이브리드 노블레스'];
const K8 = ['기아', 'K8', /^2024/, '2.5 노블레스'];
const CAYENNE = ['포르쉐', '카이엔', /^2024/, '카이엔'];

const SAVED_ON_LEAVING = '작성하신 내용은 임시저장됩니다.';
const LOST_ON_LEAVING = '입력하신 내용이 삭제됩니다.';

const SHORT_REVIEW = 26;

const openTab = (phone: Phone, name: string) => phone.tap({ role: 'tab', name });

async function tapAll(phone: Phone, ...names: readonly Query[]): Promise<void> {
  for (const name of names) await phone.tap(name);
}

/**
 * Takes the last of several textboxes with that name, as an editor may lie above another. Without
 * a match the result is undefined, not '', so a check for '' also proves that the field exists.
 */
const textIn = (phone: Phone, name: string) => phone.findAll({ role: 'textbox', name }).at(-1)?.props.text;

async function seeFields(phone: Phone, texts: Record<string, string>): Promise<void> {
  for (const [name, text] of Object.entries(texts))
    await phone.waitFor(() => textIn(phone, name) === text, `"${text}" in "${name}"`);
}

/**
 * A key that is missing from the address reads as undefined, which the walks use to check that
 * nothing was passed on. Of a repeated key, the last value remains.
 */
const keysOf = (address: string) => Object.fromEntries(new URL(address).searchParams);

/** Returns the body of the last successful request with this method and path. */
function bodyOf(phone: Phone, method: string, path: RegExp): Record<string, unknown> {
  // Picks the last matching request whatever its status and checks the status afterwards. A
  // failure after an earlier success therefore fails the test instead of returning the older body.
  const sent = phone.service.requests.findLast(
    (request) => request.method === method && path.test(request.url.pathname),
  );
  assert.equal(sent?.status, 200, `${method} ${path}`);
  return sent.body as Record<string, unknown>;
}

/** Returns the message with which a car's page opens the editor for a post about the car. */
const write = (type: number, gradeId: number, [brand, model, , grade]: readonly TextPattern[]) => ({
  ...{ target: 'communityWrite', type, gradeId, year: 2024 },
  ...{ brand, model, grade },
});

walk('a member compares two cars, and requests a consultation about the second', async (launch) => {
  const phone = await launch({ member });
  await phone.see(HOME);
  await openTab(phone, '탐색');
  await phone.tap({ role: 'button', name: '검색' });
  await phone.type('모델 검색', '그랜저');
  await phone.tap('현대 그랜저 24년식');
  await phone.tap(/^2.5 프리미엄/);
  const grandeur = await phone.page();
  assert.match(grandeur.url(), /car-detail\/1029/);

  await grandeur.post({ target: 'calculator', gradeId: 1029 });
  await phone.tap('파노라마 선루프');
  await openTab(phone, '렌트');
  await tapAll(phone, '60개월', '렌트 견적 계산하기');
  await phone.see('견적 계산 결과');
  const { car_options, duration } = bodyOf(phone, 'POST', /V7\/calculator$/);
  assert.deepEqual([car_options, duration], ['3006', 60]);

  // A friend sends a link to other cars. Then the user puts the phone away for half an hour.
  await phone.tapPush({ deeplink: 'kavrin://car-match/1051/1089' });
  await phone.see(/팰리세이드/);
  await phone.goToBackground();
  await phone.wait(30 * 60_000);
  await phone.comeToFront();
  await phone.goBack();
  await phone.see('견적 계산 결과');
  // After 30 × 60,000 ms in the background and a visit to other cars, the result must still be the
  // one calculated before.
  await phone.see('1,190,000원');
  await phone.goBack();
  await (await phone.page()).post({ target: 'back' });
  await phone.goBack();
  await phone.goBack();

  await openTab(phone, 'VS 차량 비교');
  await phone.tap('비교할 차량 선택하기', { index: 0 });
  // The last tap for the first car leads straight to the brands for the second car, so both lists
  // can be tapped in one go.
  await tapAll(phone, ...GRANDEUR, ...CAYENNE);
  // 13,310만원 is 133,100,000원, the price that the calculator shows for the same car further down.
  await phone.see('13,310만원');
  await phone.tap(/^포르쉐 카이엔/);
  const cayenne = await phone.page();
  assert.match(cayenne.url(), /car-detail\/1562/);
  await cayenne.post({ target: 'back' });
  await phone.see(/^현대 그랜저/);
  await phone.goBack();

  await openTab(phone, '홈');
  await tapAll(phone, HOME, ...CAYENNE);
  await phone.see('133,100,000원');
  await openTab(phone, '렌트');
  // This car can only be rented for 36 or 48 months.
  await phone.tap('렌트 견적 계산하기');
  await phone.see('최저 월납입금');
  await phone.tap('입력한 조건으로 구매 상담 신청하기');
  const form = await phone.page();
  const { id_cargrade, pay_type, duration: term, options, id_user } = keysOf(form.url());
  // Values from an address are text. 48 is the term that was selected without a tap, `options` is
  // absent as no option was tapped, and `id_user` is the member.
  assert.deepEqual([id_cargrade, pay_type, term, options, id_user], ['1562', '4', '48', undefined, '1']);

  await form.post({ target: 'estimateList' });
  await phone.see('견적함');
  await phone.goBack();
  await phone.see('133,100,000원');
  await phone.goBack();
  await phone.see(HOME);
});

walk('a question about two cars stays unchanged while its author looks at other cars', async (launch) => {
  const phone = await launch({ member });
  await phone.see(HOME);
  await openTab(phone, '커뮤니티');
  await tapAll(phone, '글쓰기', '구매고민 작성');
  // The keys are the names of the text fields, so the object can be handed to `seeFields` as it
  // is.
  const question = { 제목: '그랜저냐 K8이냐', 예산: '4천만원', 내용: '아이 둘, 출퇴근 60km입니다.' };
  await phone.type('제목', question.제목);
  await phone.type('예산', question.예산);
  // Both places for a car carry the same label, so the first is picked by index; once it is
  // filled, one label is left.
  await phone.tap('차량 선택', { index: 0 });
  await tapAll(phone, ...GRANDEUR);
  await phone.tap('차량 선택');
  await tapAll(phone, ...K8);
  const seeCars = async () => {
    await phone.see(/^현대 그랜저/);
    await phone.see(/^기아 K8/);
  };
  await phone.tapPush({ deeplink: 'kavrin://car-match/1051/1089' });
  await phone.see(/팰리세이드/);
  await phone.goBack();
  await phone.see('게시글 작성');
  await seeCars();
  await phone.type('내용', question.내용);
  await phone.goBack();
  await phone.see(SAVED_ON_LEAVING);
  await phone.tap('나가기');

  await openTab(phone, '홈');
  await tapAll(phone, HOME, ...K5);
  await phone.see('견적 계산기');
  await phone.goBack();
  await openTab(phone, '커뮤니티');
  // The user asks for a free topic, but the draft is a question. Continuing it must bring back the
  // question's fields, and the post goes to path 12 with both cars.
  await tapAll(phone, '글쓰기', '자유주제 작성', '이어서 작성');
  await seeFields(phone, question);
  await seeCars();
  await phone.tap('작성완료');
  await phone.see('게시글 메뉴');
  const { title, price, target1, target2, id_forum } = bodyOf(phone, 'POST', /community\/12$/);
  assert.deepEqual([title, price, target1, target2, id_forum], [question.제목, question.예산, 1029, 1155, 1]);

  await phone.tap('비교 결과 보기');
  await seeCars();
  await phone.goBack();
  await tapAll(phone, '게시글 메뉴', '수정하기');
  await seeFields(phone, question);
  await phone.type('예산', '4천5백만원');
  // The user can look at the car of another post. The unsaved changes in the editor must not get lost.
  await phone.tapPush({ deeplink: 'kavrin://car-match/1051/1089' });
  await phone.tap(/^현대 팰리세이드/);
  const palisade = await phone.page();
  assert.match(palisade.url(), /car-detail\/1089/);
  await palisade.post({ target: 'back' });
  await phone.goBack();
  await seeFields(phone, { ...question, 예산: '4천5백만원' });
  await phone.tap('수정완료');
  await phone.see('수정이 완료되었습니다.');
  // An edit is a PUT with the number of the post at the end, which sets it apart from the POST
  // that created it.
  const edit = bodyOf(phone, 'PUT', /community\/12\/\d+$/);
  assert.deepEqual([edit.price, edit.target1, edit.target2], ['4천5백만원', 1029, 1155]);
  await phone.see('4천5백만원');
});

walk('a review keeps its car, and each search its region, while other features are used', async (launch) => {
  const phone = await launch({ member });
  const words = '조용하고 넓어서 오래 타고 싶습니다.';
  const seeReview = async () => {
    await phone.see('기아 K5 하이브리드 노블레스');
    await seeFields(phone, { 내용: words });
  };
  await phone.see(HOME);
  await phone.openLink('car/1152');
  await (await phone.page()).post(write(SHORT_REVIEW, 1152, K5));
  await phone.type('내용', words);
  await phone.tapPush({ deeplink: 'kavrin://car/1029' });
  await (await phone.page()).post(write(SHORT_REVIEW, 1029, GRANDEUR));
  await phone.see(SAVED_ON_LEAVING);
  await phone.tap('나가기');
  await phone.tap('이어서 작성');
  await seeReview();
  await phone.goBack();
  assert.equal(phone.shows(SAVED_ON_LEAVING), false);

  await phone.tapPush({ deeplink: 'kavrin://home' });
  await openTab(phone, '탐색');
  await openTab(phone, '조건별 검색');
  // The pattern for the button wants a count that does not start with 0, so the tap needs a search
  // that has found cars.
  await tapAll(phone, '전기차', '서울', '경기', '수원시', 'SUV', /^[1-9]\d*대 모델보기$/);
  await phone.see(/니로 EV/);

  await openTab(phone, '커뮤니티');
  await tapAll(phone, '글쓰기', '자유주제 작성', '이어서 작성');
  await seeReview();
  await tapAll(phone, { role: 'radio', name: /4점/ }, '작성완료');
  await phone.see('게시글 메뉴');
  // Compares the whole body: the review sends the car's number, but not its brand, model or year.
  assert.deepEqual(bodyOf(phone, 'POST', /community\/26$/), {
    id_cargrade: 1152,
    score: 4,
    contents: words,
  });
  await phone.goBack();

  // The list of all electric cars has its own setting for the region.
  await openTab(phone, '탐색');
  await tapAll(phone, /^전기차 한 눈에 보기/, '서울', '부산', /^롱레인지 GT-라인/);
  const electric = await phone.page();
  assert.equal(keysOf(electric.url()).location, '부산');
  await electric.followLink('http://m.kavrin.localhost:8080/brand/1/BMW');
  await phone.see('5시리즈 24년식');
  await phone.goBack();
  await electric.post({ target: 'back' });
  await phone.see('부산');
  await phone.goBack();
  await openTab(phone, '조건별 검색');
  await phone.tap('전기차');
  // This search must still have its own region, although the list of electric cars was set to 부산
  // in between.
  await phone.see('경기 수원시');
  await tapAll(phone, '해치백', /^[1-9]\d*대 모델보기$/);
  await phone.see('해치백 조건 삭제');
  const { query } = await phone.sent('car/search/electric');
  assert.deepEqual([query.get('area_1'), query.get('area_2')], ['경기도', '수원시']);

  await phone.openLink('car/1029');
  await (await phone.page()).post(write(SHORT_REVIEW, 1029, GRANDEUR));
  await phone.see('현대 그랜저 2.5 프리미엄');
  await seeFields(phone, { 내용: '' });
});

walk('a photo post, posts in two cafes and an edit do not mix their data', async (launch) => {
  const phone = await launch({ member, photos: [{ name: 'car.jpg' }] });
  const cafe = { deeplink: 'kavrin://forum/107' };
  await phone.see(HOME);
  await openTab(phone, '커뮤니티');
  await (await phone.page()).post({ target: 'navigate', navTo: 'BestShotWrite' });
  await tapAll(phone, '브랜드 선택', '기아');
  await phone.type('제목', '세차한 날');
  await phone.type('내용', '반짝반짝');
  await phone.tap('사진 첨부');
  await phone.see('사진 삭제');
  await tapAll(phone, '차량태그', ...GRANDEUR);

  await phone.tapPush(cafe);
  await tapAll(phone, '가입하기', '글쓰기');
  await phone.see(LOST_ON_LEAVING);
  await phone.tap('취소');
  await seeFields(phone, { 제목: '세차한 날', 내용: '반짝반짝' });
  await phone.tap('등록하기');
  await phone.see('게시글 메뉴');
  const photo = bodyOf(phone, 'POST', /community\/13$/);
  // The cafe opened above the form is 107, but the photo post keeps forum 1, its tag and its car.
  assert.deepEqual([photo.tag, photo.id_forum, photo.id_cargrades], [['내차사진'], 1, [1029]]);
  assert.equal((photo.images as unknown[]).length, 1);

  await phone.tapPush({ deeplink: 'kavrin://home' });
  await openTab(phone, '탐색');
  await openTab(phone, 'VS 차량 비교');
  await phone.tap('비교할 차량 선택하기', { index: 0 });
  await phone.tap('닫기');
  await phone.tapPush(cafe);
  await phone.tap('글쓰기');
  await seeFields(phone, { 제목: '', 내용: '' });
  assert.equal(phone.shows('사진 삭제'), false);
  await phone.type('제목', '가입 인사');
  await phone.type('내용', '잘 부탁드립니다');
  await tapAll(phone, '차량태그', ...K5);
  await phone.tap('작성완료');
  await phone.see('게시글 메뉴');
  const greeting = bodyOf(phone, 'POST', /community\/13$/);
  // `images` and `tag` must be absent, as they belong to the photo post sent before; the car is
  // now 1152 and not 1029.
  assert.deepEqual(
    [greeting.title, greeting.id_forum, greeting.id_cargrades, greeting.images, greeting.tag],
    ['가입 인사', 107, [1152], undefined, undefined],
  );
  await phone.type('댓글 입력', '토요일에 뵐게요');
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');

  // Later, a push about an answer leads back to the post.
  await phone.tapPush({ deeplink: 'kavrin://home' });
  // Takes the number of the post from the address of its comment, as the walk does not know it
  // beforehand: a path ending in `/1234/comment` gives 1234.
  const [, id] = /(\d+)\/comment$/.exec((await phone.sent('/comment', 'POST')).url.pathname)!;
  await phone.tapPush({ deeplink: `kavrin://community/13/${id}` });
  await tapAll(phone, '게시글 메뉴', '수정하기');
  await seeFields(phone, { 제목: '가입 인사' });
  await phone.tapPush({ deeplink: 'kavrin://forum/101' });
  await phone.tap('글쓰기');
  await seeFields(phone, { 제목: '', 내용: '' });
  await phone.type('제목', '번개 공지');
  await phone.type('내용', '토요일 8시');
  await phone.tap('작성완료');
  await phone.see('게시글 메뉴');
  const notice = bodyOf(phone, 'POST', /community\/13$/);
  assert.deepEqual([notice.title, notice.id_forum], ['번개 공지', 101]);
  // The edit was opened and left without a change, so it must not have sent anything.
  assert.deepEqual(phone.requests('v7/community', 'PUT'), []);
});

walk('two members share a phone, and neither sees data of the other', async (launch) => {
  const phone = await launch({ member });
  const unsent = '쓰다 만 댓글';
  await phone.see(HOME);
  await phone.openLink('community/13/1132');
  await phone.type('댓글 입력', unsent);
  await phone.goBack();

  await openTab(phone, '마이페이지');
  await tapAll(phone, '설정', '알림 설정', { role: 'switch', name: '활동' });
  assert.equal(bodyOf(phone, 'POST', /user\/info\/settings$/).comment_push, 'N');
  await phone.goBack();
  await phone.tap('회원 정보 수정');
  await seeFields(phone, { 이름: '홍길동' });
  await phone.type('이름', '홍길순');
  // Ends the login on the service while a change is still unsaved. The next tap on save then leads
  // to the login screen, from which the walk also visits another screen before it signs in.
  endSessions(phone.service);
  await tapAll(phone, '수정하기', '비밀번호 찾기');
  await phone.goBack();
  await signIn(phone);
  await seeFields(phone, { 이름: '홍길순', '휴대전화 번호': '01000000001' });
  await phone.tap('수정하기');
  await phone.see('회원정보가 수정되었습니다.');
  const { name, phone: number, gender, buy_count } = bodyOf(phone, 'PUT', /user\/info$/);
  assert.deepEqual([name, number, gender, buy_count], ['홍길순', '01000000001', 'male', 2]);
  await phone.tap('로그아웃');
  await phone.see('비회원 견적함');

  await phone.openLink('new-car-consulting-landing');
  await phone.tap('비회원 상담신청');
  const form = await phone.page();
  // The member has just logged out, so the form for guests must not receive a token.
  assert.equal(keysOf(form.url()).token, undefined);
  await form.post({ target: 'estimateList', guestToken: 'kavrin-guest-9001' });
  await phone.see('기아 스포티지 24년식');
  await phone.goBack();
  await phone.goBack();

  await phone.tap('로그인');
  await signIn(phone, 'member02@example.com', 'drive123!');
  await phone.openLink('community/13/1132');
  // The first member left a comment unsent on this very post. It is hidden from the second member,
  // and must come back when the first one logs in again.
  await seeFields(phone, { '댓글 입력': '' });
  await phone.goBack();
  await openTab(phone, '마이페이지');
  await phone.see('두아이아빠');
  await phone.tap('견적함');
  await phone.see('신차 구매 상담 신청');
  assert.equal(phone.shows('기아 스포티지 24년식'), false);
  await phone.goBack();
  await tapAll(phone, '설정', '회원 정보 수정');
  await seeFields(phone, { 이름: '이지우', '휴대전화 번호': '01000000002' });
  await tapAll(phone, '로그아웃', '로그인');
  await signIn(phone);
  await phone.openLink('community/13/1132');
  await seeFields(phone, { '댓글 입력': unsent });
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');
  assert.equal(bodyOf(phone, 'POST', /1132\/comment$/).comment, unsent);
});

walk('a guest searches for cars, opens pushes, and logs in to comment on a post', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await openTab(phone, '탐색');
  await openTab(phone, '조건별 검색');
  await tapAll(phone, '디젤', 'SUV', /^[1-9]\d*대 모델보기$/);
  await phone.see('디젤 조건 삭제');
  // `carType` is a JSON array in a query value, so its brackets, quotes and Korean letters have to
  // be encoded.
  const link = `nonElectricSearchResult?from=push&carType=${encodeURIComponent('["컨버터블"]')}`;
  await phone.tapPush({ deeplink: `kavrin://${link}` });
  await phone.see(/^[1-9]\d*대 모델$/);
  await phone.see(/^M40i/);
  await phone.goBack();
  // The push brought its own filter for convertibles. The search below must still have diesel and
  // SUV.
  await phone.tap(/^[1-9]\d*대 모델보기$/);
  await phone.see('디젤 조건 삭제');
  await phone.see('SUV 조건 삭제');
  await phone.tap({ role: 'button', name: /^40 TDI/ }, { index: 0 });
  const car = await phone.page();
  // The car is the first of whatever the search found, so its number is read from the address and
  // then sent back in the page's message.
  const [, gradeId] = /car-detail\/(\d+)/.exec(car.url())!;
  await car.post({ target: 'viewedCarGradeId', gradeId });
  await car.post({ target: 'back' });
  await phone.openLink('interest/1');
  await phone.see(/^40 TDI/);
  await phone.goBack();

  await phone.tapPush({ deeplink: 'kavrin://community/13/1132' });
  // A guest sees this text in place of the field; tapping it asks for a login, after which the
  // field can be filled on the same post.
  await phone.tap('댓글을 작성해 주세요');
  await signIn(phone);
  await phone.type('댓글 입력', '저도 케이블은 걸어 둡니다');
  await phone.tap('댓글 등록');
  await phone.see('댓글이 작성되었습니다.');
  assert.equal(bodyOf(phone, 'POST', /1132\/comment$/).comment, '저도 케이블은 걸어 둡니다');
  await phone.goBack();
  await phone.see('디젤 조건 삭제');
});
