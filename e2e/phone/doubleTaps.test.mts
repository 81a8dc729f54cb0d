import { walk } from './driver/walk';

walk('a double tap opens one thing', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  await phone.tap('설정', { pause: 200 });
  await phone.tap('커뮤니티 이용규칙');
  await phone.see('회원 정보 수정');

  await phone.tap('커뮤니티 이용규칙');
  await phone.seeNo('회원 정보 수정');
});
