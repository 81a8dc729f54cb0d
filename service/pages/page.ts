import { html, type ServiceReply, type ServiceRequest } from '../http';
import { escape, markup, readPageFile } from './markup';
import type { Control } from './messages';

type Link = { href: string; picture: string; title: string; text: string };

export type PageContent = {
  title: string;
  lead: string;
  /** Address of the picture at the top. */
  picture?: string;
  points?: readonly string[];
  /** Rows that lead to further pages. */
  links?: readonly Link[];
  /** Each unfolds its answer. */
  questions?: readonly (readonly [question: string, answer: string])[];
  /** The message behind the page's own big button. */
  action?: Control;
  /** Small print under that button. */
  footnote?: string;
  /** Every message that the page can post. */
  controls?: readonly Control[];
  /** A page that the app shows without a header draws an arrow, which posts this target. */
  backTarget?: string;
  isDark?: boolean;
  /** The panel with the controls opens only on a tap. */
  isPanelClosed?: boolean;
};

const messageButton = ({ label, message }: Control, hint = message.target) =>
  `<button data-message="${escape(JSON.stringify(message))}">${escape(label)}${hint && ` <small>${hint}</small>`}</button>`;

const linkRow = ({ href, picture, title, text }: Link) =>
  markup`<li><a class="row" href="${href}"><img src="${picture}" alt=""><span><b>${title}</b>${text}</span></a></li>`;

const questionRow = ([question, answer]: readonly [string, string]) =>
  markup`<details><summary>${question}</summary><p>${answer}</p></details>`;

const backArrow = (target: string) =>
  `<header><button aria-label="뒤로 가기" data-message="${escape(JSON.stringify({ target }))}"></button></header>`;

/** What the app sent with its request, for the page to show. */
const handedOver = ({ headers, query }: ServiceRequest) => ({
  쿠키: headers.cookie,
  'x-user-token-header': headers['x-user-token-header'],
  '주소의 token': query.get('token'),
  '앱 버전': /App\/\S+/.exec(headers['user-agent'] ?? '')?.[0],
});

/** A page of the service. A panel below its content shows what the app sent, and posts messages to the app. */
export function renderPage(request: ServiceRequest, content: PageContent): ServiceReply {
  const { title, lead, picture, points = [], links, action, controls = [], backTarget, isDark } = content;
  const { questions, footnote, isPanelClosed } = content;
  const { pathname, host, protocol } = request.url;
  // A page of another company, for trying what the app hides from it. This service answers there too.
  const elsewhere = `${protocol}//${host.replace(/^[^.]+\.[^.]+/, 'www.elsewhere')}/`;
  const rows = Object.entries(handedOver(request)).map(
    ([name, value]) => `<div><dt>${name}</dt><dd>${escape(String(value ?? '없음'))}</dd></div>`,
  );
  return html(`<!doctype html>
<html lang="ko">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escape(title)}</title>
<link rel="icon" href="data:,">
<script>${readPageFile('appBridge.js')}</script>
<style>${readPageFile('base.css')}${readPageFile('page.css')}</style>
</head>
<body${isDark ? ' class="dark"' : ''}>
${backTarget ? backArrow(backTarget) : ''}
${picture ? `<img class="picture" src="${escape(picture)}" alt="">` : ''}
<main>
<h1>${escape(title)}</h1>
<p class="lead">${escape(lead)}</p>
${points.length ? `<ul>${points.map((point) => `<li>${escape(point)}</li>`).join('')}</ul>` : ''}
${links ? markup`<ul>${links.map(linkRow)}</ul>`.text : ''}
${questions ? markup`<div class="questions">${questions.map(questionRow)}</div>`.text : ''}
${action ? `<p class="action">${messageButton(action, '')}</p>` : ''}
${footnote ? `<p class="footnote">${escape(footnote)}</p>` : ''}
</main>
<details${controls.length && !isPanelClosed ? ' open' : ''}>
<summary>앱과 주고받기</summary>
<h2>전달받은 정보</h2>
<dl id="handed">${rows.join('')}</dl>
<h2>이동</h2>
<p>현재 위치 <b id="place">${escape(pathname)}</b></p>
<div class="buttons">
<button data-step="#2">다음 단계</button>
<a href="/customer-service">고객센터 페이지</a>
<a href="${elsewhere}">다른 회사 페이지</a>
</div>
${controls.length ? `<h2>앱에 보내기</h2><div class="buttons">${controls.map((one) => messageButton(one)).join('')}</div>` : ''}
</details>
<script>${readPageFile('controls.js')}</script>
</body>
</html>`);
}
