/** A message from a hosted page to the app. `target` says what the app should do. */
export type Message = { target: string; [member: string]: unknown };

/** A message with the label of the button that sends it. */
export type Control = { label: string; message: Message };

/**
 * Puts the members beside `target` at the top level of the message, so each target has a shape of
 * its own: `call` with a phone number gives `{ target: 'call', phone: '1600-0000' }`. The members
 * are spread last, so one named `target` would replace the real target. Without members the
 * message holds nothing but `target`.
 */
const createControl = (label: string, target: string, members: object = {}): Control => ({
  label,
  message: { target, ...members },
});

/**
 * Nests the parameters two levels deep: the screen `SignUpFirst` ends up in `navParams.screen`,
 * and its platform and email in `navParams.params`. The controls for the targets `User` and
 * `Guest` name a screen without parameters, so they call `createControl` directly.
 */
const createSignOnControl = (label: string, screen: string, params: object) =>
  createControl(label, 'navigateInApp', { navTarget: 'Auth', navParams: { screen, params } });

/** Buttons for all messages that a page can send in the app's general web screen. Only the developers' panel shows them. */
export const webControls = (host: string): Control[] => [
  createControl('뒤로', 'back'),
  createControl('차량 상세', 'carDetail', { gradeId: 1001 }),
  createControl('차량 상세 (집계)', 'carDetail-airbridge', { gradeId: 1001 }),
  createControl('커뮤니티 글', 'communityDetail', { type: 41, typeName: '시승후기', contentId: 1001 }),
  createControl('견적 계산기', 'calculator', { gradeId: 1001, payType: 'lease' }),
  createControl('브랜드 가격표', 'brandDetail', { brandId: 36, brandName: '현대', modelYearId: 501 }),
  createControl('새 웹 화면', 'webview', { title: '고객센터', webviewUrl: `${host}/customer-service` }),
  createControl('판매 인증', 'verify-sale'),
  createControl('앱 화면 열기', 'navigateInApp', { navTarget: 'Setting', navParams: { from: 'web' } }),
  createControl('회원 정보 수정', 'navigateInApp', {
    navTarget: 'User',
    navParams: { screen: 'AccountModify' },
  }),
  createControl('비회원 로그인', 'navigateInApp', {
    navTarget: 'Guest',
    navParams: { screen: 'GuestLogin' },
  }),
  createSignOnControl('카카오 가입', 'SignUpFirst', { platform: 'KAKAO', email: 'first.kakao@example.com' }),
  createSignOnControl('카카오 연동', 'SubscribeGuide', {
    platform: 'KAKAO',
    email: 'driver.kakao@example.com',
    idUser: 29,
    kavrinEmail: 'member29@example.com',
    createdAt: '2023-04-05',
  }),
  createControl('이전 화면', 'cashbackGoBack'),
  createControl('카카오 상담', 'kakaoChat'),
  createControl('전화 걸기', 'call', { phone: '1600-0000' }),
  createControl('외부 링크', 'openUrl', { outlinkUrl: `${host}/customer-service` }),
  createControl('공유', 'share', { eventData: { url: `${host}/event`, message: '카브린 이벤트' } }),
  createControl('토스트', 'toast', { message: '신청이 저장되었습니다.' }),
  createControl('화면 조회', 'view-event', { eventTitle: 'sample_page', eventData: { action: '조회' } }),
  createControl('클릭 집계', 'airbridge', { eventTitle: 'sample_click', eventData: { action: '클릭' } }),
  createControl('유입별 집계', 'airbridge-from', {
    eventTitle: 'sample_click',
    eventData: { action: '클릭' },
  }),
  createControl('메시지 집계', 'braze', { eventTitle: 'sample_event', brazeData: { action: '클릭' } }),
  createControl('원격 변수', 'orvik-variable'),
  createControl('이동 상태', 'navigationStateChange'),
  createControl('본인확인 완료', 'certificate', {
    eventData: { success: true, message: '본인확인이 완료되었습니다.' },
  }),
  createControl('헤더 숨기기', 'toggleShowHeader', { eventData: { disable: true } }),
  createControl('헤더 보이기', 'toggleShowHeader', { eventData: { disable: false } }),
  createControl('바운스 끄기', 'toggleBounces', { eventData: { hasBounce: false } }),
  createControl('제목 바꾸기', 'setTitle', { title: '바뀐 제목' }),
  createControl('어두운 테마', 'changeTheme', { lightOrDark: 'dark' }),
  createControl('앱 설치 안내', 'appInstall'),
  createControl('회원 전용 안내', 'login'),
  createControl('침수차 로그인', 'floodCarLogin'),
  createControl('내차팔기 로그인', 'sellMyCarLogin'),
  createControl('캐시백 로그인', 'autoCashbackLogin'),
  createControl('캐시백 안내', 'cashbackPopup', {
    eventData: { description: '출고 후 7일 안에 지급됩니다.' },
  }),
  createControl('상담 신청 완료', 'consultingComplete'),
];

/**
 * Controls that the lists below pick from by key. The lists hold these same objects, so an edit
 * here changes each list that uses the control. Some shapes differ from the similar controls in
 * `webControls`: the toast keeps its text and icon inside `toastData` instead of a `message` at
 * the top level, going back is `goBack` instead of `back`, and a completed request is
 * `consultSuccess` instead of `consultingComplete`. Check the target and its members before
 * copying a control from one list to another.
 */
const partnerControls = {
  goBack: createControl('뒤로', 'goBack'),
  toast: createControl('토스트', 'toast', {
    toastData: { message: '관심 차량에 담았습니다.', icon: 'check' },
  }),
  airbridge: createControl('클릭 집계', 'airbridge', {
    eventTitle: 'partner_click',
    eventData: { action: '클릭', from: 'page' },
  }),
  braze: createControl('메시지 집계', 'braze', { eventTitle: 'partner_view', eventData: { action: '조회' } }),
  login: createControl('캐시백 로그인', 'autoCashbackLogin'),
  success: createControl('상담 신청 완료', 'consultSuccess'),
};

/** A button that opens a screen of the app. It works only in the screens for partners' pages. */
export const createScreenControl = (label: string, stack: string, params: object): Control =>
  createControl(label, 'navigation', { navigationData: { stack, params } });

/** Buttons for all messages that the pages about certified used cars can send. */
export const certifiedCarControls = {
  landing: [
    partnerControls.goBack,
    createScreenControl('모델 목록', 'NonUsedAudiModelList', { id: 219 }),
    createScreenControl('차량 상세', 'NonUsedAudiDetail', { id: 7 }),
    partnerControls.toast,
    partnerControls.airbridge,
    partnerControls.braze,
  ],
  modelList: [
    partnerControls.goBack,
    createScreenControl('판매 목록', 'NonUsedAudiSales', { modelId: 219, gradeId: 3 }),
    partnerControls.toast,
    partnerControls.airbridge,
    partnerControls.braze,
  ],
  sales: [
    partnerControls.goBack,
    createScreenControl('차량 상세', 'NonUsedAudiDetail', { id: 7 }),
    partnerControls.toast,
  ],
  // A function, unlike its neighbours, because the shared address needs the host. The path starts
  // with a slash, so `host` must not end with one. The address sits in `shareUrl` at the top
  // level, while the cashback lists put `url` and `message` inside `eventData`. The two consulting
  // messages differ in `carId`: 7 is the car of the shared address, and 8 stands for a different
  // one.
  detail: (host: string) => [
    partnerControls.goBack,
    createScreenControl('처음으로', 'NonUsedAudi', { from: 'detail' }),
    partnerControls.toast,
    createControl('공유', 'share', { shareUrl: `${host}/non-used-audi/detail/7` }),
    createControl('상담 신청', 'consulting', { carId: 7 }),
    createControl('다른 차 상담 신청', 'consulting', { carId: 8 }),
  ],
  consulting: [partnerControls.goBack, createScreenControl('설정', 'Setting', {}), partnerControls.toast],
};

/** Buttons for all messages that the cashback pages can send in their own screens. */
export const cashbackControls = {
  // Needs the host for the shared address, so callers must call `main` and `consulting`, but read
  // `hana` as a plain array. Both screen controls here pass `from: 'cashback'`, which arrives in
  // `navigationData.params`. The same two screens are opened with empty parameters from the other
  // lists.
  main: (host: string) => [
    partnerControls.airbridge,
    createScreenControl('상담 신청', 'AutoCashbackConsulting', { from: 'cashback' }),
    createScreenControl('하나카드 안내', 'AutoCashbackHana', { from: 'cashback' }),
    partnerControls.toast,
    createControl('공유', 'share', {
      eventData: { url: `${host}/ads/auto-cashback`, message: '오토캐시백' },
    }),
    partnerControls.login,
    createControl('내차팔기', 'sellMyCar'),
    partnerControls.success,
  ],
  // Offers no control for opening the consulting screen, and has `cashbackGoBack` where `main` has
  // `sellMyCar`. The empty object is required, because `createScreenControl` has no default for
  // `params`; the message then carries `params: {}`. The share message repeats the one in `main`,
  // so a new address or text has to be changed in both.
  consulting: (host: string) => [
    partnerControls.airbridge,
    createScreenControl('하나카드 안내', 'AutoCashbackHana', {}),
    partnerControls.toast,
    createControl('공유', 'share', {
      eventData: { url: `${host}/ads/auto-cashback`, message: '오토캐시백' },
    }),
    partnerControls.login,
    createControl('이전 화면', 'cashbackGoBack'),
    partnerControls.success,
  ],
  hana: [
    partnerControls.airbridge,
    createScreenControl('상담 신청', 'AutoCashbackConsulting', {}),
    partnerControls.toast,
  ],
};
