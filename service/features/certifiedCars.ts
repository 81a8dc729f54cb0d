/*
 * Builds the web pages that lead a buyer to a certified car: the landing page, the grades, the
 * cars for sale, one car's details and the request for a consultation. Each route returns a
 * description of its content, and the shared page code renders it. The pages are linked by
 * messages to the app, which carry the ids that the next page reads from its path. The car data is
 * fixed here, apart from the model names, which come from the models' data.
 */
import modelData from '../data/models.json';
import type { Feature, ServiceRequest } from '../http';
import { certifiedCarControls, createScreenControl } from '../pages/messages';
import { createWebPageRoute, type PageContent } from '../pages/page';
import { modelPhotoUrl } from '../pictures/urls';

/**
 * Ids in the path are text, so the model's number is converted before the comparison. A missing or
 * unknown id gives the name A6, so the titles always have a name.
 */
const findModelName = (id: string | undefined) =>
  modelData.models.find((model) => String(model.id) === id)?.name ?? 'A6';

/** Creates the route of a page about certified cars. All of them have a back button of their own. */
const createCertifiedCarRoute = (path: string, content: (request: ServiceRequest) => PageContent) =>
  createWebPageRoute(`non-used-audi${path}`, (request) => ({ ...content(request), backTarget: 'goBack' }));

/**
 * Serves both as the id in the landing page's message and as the key of the photos.
 */
const AUDI_MODEL_ID = 219;

/** The certified cars for sale. The pages' messages to the app contain their ids. */
const SALES = [
  { id: 7, color: '글레이셔 화이트', price: '6,190만원' },
  { id: 8, color: '미토스 블랙', price: '6,240만원' },
];

/**
 * The ids in the paths have a limited effect. The model id changes the title and is passed on to
 * the next message, but the sales page lists all of `SALES` for any model and grade. The count on
 * the grade's row comes from the same list, so two entries give "2대 남음" and the row agrees with
 * the page behind it. The consultation page does not read its `carId`.
 */
export const certifiedCars: Feature = [
  createCertifiedCarRoute('', (request) => ({
    title: '주행거리 0km 인증 중고차',
    lead: '출고 후 달린 적 없는 아우디를 중고차 값으로 만나보세요.',
    picture: modelPhotoUrl(request, AUDI_MODEL_ID, 1),
    points: ['제조사 보증 그대로', '취득세 부담은 더 가볍게', '전국 무료 배송'],
    action: createScreenControl('판매 차량 보기', 'NonUsedAudiModelList', { id: AUDI_MODEL_ID }),
    isDark: true,
    controls: certifiedCarControls.landing,
  })),
  createCertifiedCarRoute('/model/:id', (request) => ({
    title: `${findModelName(request.params.id)} 등급 목록`,
    lead: '등급마다 남은 차량이 다릅니다.',
    rows: [
      {
        title: '45 TFSI 프리미엄',
        text: `${SALES.length}대 남음`,
        message: createScreenControl('', 'NonUsedAudiSales', { modelId: request.params.id, gradeId: 3 })
          .message,
      },
    ],
    isDark: true,
    controls: certifiedCarControls.modelList,
  })),
  createCertifiedCarRoute('/sales/:modelId/:gradeId', (request) => ({
    title: `${findModelName(request.params.modelId)} 판매 차량`,
    lead: '지금 계약할 수 있는 차량입니다.',
    rows: SALES.map(({ id, color, price }) => ({
      title: color,
      text: price,
      message: createScreenControl('', 'NonUsedAudiDetail', { id }).message,
    })),
    isDark: true,
    controls: certifiedCarControls.sales,
  })),
  createCertifiedCarRoute('/detail/:id', (request) => {
    // An unknown id falls back to the first sale, which needs `SALES` to have at least one entry.
    // The message below uses the id of the sale that was found, not the one in the path: a request
    // for car 9 shows car 7 and asks for a consultation about car 7.
    const { id, color, price } = SALES.find((sale) => String(sale.id) === request.params.id) ?? SALES[0]!;
    return {
      title: 'A6 45 TFSI 프리미엄',
      lead: `${color} · 주행거리 0km · ${price}`,
      picture: modelPhotoUrl(request, AUDI_MODEL_ID, 0),
      points: ['2023년 출고, 등록만 마친 차량', '무사고 · 무주행 점검표 제공', '제조사 보증 3년'],
      action: { label: '구매 상담 신청하기', message: { target: 'consulting', carId: id } },
      controls: certifiedCarControls.detail(request.url.origin),
    };
  }),
  createCertifiedCarRoute('/consulting/:carId', () => ({
    title: '구매 상담 신청',
    lead: '전문 상담원이 전화로 도와드립니다. 상담은 무료입니다.',
    choices: { pick: 'one', names: ['오전에 전화 주세요', '오후에 전화 주세요', '저녁에 전화 주세요'] },
    action: {
      label: '상담 신청하기',
      successMessage: {
        target: 'toast',
        toastData: { message: '신청되었습니다. 곧 연락드릴게요.', icon: 'check' },
      },
      signedOutMessage: createScreenControl('', 'Auth', { screen: 'Login', params: { routeName: 'opener' } })
        .message,
    },
    controls: certifiedCarControls.consulting,
  })),
];
