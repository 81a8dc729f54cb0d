import { BOARD, TOPIC, type Post } from '../../community/posts';
import type { Vote } from '../../community/records';
import { findCafe } from '../../community/store';
import { brandBadgesOf } from '../../community/summaries';
import type { ServiceRequest } from '../../http';
import { koreanDay } from '../../koreanTime';
import { icon, posts, score } from '../car/parts';
import { withCommas } from '../car/words';
import { markup } from '../markup';

const FROM = 'community_landing';

const AGES = [
  [24 * 60, '일'],
  [60, '시간'],
  [1, '분'],
] as const;

/** As the app's own lists tell it. */
function ageOf({ createdAt }: Post): string {
  const minutes = (Date.now() - createdAt) / 60_000;
  if (minutes < 7 * 24 * 60) {
    const age = AGES.find(([length]) => minutes >= length);
    return age ? `${Math.floor(minutes / age[0])}${age[1]} 전` : '방금 전';
  }
  const [day, today] = [koreanDay(createdAt), koreanDay(Date.now())];
  return day.slice(day.slice(0, 4) === today.slice(0, 4) ? 5 : 2);
}

const opens = ({ type, typeName, id }: Post) =>
  posts({
    target: 'navigate',
    navTo: 'CommunityDetail',
    navParams: { type, typeName, contentId: id, from: FROM },
  });

const count = (name: string, iconName: string, value: number) =>
  markup`<span class="count" role="img" aria-label="${name} ${value}">${icon(iconName)}${withCommas(value)}</span>`;

const reactions = ({ likeCount, replyCount }: Post) => [
  count('좋아요', 'thumbs-up', likeCount),
  count('댓글', 'message-square', replyCount),
];

const photo = ({ imageUrls }: Post) => markup`
<span class="photo">
  <img loading="lazy" src="${imageUrls[0]}" alt="">
  ${imageUrls.length > 1 && markup`<small>+${imageUrls.length - 1}</small>`}
</span>`;

function writer(request: ServiceRequest, post: Post) {
  const { nickname, authority, level } = post.author;
  const badges = brandBadgesOf(request, post.author).map(
    ({ image, brand }) => markup`<img loading="lazy" src="${image}" alt="${brand}">`,
  );
  return markup`<span class="writer ${authority}">${badges}<span>${nickname}</span>${authority === 'normal' && markup`<small>Lv.${level}</small>`}</span>`;
}

function poll({ first, second, firstCount, secondCount }: Vote) {
  const total = firstCount + secondCount;
  const firstShare = total && Math.round((firstCount / total) * 100);
  const sides = [
    [first, firstShare],
    [second, total && 100 - firstShare],
  ] as const;
  return markup`
<span class="poll">
  ${sides.map(([car, share]) => markup`<span class="${share > 50 && 'leading'}" style="--share: ${share}%"><span>${car.model} <small>${car.grade}</small></span> <b>${share}%</b></span>`)}
</span>`;
}

function labels(request: ServiceRequest, post: Post) {
  const { hot, notice, topicTag, typeName, rating, car, type, cafeId } = post;
  const place =
    cafeId > BOARD.partner
      ? findCafe(request, cafeId)?.title
      : type !== TOPIC.stockInquiry && car && `${car.brand} ${car.model}`;
  return markup`
<span class="labels">
  ${hot && markup`<span class="chip hot">HOT</span>`}
  ${notice ? markup`<span class="chip official">공지</span>` : markup`<span class="chip">${topicTag ?? typeName}</span>`}
  ${!!rating && score(rating)}
  ${place && markup`<small>${place}</small>`}
</span>`;
}

export function postRow(request: ServiceRequest, post: Post) {
  const { title, contents, imageUrls, vote, viewCount } = post;
  return markup`
<button class="post" data-post="${post.id}" ${opens(post)}>
  <span class="summary">
    <span class="text">
      ${labels(request, post)}
      <b class="title">${title}</b>
      ${contents !== title && markup`<span class="excerpt">${contents.slice(0, 200)}</span>`}
    </span>
    ${imageUrls.length > 0 && photo(post)}
  </span>
  ${vote && poll(vote)}
  <span class="status">
    ${writer(request, post)} <time>${ageOf(post)}</time> ${count('조회수', 'eye', viewCount)} ${reactions(post)}
  </span>
</button>`;
}

/** For a post with a picture. */
export const postTile = (post: Post) => markup`
<button class="tile" data-post="${post.id}" ${opens(post)}>
  ${photo(post)}
  <b class="title">${post.title}</b>
  <span class="status"><span class="writer"><span>${post.author.nickname}</span></span> ${reactions(post)}</span>
</button>`;

export const noticeLine = (post: Post) => markup`
<div class="notice">
  <button ${opens(post)}>${icon('megaphone')}<span>${post.title}</span></button>
  <button aria-label="공지 더보기" ${posts({ target: 'navigate', navTo: 'Notice', navParams: { forumId: post.cafeId, from: FROM } })}>더보기</button>
</div>`;

/** For members only: the form asks nobody to sign in, and would lose a visitor's text at the first photo. */
export const photoInvitation = () => markup`
<div class="notice">
  <button ${posts({ target: 'navigate', navTo: 'BestShotWrite', navParams: { from: FROM } })}>${icon('camera')}<span>내 차 사진 올리기</span>${icon('chevron-right')}</button>
</div>`;
