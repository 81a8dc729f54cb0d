import { readdirSync, readFileSync } from 'node:fs';

import brandData from '../data/brands.json';
import modelData from '../data/models.json';
import { on, type Route, type ServiceReply, type ServiceRequest } from '../http';
import { cashbackControls, certifiedCarControls, webControls, type Control } from '../pages/messages';
import { renderPage, type PageContent } from '../pages/page';
import { carPhotoUrls, logoUrl } from '../pictures/urls';

const hostOf = ({ url }: ServiceRequest) => url.origin;

const modelName = (id: string | undefined) =>
  modelData.models.find((model) => String(model.id) === id)?.name ?? 'A6';

/** A photo of a model's newest car. `scene` is the photo's place in the list. */
function carPhoto(request: ServiceRequest, modelId: string | number, scene: number): string {
  const designs = modelData.designs.filter((design) => String(design.modelId) === String(modelId));
  const years = modelData.modelYears.filter(({ designId }) => designs.some(({ id }) => id === designId));
  const newest = years.reduce((best, next) => (next.year > best.year ? next : best));
  return carPhotoUrls(request, newest.id)[scene]!;
}

type Text = Omit<PageContent, 'controls' | 'action' | 'picture'> & {
  car?: number;
  action?: Partial<Control> & { target: string };
};

/** Pages of the service's site, by path. The app opens them in its general web screen. */
const WEB_PAGES: Record<string, Text | undefined> = {
  'sell-my-car': {
    title: '내 차, 제값 받고 파세요',
    lead: '사진 몇 장이면 전국 딜러의 견적이 도착합니다.',
    points: ['방문 없이 비교 견적', '명의 이전까지 대행', '수수료 0원'],
    car: 104,
    backTarget: 'back',
    action: { label: '무료 견적 받기', target: 'sellMyCarLogin' },
  },
  'ads/card-installment': {
    title: '카드사 자동차 할부',
    lead: '카드 한도와 상관없이, 최장 60개월까지 나누어 냅니다.',
    car: 104,
  },
  'insurance/estimate': {
    title: '자동차 보험료 조회',
    lead: '설계사 없이 직접 가입하면 보험료가 더 가벼워집니다.',
    car: 108,
  },
  'monthly-review': {
    title: '이달의 오너리뷰',
    lead: '가장 많은 공감을 받은 리뷰에 포인트를 드립니다.',
    car: 108,
  },
  'ads/corporation-car': {
    title: '법인차량 한번에',
    lead: '여러 대도 한 번의 상담으로, 비용 처리까지 도와드립니다.',
    car: 104,
  },
  'ads/car-loan': {
    title: '내 차로 대출받기',
    lead: '타던 차는 그대로 타면서, 차의 시세만큼 빌립니다.',
    points: ['방문 없이 한도 조회', '최장 60개월 분할 상환', '심사가 끝나면 당일 입금'],
    car: 104,
  },
  'ads/flood-car-request': {
    title: '침수차 지원금',
    lead: '침수로 차를 잃은 회원의 새 출발을 돕습니다.',
    points: ['전손 처리된 차량', '신청 기간 안에 신차 계약', '계약 후 30일 안에 지급'],
    action: { label: '지원금 신청하기', target: 'floodCarLogin' },
  },
  'ads/hyundai-capital': {
    title: '빠른 렌트/리스',
    lead: '재고가 있는 차량만 모아 바로 출고합니다.',
    car: 103,
  },
  'ads/hyundai-capital/quick-rent-lease': {
    title: '빠른 렌트/리스',
    lead: '오늘 신청하면 가장 빠른 차를 찾아드립니다.',
    car: 103,
  },
  'ads/hyundai-capital/directEstimate': {
    title: '다이렉트 견적',
    lead: '조건을 고르면 월 납입금이 바로 나옵니다.',
    points: ['기간 36 · 48 · 60개월', '보증금 0 ~ 30%', '연 주행 2만 km'],
  },
  'ads/hyundai-capital/instantRelease': {
    title: '즉시 출고 차량',
    lead: '이번 주 안에 받을 수 있는 차량입니다.',
    car: 103,
  },
  'ads/verified-used-car/event': {
    title: '중고차 판매 인증',
    lead: '타던 차를 판 기록을 인증하면 포인트를 드립니다.',
    points: ['판매 계약서 사진 올리기', '영업일 3일 안에 확인', '5,000포인트 적립'],
  },
  'ads/first-review': {
    title: '첫 오너리뷰를 기다립니다',
    lead: '내 차 이야기를 처음 들려주시면 커피 한 잔을 보내 드립니다.',
    points: ['사진 3장과 함께 오너리뷰 쓰기', '영업일 3일 안에 확인', '문자로 커피 쿠폰 받기'],
    car: 108,
  },
  'ads/winter-check': {
    title: '겨울 맞이 셀프 점검표',
    lead: '다섯 칸을 모두 채우면 추첨 기회가 한 번 더 생깁니다.',
    points: ['타이어 공기압', '배터리', '부동액', '워셔액', '와이퍼'],
    car: 104,
  },
  'ads/car-name': {
    title: '내 차 이름 짓기 대회',
    lead: '가장 많은 표를 받은 이름에 30,000포인트를 드립니다.',
    car: 101,
  },
  event: { title: '카브린 이벤트', lead: '이번 달 혜택을 확인하세요.', car: 108 },
};

const ELSEWHERE: Text = {
  title: '다른 회사의 페이지',
  lead: '이 주소는 카브린의 웹 사이트가 아닙니다. 회원의 로그인 정보가 여기에 보이면 안 됩니다.',
};

function webPage(request: ServiceRequest): ServiceReply {
  const path = request.url.pathname.replace(/^\/|\/$/g, '');
  const isOwn = request.url.hostname.split('.').at(-2) === 'kavrin';
  const text = isOwn ? WEB_PAGES[path] : ELSEWHERE;
  const { car, action, ...content } = text ?? { title: '카브린', lead: '신차 구매의 모든 것' };
  const controls = webControls(hostOf(request));
  const behind = controls.find(({ message }) => message.target === action?.target);
  return renderPage(request, {
    ...content,
    picture: car === undefined ? undefined : carPhoto(request, car, 3),
    action: behind && { ...behind, ...(action?.label && { label: action.label }) },
    controls,
  });
}

const onWeb = (path: string, content: (request: ServiceRequest) => PageContent): Route =>
  on('web', 'GET', path, (request) => renderPage(request, content(request)));

const onCertifiedCars = (path: string, content: (request: ServiceRequest) => PageContent): Route =>
  onWeb(`non-used-audi${path}`, (request) => ({ ...content(request), backTarget: 'goBack' }));

const AUDI_CAR = 219;

const certifiedCars: Route[] = [
  onCertifiedCars('', (request) => ({
    title: '주행거리 0km 인증 중고차',
    lead: '출고 후 달린 적 없는 아우디를 중고차 값으로 만나보세요.',
    picture: carPhoto(request, AUDI_CAR, 1),
    points: ['제조사 보증 그대로', '취득세 부담은 더 가볍게', '전국 무료 배송'],
    isDark: true,
    controls: certifiedCarControls.landing,
  })),
  onCertifiedCars('/model/:id', (request) => ({
    title: `${modelName(request.params.id)} 등급 목록`,
    lead: '등급마다 남은 차량이 다릅니다.',
    points: ['45 TFSI 프리미엄 · 3대', '40 TDI 콰트로 · 1대'],
    isDark: true,
    controls: certifiedCarControls.modelList,
  })),
  onCertifiedCars('/sales/:modelId/:gradeId', (request) => ({
    title: `${modelName(request.params.modelId)} 판매 차량`,
    lead: '지금 계약할 수 있는 차량입니다.',
    points: ['글레이셔 화이트 · 6,190만원', '미토스 블랙 · 6,240만원'],
    isDark: true,
    controls: certifiedCarControls.sales,
  })),
  onCertifiedCars('/detail/:id', (request) => ({
    title: 'A6 45 TFSI 프리미엄',
    lead: `차량 번호 ${request.params.id} · 주행거리 0km · 6,190만원`,
    picture: carPhoto(request, AUDI_CAR, 0),
    action: certifiedCarControls.detail(hostOf(request)).at(-2),
    controls: certifiedCarControls.detail(hostOf(request)),
  })),
  onCertifiedCars('/consulting/:carId', (request) => ({
    title: '구매 상담 신청',
    lead: `차량 번호 ${request.params.carId} 상담을 도와드릴게요.`,
    points: ['연락받을 시간을 골라 주세요', '상담은 무료입니다'],
    controls: certifiedCarControls.consulting,
  })),
];

const CASHBACK_CAR = 108;

const cashbackContent = (request: ServiceRequest): PageContent => ({
  title: '차를 사면 현금이 돌아옵니다',
  lead: '국산차를 카드로 결제하면 최대 1.7%를 돌려드립니다.',
  picture: carPhoto(request, CASHBACK_CAR, 4),
  points: ['상담 신청', '차량 출고', '영업일 7일 안에 입금'],
  controls: request.query.has('utm_source')
    ? webControls(hostOf(request)) // Only the app's general web screen adds this parameter.
    : cashbackControls.main(hostOf(request)),
});

const autoCashback: Route[] = [
  onWeb('ads/auto-cashback', cashbackContent),
  onWeb('ads/auto-cashback/consulting', (request) => ({
    title: '오토캐시백 상담 신청',
    lead: '구매할 차를 알려 주시면 받을 수 있는 금액을 계산해 드립니다.',
    action: { ...cashbackControls.consulting(hostOf(request)).at(-1)!, label: '상담 신청하기' },
    controls: cashbackControls.consulting(hostOf(request)),
  })),
  onWeb('ads/auto-cashback/hana', () => ({
    title: '하나카드 오토카드할부',
    lead: '카드 한도와 상관없이 차량 대금을 나누어 냅니다.',
    points: ['최장 60개월', '중도 상환 수수료 없음', '캐시백과 함께 이용'],
    controls: cashbackControls.hana,
  })),
];

/** The model that each maker of special vehicles converts, by the maker's id. */
const BASE_MODELS: Record<number, number | undefined> = { 2: 118, 3: 121, 4: 136, 5: 142, 6: 121 };
const LIMOUSINE = 137;

const specialCars: Route[] = [
  onWeb('ads/special-car', (request) => ({
    title: '특장차 브랜드',
    lead: '캠핑카부터 냉동탑차까지, 필요한 차를 찾아보세요.',
    picture: carPhoto(request, LIMOUSINE, 3),
    links: brandData.specialBrands.map((maker) => ({
      href: `/ads/special-car/brand/${maker.id}`,
      picture: logoUrl(request, maker),
      title: maker.name,
      text: maker.summary,
    })),
    controls: webControls(hostOf(request)),
  })),
  onWeb('ads/special-car/brand/:id', (request) => {
    const maker = brandData.specialBrands.find(({ id }) => String(id) === request.params.id);
    if (!maker) return { title: '특장차 브랜드', lead: '브랜드를 찾을 수 없습니다.' };
    const model = BASE_MODELS[maker.id] ?? LIMOUSINE;
    return {
      title: maker.name,
      lead: maker.summary,
      picture: carPhoto(request, model, 3),
      points: [`대표 차종: ${modelName(String(model))}`, '용도에 맞춘 설계 상담', '구조 변경 승인까지 대행'],
      controls: webControls(hostOf(request)),
    };
  }),
];

const servicePages: Route[] = [
  on('serviceWeb', 'GET', 'recall', (request) =>
    renderPage(request, {
      title: '리콜 상세 정보',
      lead: `알림 번호 ${request.query.get('id_contents')}`,
      points: ['대상: 2021년 3월부터 9월까지 만든 차량', '결함: 연료 펌프 내부 부품', '조치: 무상 교체'],
    }),
  ),
  on('serviceWeb', 'GET', 'reward', (request) =>
    renderPage(request, {
      title: '주간 활동 리워드',
      lead: '한 주 동안 남긴 글과 댓글이 포인트가 됩니다.',
      points: ['1등 10,000P', '2등 5,000P', '3등 3,000P'],
    }),
  ),
  on('serviceWeb', 'GET', '*', (request) =>
    renderPage(request, { title: '카브린', lead: '신차 구매의 모든 것' }),
  ),
];

/** The app's own fonts, because not every computer has one for Korean. */
const fonts = (['web', 'serviceWeb'] as const).flatMap((role) =>
  readdirSync('public/fonts').map((file) =>
    on(role, 'GET', `fonts/${file}`, () => ({
      headers: { 'content-type': 'font/woff2', 'cache-control': 'max-age=86400' },
      body: readFileSync(`public/fonts/${file}`),
    })),
  ),
);

export const pages: Route[] = [
  ...fonts,
  ...certifiedCars,
  ...autoCashback,
  ...specialCars,
  ...servicePages,
  on('web', 'GET', '*', webPage),
];
