import { icon, linkRow, posts, score, section } from './parts';
import type { Visit } from './visit';
import { TOPIC } from '../../community/posts';
import centerData from '../../data/centers.json';
import regionData from '../../data/regions.json';
import { markup } from '../markup';

const CENTER_KINDS = [
  { type: 2, name: '전시장', topic: TOPIC.showroomReview },
  { type: 1, name: '서비스센터', topic: TOPIC.serviceCenterReview },
];

/** The brand's nearest centre of a kind: in the district, else in the city; among equals the best rated. */
function nearestCenter({ car, city, district }: Visit, type: number) {
  const [nearest] = centerData.centers
    .filter((center) => center.brandId === car.brand.id && center.type === type)
    .map((center) => {
      const place = regionData.districts.find(({ id }) => id === center.districtId)!;
      const { name } = regionData.cities.find(({ id }) => id === place.cityId)!;
      const nearness = name === city ? 1 + Number(place.name === district) : 0;
      return { ...center, nearness, address: `${name} ${place.name} ${center.address}` };
    })
    .sort((one, other) => other.nearness - one.nearness || other.rating - one.rating);
  return nearest;
}

export function centers(visit: Visit) {
  const cards = CENTER_KINDS.flatMap(({ type, name: kind, topic }) => {
    const center = nearestCenter(visit, type);
    if (!center) return [];
    const { id, name, address, phone, rating } = center;
    const call = { target: 'outLinkOpen', outLinkUrl: `tel:${phone}` };
    const review = { target: 'communityWrite', type: topic, centerId: id, centerName: name };
    return markup`
<div class="center">
  <p><b>${name}</b> ${rating > 0 && score(rating)}</p>
  <small>${address}</small>
  <div class="buttons">
    <button class="outlined" aria-label="${kind} 전화하기" ${posts(call)}>${icon('phone')} 전화하기</button>
    <button class="outlined" aria-label="${kind} 후기 쓰기" ${posts(review)}>${icon('pencil')} 후기 쓰기</button>
  </div>
</div>`;
  });
  return cards.length > 0 && section('전시장과 서비스센터', cards);
}

export function shortcuts({ request, car }: Visit) {
  const page = (title: string, path: string) => ({ target: 'web', title, url: request.url.origin + path });
  return section('함께 알아보세요', [
    !car.brand.imported &&
      linkRow({
        lead: icon('credit-card'),
        title: '오토캐시백',
        detail: '카드로 사면 현금을 돌려받아요',
        message: page('오토캐시백', '/ads/auto-cashback'),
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
      message: page('고객센터', '/customer-service'),
    }),
  ]);
}
