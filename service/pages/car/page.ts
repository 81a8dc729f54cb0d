/*
 * Assembles the complete HTML document of a car's page, and the page that is shown if the car
 * can't be found. The section functions take the same visit and return markup or an empty value,
 * and their results are joined in a fixed order. The chapters are rendered before the tab bar is
 * written, because the tabs depend on which chapters turned out to have content. Nothing is kept
 * between two calls.
 */
import { getFullCarName, getModelName } from './carTexts';
import { renderSimilarCars, renderOtherGrades, renderPopularCars } from './otherCars';
import { icon, messageAttribute } from './parts';
import { renderGallery, renderNameAndTags, renderCarWithColors } from './pictures';
import { renderBuyBar, renderMonthlyPrices, renderPrice, renderYearlyCosts } from './prices';
import { renderRatings, renderCarPosts } from './reviews';
import { renderCenters, renderShortcuts } from './services';
import {
  renderAllOptions,
  renderKeyFacts,
  renderOptions,
  renderPerformance,
  renderDimensions,
} from './specs';
import type { Visit } from './visit';
import { getHostOrigin } from '../../addresses';
import type { ServiceRequest } from '../../http';
import { artPictureUrl } from '../../pictures/urls';
import { renderDocument } from '../document';
import { markup, type Content, type Markup } from '../markup';

/**
 * Both pages spread these into their document options and add only a title, so a change here
 * affects the not-found page too.
 */
const FILES = {
  styles: ['reset.css', 'car/frame.css', 'car/parts.css', 'car/top.css', 'car/sections.css'],
  script: ['place.js', 'car/car.js'],
};

/**
 * Shared by both headers. The click goes out as a message with the target `back`; the button has
 * no address of its own.
 */
const renderBackButton = () =>
  markup`<button class="round" aria-label="뒤로 가기" ${messageAttribute({ target: 'back' })}>${icon('chevron-left')}</button>`;

/** The header with the buttons for going back, bookmarking and sharing. For guests, the bookmark button opens the login. */
function renderHeader({ request, car, viewer, isBookmarked }: Visit) {
  const gradeId = car.grade.id;
  // The button gets either the address for the bookmark request or the login message, never both.
  // The host is `dev-api` only in the environment `dev`, and `api` in every other one.
  const bookmarkAttribute = viewer
    ? markup`data-bookmark="${getHostOrigin(request, request.environment === 'dev' ? 'dev-api' : 'api')}/v7/car/grade/push/${gradeId}"`
    : messageAttribute({ target: 'login' });
  // `aria-pressed` needs the literal word true or false, so the boolean is turned into text first.
  // The running title is hidden from screen readers, because `renderNameAndTags` already gives the
  // model's name in the `h1`.
  return markup`
<header>
  ${renderBackButton()}
  <strong id="running-title" aria-hidden="true">${getModelName(car)}</strong>
  <button class="round" aria-label="관심 차량 담기" aria-pressed="${String(isBookmarked)}" ${bookmarkAttribute}>${icon('bookmark')}</button>
  <button class="round" aria-label="공유하기" ${messageAttribute({ target: 'share', gradeId, title: getFullCarName(car) })}>${icon('share')}</button>
</header>`;
}

/** The chapters of the page, below the price. Each has a tab, which scrolls to the chapter. */
const CHAPTERS: { id: string; tab: string; sections: ((visit: Visit) => Content)[] }[] = [
  { id: 'prices', tab: '가격', sections: [renderMonthlyPrices, renderOtherGrades, renderYearlyCosts] },
  { id: 'specs', tab: '제원', sections: [renderDimensions, renderPerformance] },
  { id: 'options', tab: '옵션', sections: [renderOptions] },
  {
    id: 'reviews',
    tab: '리뷰',
    sections: [
      renderRatings,
      (visit) => markup`<div id="talk">${renderCarPosts(visit)}</div>`,
      renderCenters,
    ],
  },
  {
    id: 'others',
    tab: '추천',
    sections: [renderSimilarCars, () => markup`<div id="viewed"></div>`, renderShortcuts],
  },
];

/** The whole page of a car. Chapters without any content are left out, and so are their tabs. */
export function renderCarPage(visit: Visit): Markup {
  // The sections run once here, and the tabs and the chapters below both use this result, so every
  // `data-jump` of a tab has its element. A `Markup` object counts as content even if it wraps
  // nothing. The fixed `div`s therefore keep the chapters `reviews` and `others` on every page,
  // and the rating button and the buy bar rely on that when they jump there.
  const chapters = CHAPTERS.map(({ id, tab, sections }) => ({
    id,
    tab,
    content: sections.map((section) => section(visit)),
  })).filter(({ content }) => content.some(Boolean));
  // The four parts above the tab bar are no chapters and get no tab. The dialogs for photos and
  // options stand outside `main`, next to the buy bar.
  return renderDocument(
    { ...FILES, title: getFullCarName(visit.car) },
    markup`
${renderHeader(visit)}
<main data-grade="${visit.car.grade.id}">
  ${[renderCarWithColors, renderNameAndTags, renderPrice, renderKeyFacts].map((part) => part(visit))}
  <nav aria-label="바로 가기">${chapters.map(({ id, tab }) => markup`<button data-jump="${id}">${tab}</button>`)}</nav>
  ${chapters.map(({ id, content }) => markup`<div class="chapter" id="${id}">${content}</div>`)}
  <p class="small-print">가격과 할인은 판매 조건에 따라 달라질 수 있고, 이미지는 실제 차량과 다를 수 있어요.</p>
</main>
<div id="snackbar" role="status" hidden>
  <span></span> <button ${messageAttribute({ target: 'bookmark' })}>보러 가기</button>
</div>
${[renderBuyBar, renderGallery, renderAllOptions].map((part) => part(visit))}`,
  );
}

/**
 * Takes the request alone, since there is no car to build a visit from. That is also why it can't
 * use `renderHeader`, which needs a grade to bookmark and share.
 */
export const renderCarNotFoundPage = (request: ServiceRequest) =>
  renderDocument(
    { ...FILES, title: '차량을 찾을 수 없어요' },
    markup`
<header>${renderBackButton()}</header>
<main>
  <div class="not-found">
    <img src="${artPictureUrl(request, 'search')}" alt="">
    <h1>차량을 찾을 수 없어요</h1>
    <p>주소가 잘못되었거나<br>더 이상 안내하지 않는 차량이에요.</p>
  </div>
  ${renderPopularCars(request)}
</main>`,
  );
