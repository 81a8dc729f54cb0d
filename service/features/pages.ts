/*
 * Answers requests for web pages and their fonts, and remembers which member has applied on which
 * hosted page. The page routes hand a title and texts to `renderPage`, while the application
 * routes share one set of keys, which POST fills and GET queries. For each host the `*` route
 * stands after the fixed paths in the list and answers with a page for whatever path is left.
 */
import { readdirSync, readFileSync } from 'node:fs';

import { DONE, answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute } from '../members';
import { createServiceState } from '../memory';
import { getWebPageContent } from './webPages';
import { renderPage } from '../pages/page';

/** The applications that members have sent from hosted pages, each as the member's id and the page's path. */
const applicationsOf = createServiceState(() => new Set<string>());
/**
 * Member 12 on page `/event` gives the key `12 /event`. Both application routes take `page` from
 * the query, even the POST, so the app must send exactly the same string to both.
 */
const getApplicationKey = (memberId: number, { query }: ServiceRequest) => `${memberId} ${query.get('page')}`;

const applications: Feature = [
  createMemberRoute('web', 'GET', 'applications', ({ id }, request) =>
    answerWithData<boolean>(applicationsOf(request).has(getApplicationKey(id, request))),
  ),
  createMemberRoute('web', 'POST', 'applications', ({ id }, request) => {
    // A second application for the same page leaves the set as it is and is answered with `DONE`
    // again.
    applicationsOf(request).add(getApplicationKey(id, request));
    return DONE;
  }),
];

const servicePages: Feature = [
  createRoute('serviceWeb', 'GET', 'recall', (request) =>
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
  createRoute('serviceWeb', 'GET', 'reward', (request) =>
    renderPage(request, {
      title: '주간 활동 리워드',
      lead: '한 주 동안 남긴 글과 댓글이 포인트가 됩니다.',
      points: ['1등 10,000P', '2등 5,000P', '3등 3,000P'],
    }),
  ),
  createRoute('serviceWeb', 'GET', '*', (request) =>
    renderPage(request, { title: '카브린', lead: '신차 구매의 모든 것' }),
  ),
];

/** The app's fonts, for the hosted pages as well: not every computer has a Korean font. */
const fonts = (['web', 'serviceWeb', 'shortLinks'] as const).flatMap((role) =>
  readdirSync('public/fonts').map((file) =>
    createRoute(role, 'GET', `fonts/${file}`, () => ({
      headers: { 'content-type': 'font/woff2', 'cache-control': 'max-age=86400' },
      body: readFileSync(`public/fonts/${file}`),
    })),
  ),
);

/**
 * The font routes are made from the directory listing when the module loads, so a new font file
 * needs a restart. The content of a font is read anew for each request.
 */
export const pages: Feature = [
  ...fonts,
  ...applications,
  ...servicePages,
  createRoute('web', 'GET', '*', (request) => renderPage(request, getWebPageContent(request))),
];
