/*
 * Creates share links for community posts and answers short addresses. The POST route builds a
 * link from a type and an id, and the matching GET route redirects that same path to the `m` host.
 * The other redirects swap the short path for a longer one, while the app links all show one page
 * whose wording depends on the browser. Nothing is stored, so a link itself has to carry
 * everything that its redirect needs.
 */
import type { ShareLink } from '@/ui/share/share';

import { getHostOrigin } from '../addresses';
import { answerWithData, createRoute, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { renderPage, createBackLink } from '../pages/page';
import { imageUrl } from '../pictures/urls';

const STORES = { android: 'Google Play', ios: 'App Store' };

/** The name of the phone's app store, or of both stores in a desktop browser. */
function getStoreName(userAgent: string): string {
  if (/android/i.test(userAgent)) return STORES.android;
  if (/iphone|ipad|ipod/i.test(userAgent)) return STORES.ios;
  return `${STORES.android}와 ${STORES.ios}`;
}

/** The page that all download links lead to. No store has this app, so the page has a link back to the mobile web. */
function showStorePage(request: ServiceRequest): Answer {
  // A missing header turns into the text "undefined", which matches neither phone pattern, so the
  // page then names both stores.
  const store = getStoreName(String(request.headers['user-agent']));
  return renderPage(request, {
    title: '카브린 앱 받기',
    picture: imageUrl(request, 'cars/sedan/ef3333/coast.jpg'),
    lead: `아직 ${store}에는 카브린 앱이 없어요. 지금은 웹에서 편하게 이용해 주세요.`,
    points: [
      '차종별 시세와 할인가 확인',
      '차량 페이지에서 할부·리스·렌트 견적 계산',
      '딜러에게 구매 상담 신청',
    ],
    action: createBackLink(request),
  });
}

/**
 * `address` must begin with a slash, because it is joined directly to the origin.
 */
const redirectToMobileWeb = (request: ServiceRequest, address: string) => ({
  status: 302,
  headers: { location: getHostOrigin(request, 'm') + address },
});

/**
 * The invitation code is encoded because it moves from the path into a query, where a "&" or "#"
 * inside it would cut the parameter short. The `draw` link passes its own query on unchanged.
 */
export const shortLinks: Feature = [
  createRoute('main', 'POST', 'v7.1/links/share/community', (request) => {
    const { type, contentId } = (request.body ?? {}) as { type?: unknown; contentId?: unknown };
    // Without this check a missing value would end up in the link as the word "undefined".
    if (!type || !contentId) return refuse(422, '공유할 글이 없습니다.');
    return answerWithData<ShareLink>({
      link_uri: `${getHostOrigin(request, 's')}/community/${type}/${contentId}`,
    });
  }),
  createRoute('shortLinks', 'GET', 'community/:type/:contentId', (request) =>
    redirectToMobileWeb(request, request.url.pathname),
  ),
  createRoute('shortLinks', 'GET', 'invite/:code', (request) =>
    redirectToMobileWeb(request, `/invited-guest?referral=${encodeURIComponent(request.params.code!)}`),
  ),
  createRoute('shortLinks', 'GET', 'draw', (request) =>
    redirectToMobileWeb(request, `/event${request.url.search}`),
  ),
  createRoute('shortLinks', 'GET', 'kavrin-run', (request) => redirectToMobileWeb(request, '/kavrinRun')),
  ...[
    'app',
    'app-banner',
    'app-sheet',
    'app-post',
    'app-update',
    'install-banner',
    'install-header',
    'estimate',
  ].map((name) => createRoute('shortLinks', 'GET', name, showStorePage)),
];
