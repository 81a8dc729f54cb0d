/*
 * Renders the brand's showroom and service centre for the visitor's place, and a list of shortcuts
 * to other screens. For each kind of centre, one is picked from the full list by place and then by
 * rating, and becomes a card with buttons for calling and reviewing. Kinds without a centre are
 * skipped, and without any card the section is left out.
 */
import { icon, linkRow, messageAttribute, ratingBadge, section } from './parts';
import type { Visit } from './visit';
import { CENTER_TYPE, centers as allCenters } from '../../cars/centers';
import { TOPIC } from '../../community/posts';
import { markup } from '../markup';

/**
 * Derived from the data, so the type follows the list of centres without a second definition.
 */
type Center = (typeof allCenters)[number];

/**
 * `topic` goes into the review message, so a review is filed under the right kind of centre. The
 * order here is the order of the cards.
 */
const CENTER_KINDS = [
  { type: CENTER_TYPE.showroom, name: '전시장', topic: TOPIC.showroomReview },
  { type: CENTER_TYPE.serviceCenter, name: '서비스센터', topic: TOPIC.serviceCenterReview },
];

/** The brand's nearest showroom or service centre. If several are equally near, it is the one with the best rating. */
function findNearestCenter({ car, city, district }: Visit, type: number) {
  // 2 in the same district, 1 in the same city, 0 elsewhere.
  const getNearness = (center: Center) =>
    center.city.name === city ? 1 + Number(center.district.name === district) : 0;
  // `filter` makes a new array, so sorting leaves the shared list untouched. The rating counts
  // only if the nearness is equal: a centre in the same district rated 3.9 (nearness 2) wins over
  // one elsewhere in the city rated 4.8 (nearness 1). If the city has none, the best rated centre
  // of the brand anywhere is taken. Without any match the result is undefined.
  return allCenters
    .filter((center) => center.brandId === car.brand.id && center.type === type)
    .sort((one, other) => getNearness(other) - getNearness(one) || other.rating - one.rating)[0];
}

export function renderCenters(visit: Visit) {
  // An empty array adds nothing to the result of `flatMap`. A null would stay in `cards` and make
  // the length check below pass.
  const cards = CENTER_KINDS.flatMap(({ type, name: kind, topic }) => {
    const center = findNearestCenter(visit, type);
    if (!center) return [];
    const { id, name, address, phone, rating } = center;
    // The call goes through the message for outside links, with a `tel:` address in place of a web
    // page.
    const callMessage = { target: 'outLinkOpen', outLinkUrl: `tel:${phone}` };
    const reviewMessage = { target: 'communityWrite', type: topic, centerId: id, centerName: name };
    return markup`
<div class="center">
  <p><b>${name}</b> ${rating > 0 && ratingBadge(rating)}</p>
  <small>${address}</small>
  <div class="buttons">
    <button class="outlined" aria-label="${kind} 전화하기" ${messageAttribute(callMessage)}>${icon('phone')} 전화하기</button>
    <button class="outlined" aria-label="${kind} 후기 쓰기" ${messageAttribute(reviewMessage)}>${icon('pencil')} 후기 쓰기</button>
  </div>
</div>`;
  });
  // Gives false without cards, which the page treats as no content.
  return cards.length > 0 && section('전시장과 서비스센터', cards);
}

export function renderShortcuts({ request, car }: Visit) {
  // Builds a complete address from the origin of the current request, so the screen opens on the
  // same host that served this page.
  const createPageMessage = (title: string, path: string) => ({
    target: 'web',
    title,
    url: request.url.origin + path,
  });
  // For imported brands the first entry is false, so the cashback row is missing.
  return section('함께 알아보세요', [
    !car.brand.imported &&
      linkRow({
        lead: icon('credit-card'),
        title: '오토캐시백',
        detail: '카드로 사면 현금을 돌려받아요',
        message: createPageMessage('오토캐시백', '/ads/auto-cashback'),
      }),
    linkRow({
      lead: icon('bookmark'),
      title: '관심 차량',
      detail: '담아 둔 차를 한눈에 봐요',
      message: { target: 'bookmark' },
    }),
    linkRow({
      lead: icon('headset'),
      title: '고객센터',
      detail: '궁금한 점이나 잘못된 정보를 알려 주세요',
      message: createPageMessage('고객센터', '/customer-service'),
    }),
  ]);
}
