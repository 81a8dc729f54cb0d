import type { ShareLink } from '@/ui/share/share';

import { addressOf } from '../addresses';
import { html, ok, on, refuse, type Feature, type ServiceRequest } from '../http';

const STORES = { android: 'Google Play', ios: 'App Store' };

/** Where a download link ends. No real store lists this app, so the page only names the store. */
function storePage({ headers }: ServiceRequest): string {
  const browser = String(headers['user-agent']);
  const system = /android/i.test(browser) ? 'android' : /iphone|ipad|ipod/i.test(browser) ? 'ios' : null;
  const store = system ? STORES[system] : `${STORES.android} 또는 ${STORES.ios}`;
  return `<!doctype html>
<html lang="ko">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>카브린 앱 받기</title>
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-content: center; text-align: center;
    font: 15px/1.7 sans-serif; color: #4a4a4a; }
  h1 { font-size: 20px; color: #181818; }
  strong { color: #ef3333; }
</style>
<h1>카브린 앱 받기</h1>
<p><strong>${store}</strong>의 카브린 페이지가 열리는 링크예요.<br>지금은 연결된 스토어가 없어 여기서 멈춥니다.</p>
</html>`;
}

const toMobileWeb = (request: ServiceRequest, address: string) => ({
  status: 302,
  headers: { location: addressOf(request, 'm') + address },
});

export const shortLinks: Feature = [
  on('main', 'POST', 'v7.1/links/share/community', (request) => {
    const { type, contentId } = (request.body ?? {}) as { type?: unknown; contentId?: unknown };
    if (!type || !contentId) return refuse(422, '공유할 글이 없습니다.');
    return ok<ShareLink>({ link_uri: `${addressOf(request, 's')}/community/${type}/${contentId}` });
  }),
  on('shortLinks', 'GET', 'community/:type/:contentId', (request) =>
    toMobileWeb(request, request.url.pathname),
  ),
  on('shortLinks', 'GET', 'invite/:code', (request) =>
    toMobileWeb(request, `/invited-guest?referral=${encodeURIComponent(request.params.code!)}`),
  ),
  on('shortLinks', 'GET', 'draw', (request) => toMobileWeb(request, `/event${request.url.search}`)),
  on('shortLinks', 'GET', 'kavrin-run', (request) => toMobileWeb(request, '/kavrinRun')),
  ...[
    'app',
    'app-banner',
    'app-sheet',
    'app-post',
    'app-update',
    'install-banner',
    'install-header',
    'estimate',
  ].map((name) => on('shortLinks', 'GET', name, (request) => html(storePage(request)))),
];
