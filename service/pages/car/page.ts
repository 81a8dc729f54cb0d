import { gallery, heading, stage } from './looks';
import { alternatives, otherGrades, popular } from './otherCars';
import { icon, posts } from './parts';
import { buyBar, monthlyPrices, price, upkeep } from './prices';
import { centers, shortcuts } from './services';
import { allOptions, keyFacts, options, performance, size } from './specs';
import type { Visit } from './visit';
import { ratings, talk } from './voices';
import { fullName, modelName } from './words';
import { addressOf } from '../../addresses';
import type { ServiceRequest } from '../../http';
import { artPictureUrl } from '../../pictures/urls';
import { documentOf } from '../document';
import { markup, type Content, type Markup } from '../markup';

const FILES = {
  styles: ['reset.css', 'car/frame.css', 'car/parts.css', 'car/top.css', 'car/sections.css'],
  script: ['place.js', 'car/car.js'],
};

const backButton = () =>
  markup`<button class="round" aria-label="뒤로 가기" ${posts({ target: 'back' })}>${icon('chevron-left')}</button>`;

function header({ request, car, viewer, isBookmarked }: Visit) {
  const gradeId = car.grade.id;
  const bookmarking = viewer
    ? markup`data-bookmark="${addressOf(request, request.environment === 'dev' ? 'dev-api' : 'api')}/v7/car/grade/push/${gradeId}"`
    : posts({ target: 'login' });
  return markup`
<header>
  ${backButton()}
  <strong id="running-title" aria-hidden="true">${modelName(car)}</strong>
  <button class="round" aria-label="관심 차량 담기" aria-pressed="${String(isBookmarked)}" ${bookmarking}>${icon('bookmark')}</button>
  <button class="round" aria-label="공유하기" ${posts({ target: 'share', gradeId, title: fullName(car) })}>${icon('share')}</button>
</header>`;
}

/** The page below the price, chapter by chapter. Each has a tab. */
const CHAPTERS: { id: string; tab: string; sections: ((visit: Visit) => Content)[] }[] = [
  { id: 'prices', tab: '가격', sections: [monthlyPrices, otherGrades, upkeep] },
  { id: 'specs', tab: '제원', sections: [size, performance] },
  { id: 'options', tab: '옵션', sections: [options] },
  {
    id: 'reviews',
    tab: '리뷰',
    sections: [ratings, (visit) => markup`<div id="talk">${talk(visit)}</div>`, centers],
  },
  { id: 'others', tab: '추천', sections: [alternatives, () => markup`<div id="viewed"></div>`, shortcuts] },
];

export function carDocument(visit: Visit): Markup {
  const chapters = CHAPTERS.map(({ id, tab, sections }) => ({
    id,
    tab,
    content: sections.map((section) => section(visit)),
  })).filter(({ content }) => content.some(Boolean));
  return documentOf(
    { ...FILES, title: fullName(visit.car) },
    markup`
${header(visit)}
<main data-grade="${visit.car.grade.id}">
  ${[stage, heading, price, keyFacts].map((part) => part(visit))}
  <nav aria-label="바로 가기">${chapters.map(({ id, tab }) => markup`<button data-jump="${id}">${tab}</button>`)}</nav>
  ${chapters.map(({ id, content }) => markup`<div class="chapter" id="${id}">${content}</div>`)}
  <p class="small-print">가격과 할인은 판매 조건에 따라 달라질 수 있고, 이미지는 실제 차량과 다를 수 있어요.</p>
</main>
<div id="snackbar" role="status" hidden>
  <span></span> <button ${posts({ target: 'bookmark' })}>보러 가기</button>
</div>
${[buyBar, gallery, allOptions].map((part) => part(visit))}`,
  );
}

export const notFoundDocument = (request: ServiceRequest) =>
  documentOf(
    { ...FILES, title: '차량을 찾을 수 없어요' },
    markup`
<header>${backButton()}</header>
<main>
  <div class="not-found">
    <img src="${artPictureUrl(request, 'search')}" alt="">
    <h1>차량을 찾을 수 없어요</h1>
    <p>주소가 잘못되었거나<br>더 이상 안내하지 않는 차량이에요.</p>
  </div>
  ${popular(request)}
</main>`,
  );
