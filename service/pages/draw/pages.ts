/*
 * Renders the pages of a prize draw while it is announced, running and drawn, and the list of past
 * results. The page functions assemble a body and a footer and pass them to one shared frame,
 * which turns them into an uncached answer. The buttons only carry data, either messages for the
 * app or the id of a draw, and `draw.js` acts on it in the browser. The viewer is looked up from
 * the token in the address on each request, so links between these pages have to pass the token
 * on.
 */
import { answerWithHtml, type ServiceRequest } from '../../http';
import { formatKoreanDay } from '../../koreanTime';
import { findSignedInMember, membersOf } from '../../members';
import { pictureUrl } from '../../pictures/urls';
import {
  countDrawEntries,
  findDrawEvent,
  hasEnteredDraw,
  nextDraw,
  pastDraws,
  type Draw,
} from '../../points/draws';
import { markup, Markup, readPageFile, type Content } from '../markup';

const DAY = 24 * 60 * 60 * 1000;

/**
 * Counts from the moment of the call, so call it while a page is rendered. A value computed when
 * the module loads would go stale. 0 gives today and -1 yesterday.
 */
const formatDayIn = (days: number) => formatKoreanDay(Date.now() + days * DAY);
/**
 * `draw.js` formats the count in the same way after an entry, so change both together. 12345
 * becomes `12,345명`.
 */
const formatPeopleCount = (count: number) => `${count.toLocaleString('en-US')}명`;
const findViewer = (request: ServiceRequest) => findSignedInMember(request, request.query.get('token'));
/**
 * Wrapping the file in `Markup` keeps its quotes and angle brackets from being escaped. Browsers
 * don't decode character references inside `script` and `style`, so escaped code would break.
 */
const readFileMarkup = (name: string) => new Markup(readPageFile(name));

/** The HTML attribute that makes a button send these messages to the app. */
const messagesAttribute = (...messages: object[]) => markup`data-posts="${JSON.stringify(messages)}"`;
const createClickReport = (eventTitle: string, eventData: string) => ({
  target: 'airbridge',
  eventTitle,
  eventData,
});
/**
 * The messages are sent in the order of the array, so the click is reported before the share
 * message goes out.
 */
const SHARE = messagesAttribute(createClickReport('draw_share_click', '공유하기'), { target: 'share' });

/** A whole page about draws. It sends the messages `openMessages` to the app whenever it is opened or shown again. */
function renderDrawPage(title: string, openMessages: object[], content: Content, footer: Content) {
  // The messages travel as JSON in `data-on-open`, and the browser undoes the escaping when
  // `draw.js` reads the attribute. A page without messages still needs `[]` there, because
  // `JSON.parse` throws if the attribute is missing.
  return answerWithHtml(
    markup`<!doctype html>
<html lang="ko">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<link rel="icon" href="data:,">
<script>${readFileMarkup('appBridge.js')}</script>
<style>${readFileMarkup('base.css')}${readFileMarkup('draw/draw.css')}</style>
</head>
<body data-on-open="${JSON.stringify(openMessages)}">
<main>${content}</main>
<footer>${footer}</footer>
<script>${readFileMarkup('place.js')}${readFileMarkup('draw/draw.js')}</script>
</body>
</html>`.text,
    // Browsers must not cache the page. A user who has entered the draw and comes back later has to see the new state.
    { 'cache-control': 'no-store' },
  );
}

/** The messages that choose the app's header for the page: the usual one, or the one for results. */
const USE_DRAW_HEADER = { target: 'header', isResultHeader: false };
const USE_RESULT_HEADER = { target: 'header', isResultHeader: true };

const renderHero = (
  tag: string,
  title: string,
  picture: string,
  caption: string,
) => markup`<section class="hero">
  <p class="tag">${tag}</p><h1>${title}</h1><img src="${picture}" alt=""><p>${caption}</p>
</section>`;

/**
 * A value may be `Markup`, which lets the running draw pass a count inside an element with an id.
 */
const renderFacts = (rows: [name: string, value: Content][]) =>
  markup`<dl>${rows.map(([name, value]) => markup`<div><dt>${name}</dt><dd>${value}</dd></div>`)}</dl>`;

/**
 * Entries close the day before the draw. With `opensInDays` -3 and `drawnInDays` 4, the period
 * runs from three days ago to three days from now, and the winners are announced a day later.
 */
const getSchedule = (draw: Draw): [string, string][] => [
  ['응모 기간', `${formatDayIn(draw.opensInDays)} ~ ${formatDayIn(draw.drawnInDays - 1)}`],
  ['당첨 발표', formatDayIn(draw.drawnInDays)],
];

const RULES = markup`<section class="rules"><h2>꼭 확인해 주세요</h2><ul>
  <li>카브린 회원이면 누구나 회차마다 한 번, 무료로 응모할 수 있어요.</li>
  <li>당첨자는 발표일에 무작위로 뽑아요.</li>
  <li>경품은 회원 정보의 휴대전화 번호로 안내해 드려요.</li>
</ul></section>`;

/**
 * Built once when the module loads, so `pastDraws` must hold at least one draw by then, with the
 * one to show here in first place.
 */
const LAST_RESULT = markup`<button class="row" ${messagesAttribute({ target: 'benefit_result' })}>
  <span><b>${pastDraws[0]!.round}회 당첨 결과</b>${pastDraws[0]!.title}</span>
</button>`;

export function renderRunningDraw(request: ServiceRequest, draw: Draw) {
  const member = findViewer(request);
  const hasEntered = hasEnteredDraw(request, findDrawEvent(draw)?.id, member);
  // The next page finds its viewer through its own address, so the token goes along. If there is
  // none, the link says `token=null`.
  const nextDrawQuery = new URLSearchParams({ token: request.query.get('token') ?? 'null' });
  // `draw.js` finds this element by its id and replaces the count after an entry, without a
  // reload.
  const entries = markup`<span id="entries">${formatPeopleCount(countDrawEntries(request, draw))}</span>`;
  return renderDrawPage(
    draw.title,
    [USE_DRAW_HEADER],
    [
      renderHero(
        `${draw.round}회 · 발표까지 ${draw.drawnInDays}일`,
        draw.title,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      renderFacts([['지금까지 응모', entries], ...getSchedule(draw)]),
      LAST_RESULT,
      markup`<a class="row" href="/ads/benefit/notice?${String(nextDrawQuery)}">
        <span><b>${nextDraw.round}회 경품 미리 보기</b>${nextDraw.title}</span>
      </a>`,
      RULES,
    ],
    [
      markup`<button ${SHARE}>공유하기</button>`,
      member
        ? markup`<button class="main" data-draw="${draw.id}" ${hasEntered && 'disabled'}>${hasEntered ? '응모 완료' : '응모하기'}</button>`
        : markup`<button class="main" ${messagesAttribute({ target: 'loginNow' })}>로그인하고 응모하기</button>`,
    ],
  );
}

export function renderAnnouncedDraw(request: ServiceRequest, draw: Draw) {
  // With `||` an empty `gift` also falls back to the title of the draw. The text comes from the
  // address and must stay a plain string, so that `markup` escapes it.
  const gift = request.query.get('gift') || draw.title;
  return renderDrawPage(
    gift,
    [USE_DRAW_HEADER],
    [
      renderHero(
        `${draw.round}회 · ${draw.opensInDays}일 뒤에 열려요`,
        gift,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      renderFacts(getSchedule(draw)),
      LAST_RESULT,
      RULES,
    ],
    markup`<button class="main" ${SHARE}>친구에게 알려 주기</button>`,
  );
}

const isViewerWinner = (request: ServiceRequest, { winners }: Draw) =>
  winners.some(({ memberId }) => memberId === findViewer(request)?.id);

/** The winners. Only the first letter of each name is shown. */
function renderWinners(request: ServiceRequest, { winners }: Draw) {
  const viewer = findViewer(request);
  const names = winners.map(({ memberId }) => {
    // Spreading a string splits it by code points, so a first character made of two UTF-16 units
    // stays whole. Every winner must still be among the members, or reading `nickname` throws.
    const [first, ...rest] = membersOf(request).find(({ id }) => id === memberId)!.nickname;
    // At most four stars follow, so a long name doesn't reveal its length: `Kim` becomes `K**`,
    // and `driver` becomes `d****`.
    const name = first + '*'.repeat(Math.min(rest.length, 4));
    return memberId === viewer?.id ? markup`<li class="mine">${name} (나)</li>` : markup`<li>${name}</li>`;
  });
  return markup`<ul class="winners">${names}</ul>`;
}

const BACK = markup`<button class="main" ${messagesAttribute({ target: 'back' })}>확인</button>`;

export function renderDrawResult(request: ServiceRequest, draw: Draw) {
  const member = findViewer(request);
  const isWinner = isViewerWinner(request, draw);
  // Without a member nobody can be told that they lost, so the heading stays neutral and the
  // footer offers a login.
  const headingWithoutWin = member ? '아쉽지만 다음 기회에 만나요' : '당첨자를 발표합니다';
  return renderDrawPage(
    `${draw.round}회 당첨 결과`,
    [USE_RESULT_HEADER, { target: 'getEventKey', eventKey: 'DC' }],
    [
      renderHero(
        `${draw.round}회 당첨 결과`,
        isWinner ? '축하해요, 당첨되셨어요!' : headingWithoutWin,
        pictureUrl(request, draw.picture),
        draw.prize,
      ),
      renderFacts([['응모한 회원', formatPeopleCount(draw.entryCount)], ...getSchedule(draw)]),
      markup`<section><h2>당첨자</h2>${renderWinners(request, draw)}</section>`,
      RULES,
    ],
    member
      ? BACK
      : markup`<button class="main" ${messagesAttribute({ target: 'loginNow' })}>로그인하고 내 결과 보기</button>`,
  );
}

export function renderPastResults(request: ServiceRequest) {
  // The first draw starts unfolded. For the others, and for draws the viewer didn't win, the `&&`
  // expressions give `false`, which renders as nothing.
  const rounds = pastDraws.map(
    (draw, index) => markup`<details ${index === 0 && 'open'}>
      <summary class="row">
        <span><b>${draw.round}회 · ${draw.title}</b>${formatDayIn(draw.drawnInDays)} 발표 · ${formatPeopleCount(draw.entryCount)} 응모</span>
        ${isViewerWinner(request, draw) && markup`<em>당첨</em>`}
      </summary>
      ${renderWinners(request, draw)}
    </details>`,
  );
  return renderDrawPage(
    '지난 당첨 내역',
    [],
    [markup`<section><h1>지금까지의 당첨자</h1></section>`, rounds],
    BACK,
  );
}
