/*
 * Defines three web pages about cashback for car buyers: an introduction, a request for a
 * consultation, and a page about paying by card in instalments. Each page is plain content that
 * `createWebPageRoute` receives: texts, an action and the controls. The actions of the first and
 * the last page name the `AutoCashbackConsulting` screen, and the first page also adapts its
 * messages to the screen that shows it.
 */
import type { Feature, ServiceRequest } from '../http';
import { cashbackControls, createScreenControl, webControls } from '../pages/messages';
import { createWebPageRoute, type PageContent } from '../pages/page';
import { modelPhotoUrl } from '../pictures/urls';

const PICTURED_MODEL_ID = 108;

/** The content of the first page about the cashback. */
function createCashbackContent(request: ServiceRequest): PageContent {
  // Two screens of the app show this page, and they understand different messages. Only one of them, the general web
  // screen, adds `utm_source` to the address.
  const isInWebScreen = request.query.has('utm_source');
  // Made once for both screens. The general web screen gets a copy in which only the message
  // differs, so the label stays the same.
  const consulting = createScreenControl('캐시백 상담 신청하기', 'AutoCashbackConsulting', {
    from: 'cashback',
  });
  // The rate in `lead` and the amount in the first answer belong together: 1.7% of 40,000,000 won
  // is 680,000 won. Change both at once.
  return {
    title: '차를 사면 현금이 돌아옵니다',
    lead: '국산차를 카드로 결제하면 최대 1.7%를 돌려드립니다.',
    picture: modelPhotoUrl(request, PICTURED_MODEL_ID, 4),
    points: ['상담을 신청하고', '카드로 결제해 차를 받으면', '영업일 7일 안에 입금됩니다'],
    questions: [
      ['얼마를 돌려받나요?', '4,000만원짜리 차라면 68만원까지 돌려드립니다. 카드마다 비율이 다릅니다.'],
      ['할부로 사도 되나요?', '오토카드할부로 나누어 내도 캐시백을 받습니다.'],
    ],
    action: isInWebScreen
      ? { ...consulting, message: { target: 'navigateInApp', navTarget: 'AutoCashbackConsulting' } }
      : consulting,
    controls: isInWebScreen ? webControls(request.url.origin) : cashbackControls.main(request.url.origin),
  };
}

/**
 * The action of the consulting page opens no screen by itself. It has one message for a successful
 * request and another for a visitor who is signed out.
 */
export const autoCashback: Feature = [
  createWebPageRoute('ads/auto-cashback', createCashbackContent),
  createWebPageRoute('ads/auto-cashback/consulting', (request) => ({
    title: '오토캐시백 상담 신청',
    lead: '구매할 차를 알려 주시면 받을 수 있는 금액을 계산해 드립니다.',
    choices: { pick: 'one', names: ['한 번에 결제할게요', '카드 할부로 낼게요', '아직 정하지 못했어요'] },
    action: {
      label: '상담 신청하기',
      successMessage: { target: 'consultSuccess' },
      signedOutMessage: { target: 'autoCashbackLogin' },
    },
    controls: cashbackControls.consulting(request.url.origin),
  })),
  createWebPageRoute('ads/auto-cashback/hana', () => ({
    title: '하나카드 오토카드할부',
    lead: '카드 한도와 상관없이 차량 대금을 나누어 냅니다.',
    points: ['최장 60개월', '중도 상환 수수료 없음', '캐시백과 함께 이용'],
    action: createScreenControl('상담 신청하기', 'AutoCashbackConsulting', {}),
    controls: cashbackControls.hana,
  })),
];
