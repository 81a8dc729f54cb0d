/*
 * Checks how sheets, dialogs, pickers, menus and whole screens cover each other, and what remains
 * when one of them closes. The tests open several layers, then interrupt them with a push, a link,
 * an ad, the back key or a lost connection. Many end with another tap or a look at the layer
 * below, since a leftover layer could be invisible and still block the app. The last test follows
 * the focus of a screen reader through the same kinds of layers.
 */
import { HOME, walk, walkOnAndroid } from './driver/walk';
import { SCREEN } from './fakes/device';

const DISCARD = '입력하신 내용이 삭제됩니다.';
const MEMBER = { member: 'hong@example.com' };
const PUSH = { deeplink: 'kavrin://consulting/landing' };
const ITS_SCREEN = '구매 상담 신청하기';

walk('a confirmation to close a sheet closes together with the sheet', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://car-match/1029/1666' });
  await phone.tap('오너들에게 물어보기');
  await phone.type('예산', '3억');
  await phone.tap('닫기');
  await phone.see(DISCARD);
  await phone.tap('확인');
  await phone.seeNo('예산');
  // Opening the sheet again shows that neither the sheet nor its dialog is stuck in a closed state
  // or still covers the page.
  await phone.tap('오너들에게 물어보기');
  await phone.see('예산');
});

walk('a push asks for confirmation before it closes a form and its open picker', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://mypage' });
  // The answer "없음" changes the form, so there is input to lose. The next tap opens a second
  // picker, which is still open when the push arrives.
  for (const entry of ['설정', '회원 정보 수정', /^차량 구매 경험, /, '없음']) await phone.tap(entry);
  await phone.tap(/^거주지역, /);
  await phone.tapPush(PUSH);
  await phone.see(DISCARD);
  await phone.tap('확인');
  await phone.see(ITS_SCREEN);
  await phone.tap('뒤로 가기');
});

walk('after going back from the screen of an ad, the sheet below the ad is still open', async (launch) => {
  const phone = await launch({ ...MEMBER, stored: { expirationTime: '0' } });
  // The ad's answer is held back until the sheet with the brands is open. Otherwise the ad could
  // appear first, and the test would not cover an ad above a sheet.
  const showAd = phone.holdReplies('caulyImpress');
  await phone.tap(HOME);
  await phone.see('기아');
  showAd();
  await phone.tap('매일 무료 룰렛');
  await phone.seeNo('기아');
  await phone.tap('뒤로 가기');
  // Tapping a brand and seeing its models proves that the sheet still works, not just that it is
  // drawn.
  await phone.tap('기아');
  await phone.see('K5');
});

walk('a link opens a deleted post while a menu is closing', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://community/13/1132' });
  await phone.tap('게시글 메뉴');
  // The short pause lets the link arrive before the menu has finished closing. The dialog about
  // the deleted post then has to open while another layer is disappearing.
  await phone.tap('취소', { pause: 50 });
  await phone.openLink('kavrin://community/13/1091');
  await phone.tap('확인');
  await phone.seeNo('확인');
  // The tap on the tab gets through only if neither the menu nor the dialog still covers the
  // screen.
  await phone.tap('카페');
  await phone.see('카페 만들기');
});

walk('a screen that a push opens covers the open sheet of the previous screen', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://myCarPrice' });
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap('수정');
  await phone.type('주행거리(km)', '99');
  await phone.tapPush(PUSH);
  await phone.see(ITS_SCREEN);
  // Unlike a form with a confirmation, this sheet stays open below the new screen, and must be
  // there again after going back.
  await phone.seeNo('주행거리 수정');
  await phone.tap('뒤로 가기');
  await phone.see('주행거리 수정');
});

walkOnAndroid('the back key closes one dialog at a time', async (launch) => {
  const phone = await launch({ ...MEMBER, link: 'kavrin://car-match/1029/1666' });
  await phone.tap('오너들에게 물어보기');
  await phone.type('예산', '3억');
  await phone.tap('닫기');
  await phone.see(DISCARD);
  await phone.pressBack();
  await phone.seeNo(DISCARD);
  // One press removes the confirmation alone. The sheet below it must remain, with its form.
  await phone.see('예산');
});

for (const [kind, link, opener, last] of [
  ['sheet', 'pointStore', '카브린 포인트 안내', '확인'],
  ['list', 'privacyPolicy', 'Ver 7.0', 'Ver 1.0'],
] as const) {
  walkOnAndroid(`on a small phone, a long ${kind} leaves space for a tap on the backdrop`, async (launch) => {
    // On such a low screen, content without a limit to its height would cover the backdrop and
    // leave no place to tap.
    const screen = { ...SCREEN, width: 360, height: 520 };
    const phone = await launch({ ...MEMBER, link: `kavrin://${link}`, screen });
    await phone.tap(opener);
    await phone.tap({ testID: 'backdrop' });
    await phone.seeNo(last);
  });
}

walk('the notice about a lost connection does not cover the back button', async (launch) => {
  const phone = await launch({ link: 'kavrin://emailLogin' });
  await phone.see('아이디 찾기');
  await phone.setOnline(false);
  await phone.see('네트워크 연결을 확인해주세요');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('a screen reader starts at the beginning of a new sheet, dialog or loading sign', async (launch) => {
  // Answers the app's question about a running screen reader with yes, at once. Each system asks
  // through its own module, so both are replaced.
  const isOn = (done: (is: boolean) => void) => done(true);
  const phone = await launch({
    ...MEMBER,
    modules: {
      AccessibilityInfo: { isTouchExplorationEnabled: isOn },
      AccessibilityManager: { getCurrentVoiceOverState: isOn },
    },
  });
  await phone.see(HOME);
  // Looks only at the latest focus command, so an earlier one for the same words doesn't count if
  // another followed.
  const hears = (words: string) =>
    phone.waitFor(() => phone.commands('accessibility focus').at(-1)?.[0] === words, `"${words}" is read`);
  await phone.tap(HOME);
  await hears('브랜드를 선택하세요');
  await phone.tap('현대');
  await hears('모델을 선택하세요');
  await phone.tap('닫기');
  await phone.openLink('kavrin://myCarPrice');
  await phone.tap('수정');
  await hears('주행거리 수정');
  await phone.type('주행거리(km)', '99000');
  // Without this, the answer could remove the loading sign before the screen reader gets to it.
  const answer = phone.holdReplies('market-prices');
  await phone.tap('수정하기');
  await hears('불러오는 중');
  answer();
  await phone.tap('차량 변경');
  await hears('조회했던 차량은 저장되지 않습니다.');
});
