import { html, type ServiceRequest } from '../../http';
import { koreanDay } from '../../koreanTime';
import { memberOf, membersOf } from '../../members';
import { pictureUrl } from '../../pictures/urls';
import { entryCountOf, eventOf, hasTakenPart, nextDraw, pastDraws, type Draw } from '../../points/draws';
import { markup, Markup, readPageFile, type Content } from '../markup';

const DAY = 24 * 60 * 60 * 1000;

const dayIn = (days: number) => koreanDay(Date.now() + days * DAY);
const counted = (count: number) => `${count.toLocaleString('en-US')}명`;
const visitorOf = (request: ServiceRequest) => memberOf(request, request.query.get('token'));
const file = (name: string) => new Markup(readPageFile(name));

/** The attribute of a button that posts these messages to the app. */
const posts = (...messages: object[]) => markup`data-posts="${JSON.stringify(messages)}"`;
const click = (eventTitle: string, eventData: string) => ({ target: 'airbridge', eventTitle, eventData });
const SHARE = posts(click('draw_share_click', '공유하기'), { target: 'share' });

/** `onOpen` is what the page tells the app whenever it comes into view. */
function page(title: string, onOpen: object[], content: Content, footer: Content) {
  return html(
    markup`<!doctype html>
<html lang="ko">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<link rel="icon" href="data:,">
<script>${file('appBridge.js')}</script>
<style>${file('base.css')}${file('draw/draw.css')}</style>
</head>
<body data-on-open="${JSON.stringify(onOpen)}">
<main>${content}</main>
<footer>${footer}</footer>
<script>${file('place.js')}${file('draw/draw.js')}</script>
</body>
</html>`.text,
    // On the way back to it, a page must know of an entry made there.
    { 'cache-control': 'no-store' },
  );
}

const header = (isResultHeader: boolean) => ({ target: 'header', isResultHeader });

const hero = (tag: string, title: string, picture: string, caption: string) => markup`<section class="hero">
  <p class="tag">${tag}</p><h1>${title}</h1><img src="${picture}" alt=""><p>${caption}</p>
</section>`;

const facts = (rows: [name: string, value: Content][]) =>
  markup`<dl>${rows.map(([name, value]) => markup`<div><dt>${name}</dt><dd>${value}</dd></div>`)}</dl>`;

const schedule = (draw: Draw): [string, string][] => [
  ['응모 기간', `${dayIn(draw.opensInDays)} ~ ${dayIn(draw.drawnInDays - 1)}`],
  ['당첨 발표', dayIn(draw.drawnInDays)],
];

const RULES = markup`<section class="rules"><h2>꼭 확인해 주세요</h2><ul>
  <li>카브린 회원이면 누구나 회차마다 한 번, 무료로 응모할 수 있어요.</li>
  <li>당첨자는 발표일에 무작위로 뽑아요.</li>
  <li>경품은 회원 정보의 휴대전화 번호로 안내해 드려요.</li>
</ul></section>`;

const LAST_RESULT = markup`<button class="row" ${posts({ target: 'benefit_result' })}>
  <span><b>${pastDraws[0]!.round}회 당첨 결과</b>${pastDraws[0]!.title}</span>
</button>`;

export function runningPage(request: ServiceRequest, draw: Draw) {
  const member = visitorOf(request);
  const hasEntered = hasTakenPart(request, eventOf(draw)?.id, member);
  const next = new URLSearchParams({ token: request.query.get('token') ?? 'null' });
  const entries = markup`<span id="entries">${counted(entryCountOf(request, draw))}</span>`;
  return page(
    draw.title,
    [header(false)],
    [
      hero(
        `${draw.round}회 · 발표까지 ${draw.drawnInDays}일`,
        draw.title,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      facts([['지금까지 응모', entries], ...schedule(draw)]),
      LAST_RESULT,
      markup`<a class="row" href="/ads/benefit/notice?${String(next)}">
        <span><b>${nextDraw.round}회 경품 미리 보기</b>${nextDraw.title}</span>
      </a>`,
      RULES,
    ],
    [
      markup`<button ${SHARE}>공유하기</button>`,
      member
        ? markup`<button class="main" data-draw="${draw.id}" ${hasEntered && 'disabled'}>${hasEntered ? '응모 완료' : '응모하기'}</button>`
        : markup`<button class="main" ${posts({ target: 'loginNow' })}>로그인하고 응모하기</button>`,
    ],
  );
}

export function noticePage(request: ServiceRequest, draw: Draw) {
  const gift = request.query.get('gift') || draw.title;
  return page(
    gift,
    [header(false)],
    [
      hero(
        `${draw.round}회 · ${draw.opensInDays}일 뒤에 열려요`,
        gift,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      facts(schedule(draw)),
      LAST_RESULT,
      RULES,
    ],
    markup`<button class="main" ${SHARE}>친구에게 알려 주기</button>`,
  );
}

const hasWon = (request: ServiceRequest, { winners }: Draw) =>
  winners.some(({ memberId }) => memberId === visitorOf(request)?.id);

/** Of a winner's name others see only the first letter. */
function winnerList(request: ServiceRequest, { winners }: Draw) {
  const visitor = visitorOf(request);
  const names = winners.map(({ memberId }) => {
    const [first, ...rest] = membersOf(request).find(({ id }) => id === memberId)!.nickname;
    const name = first + '*'.repeat(Math.min(rest.length, 4));
    return memberId === visitor?.id ? markup`<li class="mine">${name} (나)</li>` : markup`<li>${name}</li>`;
  });
  return markup`<ul class="winners">${names}</ul>`;
}

const BACK = markup`<button class="main" ${posts({ target: 'back' })}>확인</button>`;

export function resultPage(request: ServiceRequest, draw: Draw) {
  const member = visitorOf(request);
  const isWinner = hasWon(request, draw);
  const forOthers = member ? '아쉽지만 다음 기회에 만나요' : '당첨자를 발표합니다';
  return page(
    `${draw.round}회 당첨 결과`,
    [header(true), { target: 'getEventKey', eventKey: 'DC' }],
    [
      hero(
        `${draw.round}회 당첨 결과`,
        isWinner ? '축하해요, 당첨되셨어요!' : forOthers,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      facts([['응모한 회원', counted(draw.entryCount)], ...schedule(draw)]),
      markup`<section><h2>당첨자</h2>${winnerList(request, draw)}</section>`,
      RULES,
    ],
    member
      ? BACK
      : markup`<button class="main" ${posts({ target: 'loginNow' })}>로그인하고 내 결과 보기</button>`,
  );
}

export function pastResultsPage(request: ServiceRequest) {
  const rounds = pastDraws.map(
    (draw, index) => markup`<details ${index === 0 && 'open'}>
      <summary class="row">
        <span><b>${draw.round}회 · ${draw.title}</b>${dayIn(draw.drawnInDays)} 발표 · ${counted(draw.entryCount)} 응모</span>
        ${hasWon(request, draw) && markup`<em>당첨</em>`}
      </summary>
      ${winnerList(request, draw)}
    </details>`,
  );
  return page('지난 당첨 내역', [], [markup`<section><h1>지금까지의 당첨자</h1></section>`, rounds], BACK);
}
