import { HOME, walk } from './driver/walk';

const SCREENS: [link: string, text: string][] = [
  ['bodyType/suv', '왜건'],
  ['priceRange/60/LEASE', '구매 방법: 리스'],
  ['http://link.kavrin.localhost:8080/consulting/landing', '구매 상담 신청하기'],
  ['car/1029', '차량 상세'],
  ['reward', '주간 활동 리워드'],
  ['login', '카카오톡으로 계속하기'],
  ['signupFirst', '약관 전체 동의'],
];

walk('links open their screens while the app runs', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  for (const [link, text] of SCREENS) {
    await phone.openLink(link);
    await phone.see(text);
  }
});
