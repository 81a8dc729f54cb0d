/*
 * Builds the content of the site's pages from the path of a request. The page texts are constants
 * that all requests share, and `getWebPageContent` picks one and adds what depends on the request:
 * the picture's address, the rows, the controls and, for pages outside the app, the link back.
 * Rows and buttons mostly carry messages for the app, such as opening a screen or showing a toast,
 * instead of addresses. The small functions that create those messages run while the module loads,
 * so they have to stand above the table of pages.
 */
import { getHostOrigin } from '../addresses';
import type { Car } from '../cars/catalogue';
import { monthlyPriceOf, calculateYearlyInsurance, type BuyType } from '../cars/money';
import { getMostViewedCars } from '../cars/rankings';
import { TOPIC } from '../community/posts';
import type { ServiceRequest } from '../http';
import { hasPrice, formatManwon } from '../pages/car/carTexts';
import { webControls, type Message } from '../pages/messages';
import { createBackLink, type ApplicationButton, type PageContent, type Row } from '../pages/page';
import { carPictureUrl, modelPhotoUrl } from '../pictures/urls';

/**
 * A page as it is written in the table, before a request is known. The three omitted fields are
 * filled in by `getWebPageContent`: `car` becomes the picture, and `rows` is called to get the
 * list.
 */
type PageText = Omit<PageContent, 'picture' | 'rows' | 'controls'> & {
  /** The id of the car model in the picture at the top. */
  car?: number;
  /**
   * This is a function because rows can need the request for the addresses of their pictures and
   * links, and because the ranking of cars is then read when the page is shown.
   * `createMonthlyPriceRows` asks the ranking only for cars with a defined monthly price, which is
   * why it can print that price without another check.
   */
  rows?: (request: ServiceRequest) => readonly Row[];
  /** True if the app opens the page in the system's browser. The page can't send messages to the app from there. */
  isOutside?: boolean;
};

/**
 * `navParams` is part of the message even when a screen needs no parameters; it is then an empty
 * object.
 */
const createScreenMessage = (navTarget: string, navParams: object = {}): Message => ({
  target: 'navigateInApp',
  navTarget,
  navParams,
});

/**
 * The parameters are nested: `Auth` is the target, `screen` selects `Login` inside it, and the
 * inner `params` are meant for that screen.
 */
const OPEN_LOGIN = createScreenMessage('Auth', { screen: 'Login', params: { routeName: 'opener' } });

/**
 * The button has one message for a completed application and another for a visitor who isn't
 * signed in. The second opens the login screen unless a page passes its own, as `sell-my-car` does
 * with `sellMyCarLogin`. The page for special vehicles uses this function too, so a change to the
 * default also affects its buttons.
 */
export const createConsultationAction = (
  label: string,
  signedOutMessage = OPEN_LOGIN,
): ApplicationButton => ({
  label,
  successMessage: { target: 'consultingComplete' },
  signedOutMessage,
});

/**
 * Unlike a consultation, an entry stays on the page: success only shows `message` as a toast. A
 * visitor who isn't signed in triggers the `login` message, not a navigation to the login screen.
 */
const createEventEntryAction = (label: string, message: string): ApplicationButton => ({
  label,
  successMessage: { target: 'toast', message },
  signedOutMessage: { target: 'login' },
});

/**
 * This button has a plain `message` and none for success or for signed-out visitors, so it opens a
 * screen and doesn't send an application. The rent and lease pages share this one object, so it
 * must not be changed for a single page.
 */
const consultingLink = { label: '맞춤 견적 상담 받기', message: createScreenMessage('ConsultingLanding') };

/** Creates a function that returns the most viewed cars with their monthly prices. A tap opens the app's calculator. */
const createMonthlyPriceRows = (buyType: BuyType, payType: string) => (request: ServiceRequest) =>
  getMostViewedCars((car) => monthlyPriceOf(car, buyType) !== undefined, 6).map((car: Car) => ({
    title: `${car.brand.name} ${car.model.name}`,
    text: `${car.grade.name} · 월 ${formatManwon(monthlyPriceOf(car, buyType)!)}부터`,
    picture: carPictureUrl(request, car.modelYear.id),
    message: { target: 'calculator', gradeId: car.grade.id, payType },
  }));

/** The most viewed cars with the price of a year's insurance. A tap opens the car in the mobile web. */
const getInsurancePriceRows = (request: ServiceRequest) =>
  getMostViewedCars(hasPrice, 8).map((car) => ({
    title: `${car.brand.name} ${car.model.name}`,
    text: `1년 ${formatManwon(calculateYearlyInsurance(car))} · ${car.grade.name}`,
    picture: carPictureUrl(request, car.modelYear.id),
    href: `${getHostOrigin(request, 'm')}/car/${car.grade.id}`,
  }));

/** Pages of the service's site, by path. The app opens them in its general web screen. */
const WEB_PAGES: Record<string, PageText | undefined> = {
  'sell-my-car': {
    title: '내 차, 제값 받고 파세요',
    lead: '차량 번호만으로 전국 딜러의 견적이 도착합니다.',
    points: ['방문 없이 비교 견적', '명의 이전까지 대행', '수수료 0원'],
    questions: [
      ['견적은 언제 오나요?', '영업일 기준 하루 안에 문자로 알려 드립니다.'],
      ['할부가 남아 있어도 되나요?', '남은 할부금을 정산하고 차액을 드립니다. 서류도 대신 준비합니다.'],
      ['꼭 팔아야 하나요?', '마음에 드는 견적이 없으면 팔지 않아도 됩니다. 비용은 없습니다.'],
    ],
    car: 104,
    backTarget: 'back',
    action: createConsultationAction('무료 견적 받기', { target: 'sellMyCarLogin' }),
  },
  'ads/card-installment': {
    title: '카드사 자동차 할부',
    lead: '카드 한도와 상관없이, 최장 60개월까지 나누어 냅니다.',
    points: ['등록비까지 카드로 결제', '중도 상환 수수료 없음', '캐시백과 함께 이용'],
    car: 104,
    action: createConsultationAction('카드 할부 상담 신청하기'),
  },
  'insurance/estimate': {
    title: '자동차 보험료 조회',
    lead: '설계사 없이 직접 가입하면 보험료가 더 가벼워집니다.',
    points: ['열 곳의 보험료를 한 번에 비교', '만기 30일 전부터 조회', '가입은 고른 보험사에서 직접'],
    car: 108,
    isOutside: true,
  },
  'insurance/comparison': {
    title: '다이렉트 보험료 비교',
    lead: '같은 운전자라도 차에 따라 보험료가 달라져요. 많이 찾는 차의 30세 기준 보험료입니다.',
    rows: getInsurancePriceRows,
    isOutside: true,
  },
  'insurance/car-tag': {
    title: '관심 차량 보험료 확인',
    lead: '글에 태그한 차가 마음에 든다면, 계약하기 전에 보험료도 확인해 보세요. 30세 기준입니다.',
    rows: getInsurancePriceRows,
    isOutside: true,
  },
  'insurance/post': {
    title: '결정하기 전, 보험료 확인',
    lead: '두 차를 두고 고민 중이라면 해마다 내는 보험료도 견주어 보세요. 30세 기준입니다.',
    rows: getInsurancePriceRows,
    isOutside: true,
  },
  'monthly-review': {
    title: '이달의 오너리뷰',
    lead: '가장 많은 공감을 받은 리뷰에 포인트를 드립니다.',
    points: [
      '1등 30,000P, 2등 10,000P, 3등 5,000P',
      '매달 마지막 날까지 받은 좋아요로 정합니다',
      '발표는 다음 달 5일',
    ],
    car: 108,
    action: {
      label: '내 차 리뷰 쓰기',
      message: createScreenMessage('CommunityWrite', {
        forumId: 1,
        type: TOPIC.ownerReview,
        from: 'monthly_review',
      }),
    },
  },
  'ads/corporation-car': {
    title: '법인차량 한번에',
    lead: '여러 대도 한 번의 상담으로, 비용 처리까지 도와드립니다.',
    points: ['업무용 차량 비용 처리 안내', '연두색 번호판 대상 확인', '10대 이상은 전담 매니저'],
    car: 104,
    action: createConsultationAction('법인 상담 신청하기'),
  },
  'ads/car-loan': {
    title: '내 차로 대출받기',
    lead: '타던 차는 그대로 타면서, 차의 시세만큼 빌립니다.',
    points: ['방문 없이 한도 조회', '최장 60개월 분할 상환', '심사가 끝나면 당일 입금'],
    car: 104,
    action: createConsultationAction('한도 조회 신청하기'),
  },
  'ads/flood-car-request': {
    title: '침수차 지원금',
    lead: '침수로 차를 잃은 회원의 새 출발을 돕습니다.',
    points: ['전손 처리된 차량', '신청 기간 안에 신차 계약', '계약 후 30일 안에 지급'],
    action: createConsultationAction('지원금 신청하기', { target: 'floodCarLogin' }),
  },
  'ads/hyundai-capital': {
    title: '빠른 렌트/리스',
    lead: '재고가 있는 차량만 모아 바로 출고합니다.',
    car: 103,
    rows: createMonthlyPriceRows('rent', 'rent'),
    action: consultingLink,
  },
  'ads/hyundai-capital/quick-rent-lease': {
    title: '빠른 렌트/리스',
    lead: '기다리지 않고 타는 인기 차량입니다. 차를 누르면 내 조건으로 계산해 볼 수 있어요.',
    car: 103,
    rows: createMonthlyPriceRows('rent', 'rent'),
    action: consultingLink,
  },
  'ads/hyundai-capital/directEstimate': {
    title: '다이렉트 견적',
    lead: '차를 고르면 월 납입금이 바로 나옵니다.',
    rows: createMonthlyPriceRows('lease', 'lease'),
    action: consultingLink,
  },
  'ads/hyundai-capital/instantRelease': {
    title: '즉시 출고 차량',
    lead: '이번 주 안에 받을 수 있는 차량입니다.',
    car: 103,
    rows: createMonthlyPriceRows('rent', 'rent'),
    action: consultingLink,
  },
  'ads/verified-used-car/event': {
    title: '중고차 판매 인증',
    lead: '타던 차를 판 기록을 인증하면 포인트를 드립니다.',
    points: ['판매 계약서 사진 준비하기', '영업일 3일 안에 확인', '5,000포인트 적립'],
    action: createEventEntryAction(
      '판매 인증 신청하기',
      '신청되었어요. 계약서를 받을 주소를 문자로 알려 드릴게요.',
    ),
  },
  'ads/first-review': {
    title: '첫 오너리뷰를 기다립니다',
    lead: '내 차 이야기를 처음 들려주시면 커피 한 잔을 보내 드립니다.',
    points: ['사진 3장과 함께 오너리뷰 쓰기', '영업일 3일 안에 확인', '문자로 커피 쿠폰 받기'],
    car: 108,
    action: {
      label: '오너리뷰 쓰기',
      message: createScreenMessage('CommunityWrite', {
        forumId: 1,
        type: TOPIC.ownerReview,
        from: 'first_review',
      }),
    },
  },
  'ads/winter-check': {
    title: '겨울 맞이 셀프 점검표',
    lead: '다섯 칸을 모두 채우고 응모하면 100명에게 워셔액 3통을 드립니다.',
    choices: {
      pick: 'all',
      names: [
        '타이어 공기압 36psi 안팎',
        '배터리 표시창 녹색',
        '부동액 최저선 위',
        '겨울용 워셔액',
        '닳지 않은 와이퍼',
      ],
    },
    car: 104,
    action: createEventEntryAction('점검 마치고 응모하기', '응모되었어요. 안전한 겨울 보내세요!'),
  },
  'ads/car-name': {
    title: '내 차 이름 짓기 대회',
    lead: '가장 많은 표를 받은 이름에 30,000포인트를 드립니다.',
    choices: { pick: 'one', names: ['붕붕이', '하얀 고래', '출근길 동지', '할부 끝난 날'] },
    car: 101,
    action: createEventEntryAction('투표하기', '소중한 한 표 고맙습니다.'),
  },
  event: {
    title: '카브린 이벤트',
    lead: '이번 달 혜택을 확인하세요.',
    car: 108,
    // These rows don't depend on the request, but they are wrapped in a function because
    // `getWebPageContent` calls `rows`. Each message passes `from: 'event'`, which tells the
    // opened screen where the visit began.
    rows: () => [
      {
        title: '카브린런 시동걸기',
        text: '매일 무료 룰렛으로 포인트 받기',
        message: createScreenMessage('KavrinRun', { from: 'event' }),
      },
      {
        title: '친구 초대하기',
        text: '초대할 때마다 3,000P',
        message: createScreenMessage('Invite', { from: 'event' }),
      },
      {
        title: '포인트 적립 안내',
        text: '포인트를 모으는 모든 방법',
        message: createScreenMessage('PointGuide', { from: 'event' }),
      },
    ],
  },
};

/**
 * This page has neither `car` nor `rows`, so it is shown without a picture and without a list.
 */
const HOME: PageText = {
  title: '카브린',
  lead: '신차 구매의 모든 것',
  action: { label: '신차 구매 상담 받기', message: createScreenMessage('ConsultingLanding') },
};

/** The page of another company. It appears at every address whose host name has "elsewhere" as one of its parts. */
const ELSEWHERE: PageText = {
  title: '다른 회사의 페이지',
  lead: '이 주소는 카브린의 웹 사이트가 아닙니다. 회원의 로그인 정보가 여기에 보이면 안 됩니다.',
};

/** The content of the page at the request's path. Unknown paths show the home page. */
export function getWebPageContent(request: ServiceRequest): PageContent {
  // The keys of the table have no slash at either end, so one is removed from each side:
  // "/ads/car-loan/" becomes "ads/car-loan". Slashes in the middle stay, as they belong to the
  // key.
  const path = request.url.pathname.replace(/^\/|\/$/g, '');
  // The host name is split so that only a whole part counts: "shop.elsewhere" matches, but
  // "myelsewhere" doesn't.
  const isElsewhere = request.url.hostname.split('.').includes('elsewhere');
  // The host is checked before the path, so the other company's page appears even at a path that
  // is in the table. `car`, `rows` and `isOutside` are taken out here because the finished content
  // has no place for them in this form: `car` is only an id, and `rows` is still a function.
  const { car, rows, isOutside, ...text } = isElsewhere ? ELSEWHERE : (WEB_PAGES[path] ?? HOME);
  // This creates a new object, so the shared page texts stay as they are. The link back follows
  // the spread text and would therefore replace an action from the table; if `isOutside` isn't
  // set, spreading the falsy value adds nothing. A page with `car: 104` gets a photo of model 104,
  // and a page without `car` gets no picture. The controls use the origin of the request itself,
  // so they also fit the page of the other company.
  return {
    ...text,
    ...(isOutside && { action: createBackLink(request) }),
    picture: car === undefined ? undefined : modelPhotoUrl(request, car, 3),
    rows: rows?.(request),
    controls: webControls(request.url.origin),
  };
}
