import { HOME, walk } from './driver/walk';

const RULES = '커뮤니티 이용규칙';

walk('a double tap opens one thing', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  // The list of legal documents in the settings is at the same point as the button that opens the settings.
  await phone.tap('설정', { pause: 200 });
  await phone.tapSameSpot();
  await phone.see('회원 정보 수정');

  await phone.tapSameSpot();
  await phone.seeNo('회원 정보 수정');
});

walk('a double tap on the back button goes back two screens', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  await phone.tap('설정');
  await phone.tap(RULES);
  await phone.tap('뒤로 가기', { pause: 200 });
  await phone.tap('뒤로 가기');
  await phone.see('MY 활동');
});

walk('a drag is no tap: the next one from the same spot scrolls too', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.scroll(HOME, 200, { pause: 100 });
  await phone.scroll('이벤트', 400);
});

walk('two taps on the way back from the first choice of a sheet leave its beginning', async (launch) => {
  const phone = await launch();
  await phone.tap(HOME);
  await phone.tap('기아');
  await phone.tap('뒤로', { times: 2 });
  await phone.see('브랜드를 선택하세요');
});

walk('a double tap that is faster than the app opens one thread, and one post of a cafe', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://forum/101' });
  await phone.tap('셀프 세차장 동전 500원짜리만 되는 곳 주의', { times: 2 });
  await phone.tap(/^댓글 달기/, { index: 0, times: 2 });
  await phone.see('대댓글 작성');
  await phone.tap('뒤로 가기');
  await phone.see('게시글 메뉴');
  await phone.tap('뒤로 가기');
  await phone.see('활동점수');
});

walk('a button answers while another finger rests on the screen', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  await phone.tap('설정');
  await phone.holdFinger('설정');
  await phone.tap('뒤로 가기');
  await phone.see('MY 활동');
});
