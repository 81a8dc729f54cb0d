import type { ServiceRequest } from '../http';
import { Markup, markup, readPageFile } from './markup';
import type { Control } from './messages';

/** Shortens tokens to six characters. A developer can still tell sessions apart, but nobody can use the token. */
const shortenSecrets = (secret: string | null | undefined) =>
  secret && secret.replace(/[^=;]{8,}/g, (text) => `${text.slice(0, 6)}…`);

/** The data that the app has sent with its request for the page. */
const getReceivedData = ({ headers, query }: ServiceRequest) => ({
  쿠키: shortenSecrets(headers.cookie),
  'x-user-token-header': shortenSecrets(String(headers['x-user-token-header'] ?? '')),
  '주소의 token': shortenSecrets(query.get('token')),
  '앱 버전': /App\/\S+/.exec(headers['user-agent'] ?? '')?.[0],
});

/**
 * A panel below each page, for developers of the app. It shows the data that the app has sent to the page, and has a
 * button for every message that the page can send. The environment variable `PAGE_PANEL=1` switches it on.
 */
export function createDeveloperPanel(request: ServiceRequest, controls: readonly Control[]) {
  if (!process.env.PAGE_PANEL) return undefined;
  const { pathname, host, protocol } = request.url;
  // The website of another company, played by this service. Developers open it to check that the app sends it no member
  // data.
  const elsewhere = `${protocol}//${host.replace(/^[^.]+\.[^.]+/, 'www.elsewhere')}/`;
  const receivedData = Object.entries(getReceivedData(request)).map(
    ([name, value]) => markup`<div><dt>${name}</dt><dd>${value || '없음'}</dd></div>`,
  );
  const buttons = controls.map(
    ({ label, message }) =>
      markup`<button data-message="${JSON.stringify(message)}">${label} <small>${message.target}</small></button>`,
  );
  return {
    styles: ['panel.css'],
    markup: markup`<aside>
<h2>전달받은 정보</h2>
<dl id="handed">${receivedData}</dl>
<h2>이동</h2>
<p>현재 위치 <b id="place">${pathname}</b></p>
<div class="buttons">
<button data-step="#2">다음 단계</button>
<a href="/customer-service">고객센터 페이지</a>
<a href="${elsewhere}">다른 회사 페이지</a>
</div>
${buttons.length > 0 && markup`<h2>앱에 보내기</h2><div class="buttons">${buttons}</div>`}
<script>${new Markup(readPageFile('panel.js'))}</script>
</aside>`,
  };
}
