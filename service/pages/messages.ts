/** What a page posts to the app. */
export type Message = { target: string; [member: string]: unknown };

/** A message with what its button says. */
export type Control = { label: string; message: Message };

const control = (label: string, target: string, members: object = {}): Control => ({
  label,
  message: { target, ...members },
});

const openSignOn = (label: string, screen: string, params: object) =>
  control(label, 'navigateInApp', { navTarget: 'Auth', navParams: { screen, params } });

/** What a page in the app's general web screen can post. */
export const webControls = (host: string): Control[] => [
  control('뒤로', 'back'),
  control('차량 상세', 'carDetail', { gradeId: 1001 }),
  control('차량 상세 (집계)', 'carDetail-airbridge', { gradeId: 1001 }),
  control('커뮤니티 글', 'communityDetail', { type: 41, typeName: '시승후기', contentId: 1001 }),
  control('견적 계산기', 'calculator', { gradeId: 1001, payType: 'lease' }),
  control('브랜드 가격표', 'brandDetail', { brandId: 36, brandName: '현대', modelYearId: 501 }),
  control('새 웹 화면', 'webview', { title: '고객센터', webviewUrl: `${host}/customer-service` }),
  control('판매 인증', 'verify-sale'),
  control('앱 화면 열기', 'navigateInApp', { navTarget: 'Setting', navParams: { from: 'web' } }),
  control('회원 정보 수정', 'navigateInApp', { navTarget: 'User', navParams: { screen: 'AccountModify' } }),
  control('비회원 로그인', 'navigateInApp', { navTarget: 'Guest', navParams: { screen: 'GuestLogin' } }),
  openSignOn('카카오 가입', 'SignUpFirst', { platform: 'KAKAO', email: 'first.kakao@example.com' }),
  openSignOn('카카오 연동', 'SubscribeGuide', {
    platform: 'KAKAO',
    email: 'driver.kakao@example.com',
    idUser: 29,
    kavrinEmail: 'member29@example.com',
    createdAt: '2023-04-05',
  }),
  control('이전 화면', 'cashbackGoBack'),
  control('카카오 상담', 'kakaoChat'),
  control('전화 걸기', 'call', { phone: '1600-0000' }),
  control('외부 링크', 'openUrl', { outlinkUrl: `${host}/customer-service` }),
  control('공유', 'share', { eventData: { url: `${host}/event`, message: '카브린 이벤트' } }),
  control('토스트', 'toast', { message: '신청이 저장되었습니다.' }),
  control('화면 조회', 'view-event', { eventTitle: 'sample_page', eventData: { action: '조회' } }),
  control('클릭 집계', 'airbridge', { eventTitle: 'sample_click', eventData: { action: '클릭' } }),
  control('유입별 집계', 'airbridge-from', { eventTitle: 'sample_click', eventData: { action: '클릭' } }),
  control('메시지 집계', 'braze', { eventTitle: 'sample_event', brazeData: { action: '클릭' } }),
  control('원격 변수', 'orvik-variable'),
  control('이동 상태', 'navigationStateChange'),
  control('본인확인 완료', 'certificate', {
    eventData: { success: true, message: '본인확인이 완료되었습니다.' },
  }),
  control('헤더 숨기기', 'toggleShowHeader', { eventData: { disable: true } }),
  control('헤더 보이기', 'toggleShowHeader', { eventData: { disable: false } }),
  control('바운스 끄기', 'toggleBounces', { eventData: { hasBounce: false } }),
  control('제목 바꾸기', 'setTitle', { title: '바뀐 제목' }),
  control('어두운 테마', 'changeTheme', { lightOrDark: 'dark' }),
  control('앱 설치 안내', 'appInstall'),
  control('회원 전용 안내', 'login'),
  control('침수차 로그인', 'floodCarLogin'),
  control('내차팔기 로그인', 'sellMyCarLogin'),
  control('캐시백 로그인', 'autoCashbackLogin'),
  control('캐시백 안내', 'cashbackPopup', { eventData: { description: '출고 후 7일 안에 지급됩니다.' } }),
  control('상담 신청 완료', 'consultingComplete'),
];

const partner = {
  goBack: control('뒤로', 'goBack'),
  toast: control('토스트', 'toast', { toastData: { message: '관심 차량에 담았습니다.', icon: 'check' } }),
  airbridge: control('클릭 집계', 'airbridge', {
    eventTitle: 'partner_click',
    eventData: { action: '클릭', from: 'page' },
  }),
  braze: control('메시지 집계', 'braze', { eventTitle: 'partner_view', eventData: { action: '조회' } }),
  login: control('캐시백 로그인', 'autoCashbackLogin'),
  success: control('상담 신청 완료', 'consultSuccess'),
};

/** Opens a screen of the app from a partner's page. */
export const openInPartnerPage = (label: string, stack: string, params: object): Control =>
  control(label, 'navigation', { navigationData: { stack, params } });
const open = openInPartnerPage;

/** What the certified used-car pages can post. */
export const certifiedCarControls = {
  landing: [
    partner.goBack,
    open('모델 목록', 'NonUsedAudiModelList', { id: 219 }),
    open('차량 상세', 'NonUsedAudiDetail', { id: 7 }),
    partner.toast,
    partner.airbridge,
    partner.braze,
  ],
  modelList: [
    partner.goBack,
    open('판매 목록', 'NonUsedAudiSales', { modelId: 219, gradeId: 3 }),
    partner.toast,
    partner.airbridge,
    partner.braze,
  ],
  sales: [partner.goBack, open('차량 상세', 'NonUsedAudiDetail', { id: 7 }), partner.toast],
  detail: (host: string) => [
    partner.goBack,
    open('처음으로', 'NonUsedAudi', { from: 'detail' }),
    partner.toast,
    control('공유', 'share', { shareUrl: `${host}/non-used-audi/detail/7` }),
    control('상담 신청', 'consulting', { carId: 7 }),
    control('다른 차 상담 신청', 'consulting', { carId: 8 }),
  ],
  consulting: [partner.goBack, open('설정', 'Setting', {}), partner.toast],
};

/** What the auto-cashback pages can post in their own screens. */
export const cashbackControls = {
  main: (host: string) => [
    partner.airbridge,
    open('상담 신청', 'AutoCashbackConsulting', { from: 'cashback' }),
    open('하나카드 안내', 'AutoCashbackHana', { from: 'cashback' }),
    partner.toast,
    control('공유', 'share', { eventData: { url: `${host}/ads/auto-cashback`, message: '오토캐시백' } }),
    partner.login,
    control('내차팔기', 'sellMyCar'),
    partner.success,
  ],
  consulting: (host: string) => [
    partner.airbridge,
    open('하나카드 안내', 'AutoCashbackHana', {}),
    partner.toast,
    control('공유', 'share', { eventData: { url: `${host}/ads/auto-cashback`, message: '오토캐시백' } }),
    partner.login,
    control('이전 화면', 'cashbackGoBack'),
    partner.success,
  ],
  hana: [partner.airbridge, open('상담 신청', 'AutoCashbackConsulting', {}), partner.toast],
};
