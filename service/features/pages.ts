import { readdirSync, readFileSync } from 'node:fs';

import brandData from '../data/brands.json';
import modelData from '../data/models.json';
import { DONE, ok, on, type Feature, type ServiceRequest } from '../http';
import { forMember } from '../members';
import { remembered } from '../memory';
import { webPageOf } from './webPages';
import { cashbackControls, certifiedCarControls, openInPartnerPage, webControls } from '../pages/messages';
import { renderPage, type PageContent } from '../pages/page';
import { modelPhotoUrl } from '../pictures/urls';

const hostOf = ({ url }: ServiceRequest) => url.origin;

const modelName = (id: string | undefined) =>
  modelData.models.find((model) => String(model.id) === id)?.name ?? 'A6';

const onWeb = (path: string, content: (request: ServiceRequest) => PageContent) =>
  on('web', 'GET', path, (request) => renderPage(request, content(request)));

const onCertifiedCars = (path: string, content: (request: ServiceRequest) => PageContent) =>
  onWeb(`non-used-audi${path}`, (request) => ({ ...content(request), backTarget: 'goBack' }));

const AUDI_CAR = 219;

/** The certified cars for sale. The app knows them by these ids. */
const SALES = [
  { id: 7, color: '글레이셔 화이트', price: '6,190만원' },
  { id: 8, color: '미토스 블랙', price: '6,240만원' },
];

const certifiedCars: Feature = [
  onCertifiedCars('', (request) => ({
    title: '주행거리 0km 인증 중고차',
    lead: '출고 후 달린 적 없는 아우디를 중고차 값으로 만나보세요.',
    picture: modelPhotoUrl(request, AUDI_CAR, 1),
    points: ['제조사 보증 그대로', '취득세 부담은 더 가볍게', '전국 무료 배송'],
    action: openInPartnerPage('판매 차량 보기', 'NonUsedAudiModelList', { id: AUDI_CAR }),
    isDark: true,
    controls: certifiedCarControls.landing,
  })),
  onCertifiedCars('/model/:id', (request) => ({
    title: `${modelName(request.params.id)} 등급 목록`,
    lead: '등급마다 남은 차량이 다릅니다.',
    rows: [
      {
        title: '45 TFSI 프리미엄',
        text: `${SALES.length}대 남음`,
        message: openInPartnerPage('', 'NonUsedAudiSales', { modelId: request.params.id, gradeId: 3 })
          .message,
      },
    ],
    isDark: true,
    controls: certifiedCarControls.modelList,
  })),
  onCertifiedCars('/sales/:modelId/:gradeId', (request) => ({
    title: `${modelName(request.params.modelId)} 판매 차량`,
    lead: '지금 계약할 수 있는 차량입니다.',
    rows: SALES.map(({ id, color, price }) => ({
      title: color,
      text: price,
      message: openInPartnerPage('', 'NonUsedAudiDetail', { id }).message,
    })),
    isDark: true,
    controls: certifiedCarControls.sales,
  })),
  onCertifiedCars('/detail/:id', (request) => {
    const { id, color, price } = SALES.find((sale) => String(sale.id) === request.params.id) ?? SALES[0]!;
    return {
      title: 'A6 45 TFSI 프리미엄',
      lead: `${color} · 주행거리 0km · ${price}`,
      picture: modelPhotoUrl(request, AUDI_CAR, 0),
      points: ['2023년 출고, 등록만 마친 차량', '무사고 · 무주행 점검표 제공', '제조사 보증 3년'],
      action: { label: '구매 상담 신청하기', message: { target: 'consulting', carId: id } },
      controls: certifiedCarControls.detail(hostOf(request)),
    };
  }),
  onCertifiedCars('/consulting/:carId', () => ({
    title: '구매 상담 신청',
    lead: '전문 상담원이 전화로 도와드립니다. 상담은 무료입니다.',
    choices: { pick: 'one', names: ['오전에 전화 주세요', '오후에 전화 주세요', '저녁에 전화 주세요'] },
    action: {
      label: '상담 신청하기',
      taken: { target: 'toast', toastData: { message: '신청되었습니다. 곧 연락드릴게요.', icon: 'check' } },
      refused: openInPartnerPage('', 'Auth', { screen: 'Login', params: { routeName: 'opener' } }).message,
    },
    controls: certifiedCarControls.consulting,
  })),
];

const CASHBACK_CAR = 108;

function cashbackContent(request: ServiceRequest): PageContent {
  // Only the app's general web screen adds this parameter. There the page speaks another protocol.
  const isInWebScreen = request.query.has('utm_source');
  const consulting = openInPartnerPage('캐시백 상담 신청하기', 'AutoCashbackConsulting', {
    from: 'cashback',
  });
  return {
    title: '차를 사면 현금이 돌아옵니다',
    lead: '국산차를 카드로 결제하면 최대 1.7%를 돌려드립니다.',
    picture: modelPhotoUrl(request, CASHBACK_CAR, 4),
    points: ['상담을 신청하고', '카드로 결제해 차를 받으면', '영업일 7일 안에 입금됩니다'],
    questions: [
      ['얼마를 돌려받나요?', '4,000만원짜리 차라면 68만원까지 돌려드립니다. 카드마다 비율이 다릅니다.'],
      ['할부로 사도 되나요?', '오토카드할부로 나누어 내도 캐시백을 받습니다.'],
    ],
    action: isInWebScreen
      ? { ...consulting, message: { target: 'navigateInApp', navTarget: 'AutoCashbackConsulting' } }
      : consulting,
    controls: isInWebScreen ? webControls(hostOf(request)) : cashbackControls.main(hostOf(request)),
  };
}

const autoCashback: Feature = [
  onWeb('ads/auto-cashback', cashbackContent),
  onWeb('ads/auto-cashback/consulting', (request) => ({
    title: '오토캐시백 상담 신청',
    lead: '구매할 차를 알려 주시면 받을 수 있는 금액을 계산해 드립니다.',
    choices: { pick: 'one', names: ['한 번에 결제할게요', '카드 할부로 낼게요', '아직 정하지 못했어요'] },
    action: {
      label: '상담 신청하기',
      taken: { target: 'consultSuccess' },
      refused: { target: 'autoCashbackLogin' },
    },
    controls: cashbackControls.consulting(hostOf(request)),
  })),
  onWeb('ads/auto-cashback/hana', () => ({
    title: '하나카드 오토카드할부',
    lead: '카드 한도와 상관없이 차량 대금을 나누어 냅니다.',
    points: ['최장 60개월', '중도 상환 수수료 없음', '캐시백과 함께 이용'],
    action: openInPartnerPage('상담 신청하기', 'AutoCashbackConsulting', {}),
    controls: cashbackControls.hana,
  })),
];

/** The model that each maker of special vehicles converts, by the maker's id. */
const BASE_MODELS: Record<number, number | undefined> = { 2: 118, 3: 121, 4: 136, 5: 142, 6: 121 };
const LIMOUSINE = 137;
const baseModelOf = ({ id }: { id: number }) => BASE_MODELS[id] ?? LIMOUSINE;

const specialCars: Feature = [
  onWeb('ads/special-car', (request) => ({
    title: '특장차 브랜드',
    lead: '캠핑카부터 냉동탑차까지, 필요한 차를 찾아보세요.',
    picture: modelPhotoUrl(request, LIMOUSINE, 3),
    rows: brandData.specialBrands.map((maker) => ({
      href: `/ads/special-car/brand/${maker.id}`,
      picture: modelPhotoUrl(request, baseModelOf(maker), 0),
      title: maker.name,
      text: maker.summary,
    })),
    controls: webControls(hostOf(request)),
  })),
  onWeb('ads/special-car/brand/:id', (request) => {
    const maker = brandData.specialBrands.find(({ id }) => String(id) === request.params.id);
    if (!maker) return { title: '특장차 브랜드', lead: '브랜드를 찾을 수 없습니다.' };
    const model = baseModelOf(maker);
    return {
      title: maker.name,
      lead: maker.summary,
      picture: modelPhotoUrl(request, model, 3),
      points: [`대표 차종: ${modelName(String(model))}`, '용도에 맞춘 설계 상담', '구조 변경 승인까지 대행'],
      action: {
        label: `${maker.name} 상담 신청하기`,
        taken: { target: 'consultingComplete' },
        refused: {
          target: 'navigateInApp',
          navTarget: 'Auth',
          navParams: { screen: 'Login', params: { routeName: 'opener' } },
        },
      },
      controls: webControls(hostOf(request)),
    };
  }),
];

/** What members have handed in, as "member page". */
const applicationsOf = remembered(() => new Set<string>());
const keyOf = (memberId: number, { query }: ServiceRequest) => `${memberId} ${query.get('page')}`;

const applications: Feature = [
  on(
    'web',
    'GET',
    'applications',
    forMember(({ id }, request) => ok<boolean>(applicationsOf(request).has(keyOf(id, request)))),
  ),
  on(
    'web',
    'POST',
    'applications',
    forMember(({ id }, request) => {
      applicationsOf(request).add(keyOf(id, request));
      return DONE;
    }),
  ),
];

const servicePages: Feature = [
  on('serviceWeb', 'GET', 'recall', (request) =>
    renderPage(request, {
      title: '리콜 상세 정보',
      lead: '연료 펌프 내부 부품의 결함으로 주행 중 시동이 꺼질 수 있습니다.',
      points: [
        '대상: 2021년 3월부터 9월까지 만든 차량',
        '조치: 가까운 서비스센터에서 무상 교체',
        '걸리는 시간: 약 한 시간',
      ],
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

export const pages: Feature = [
  ...fonts,
  ...applications,
  ...certifiedCars,
  ...autoCashback,
  ...specialCars,
  ...servicePages,
  on('web', 'GET', '*', (request) => renderPage(request, webPageOf(request))),
];
