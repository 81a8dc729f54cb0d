/*
 * Checks what quick repeated touches do. A second tap must not open a second screen, while going
 * back and scrolling must accept fast repetition. The number of steps needed to return shows how
 * many screens were opened.
 */
import { HOME, walk } from './driver/walk';

const RULES = '커뮤니티 이용규칙';

walk('a double tap opens only one screen', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  // The list of legal documents in the settings is at the same point as the button that opens the settings.
  await phone.tap('설정', { pause: 200 });
  await phone.tapSameSpot();
  await phone.see('회원 정보 수정');

  // The same spot does react once the settings are open. This proves that the earlier tap was
  // ignored and had not simply missed.
  await phone.tapSameSpot();
  await phone.seeNo('회원 정보 수정');
});

walk('a double tap on the back button goes back two screens', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  await phone.tap('설정');
  await phone.tap(RULES);
  // Both taps count: the first leads from the rules to the settings, the second from there to the
  // start screen.
  await phone.tap('뒤로 가기', { pause: 200 });
  await phone.tap('뒤로 가기');
  await phone.see('MY 활동');
});

walk('a second swipe right after the first one also scrolls', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.scroll(HOME, 200, { pause: 100 });
  await phone.scroll('이벤트', 400);
});

walk('two fast taps on the back button of a sheet do not close the sheet', async (launch) => {
  const phone = await launch();
  await phone.tap(HOME);
  await phone.tap('기아');
  await phone.tap('뒤로', { times: 2 });
  await phone.see('브랜드를 선택하세요');
});

walk('a very fast double tap opens only one post, and only one comment thread', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://forum/101' });
  await phone.tap('셀프 세차장 동전 500원짜리만 되는 곳 주의', { times: 2 });
  await phone.tap(/댓글 달기$/, { index: 0, times: 2 });
  await phone.see('대댓글 작성');
  // One step back from the thread must reach the post, and one more the cafe. A duplicate screen
  // would appear in between.
  await phone.tap('뒤로 가기');
  await phone.see('게시글 메뉴');
  await phone.tap('뒤로 가기');
  await phone.see('활동점수');
});

walk('a button works while another finger stays on the screen', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  await phone.tap('설정');
  // The first finger rests on the title of the screen and stays there during the tap on the back
  // button.
  await phone.holdFinger('설정');
  await phone.tap('뒤로 가기');
  await phone.see('MY 활동');
});
