/*
 * Renders posts as HTML: rows for lists, tiles for grids, and a bar for a notice or for the photo
 * invitation. The exported functions assemble small pieces, and rows and tiles share the photo and
 * the reactions. The buttons carry a message that tells the app which screen to open. A row also
 * needs the request, to look up the author's brand badges and the title of a cafe, whereas a tile
 * needs only the post.
 */
import { BOARD, TOPIC, type Post } from '../../community/posts';
import type { Vote } from '../../community/records';
import { findCafe } from '../../community/store';
import { getBrandBadges } from '../../community/summaries';
import type { ServiceRequest } from '../../http';
import { formatKoreanDay } from '../../koreanTime';
import { formatNumber } from '../car/carTexts';
import { icon, messageAttribute, ratingBadge } from '../car/parts';
import { markup } from '../markup';

const FROM = 'community_landing';

/**
 * The minutes in each unit, longest first. `formatAge` takes the first entry that fits: 200
 * minutes are less than 1440 but at least 60, which gives "3시간 전". If the minutes came first, the
 * result would be "200분 전".
 */
const AGES = [
  [24 * 60, '일'],
  [60, '시간'],
  [1, '분'],
] as const;

/** The age of a post in the same form as in the app's lists: "3시간 전", or the date if the post is older than a week. */
function formatAge({ createdAt }: Post): string {
  const minutes = (Date.now() - createdAt) / 60_000;
  if (minutes < 7 * 24 * 60) {
    const age = AGES.find(([length]) => minutes >= length);
    // A post younger than one minute matches no unit, and neither does one whose time is ahead of
    // this clock.
    return age ? `${Math.floor(minutes / age[0])}${age[1]} 전` : '방금 전';
  }
  // The cuts below rely on a day text that begins with a four-digit year and one separator. A day
  // of this year loses all five characters, an older one only the first two digits of its year.
  // Both years come from the same function, so they change at the same moment.
  const day = formatKoreanDay(createdAt);
  const thisYear = formatKoreanDay(Date.now()).slice(0, 4);
  return day.startsWith(thisYear) ? day.slice(5) : day.slice(2);
}

/** The HTML attribute that makes a button open the post in the app. */
const postLinkAttribute = ({ type, typeName, id }: Post) =>
  messageAttribute({
    target: 'navigate',
    navTo: 'CommunityDetail',
    navParams: { type, typeName, contentId: id, from: FROM },
  });

/**
 * The label has the exact number, while the visible text has the form that `formatNumber` gives
 * it.
 */
const renderCount = (name: string, iconName: string, value: number) =>
  markup`<span class="count" role="img" aria-label="${name} ${value}">${icon(iconName)}${formatNumber(value)}</span>`;

const renderReactions = ({ likeCount, replyCount }: Post) => [
  renderCount('좋아요', 'thumbs-up', likeCount),
  renderCount('댓글', 'message-square', replyCount),
];

/**
 * Needs at least one picture, so callers check this first. The small number counts the pictures
 * that aren't shown: "+3" for four pictures.
 */
const renderPhoto = ({ imageUrls }: Post) => markup`
<span class="photo">
  <img loading="lazy" src="${imageUrls[0]}" alt="">
  ${imageUrls.length > 1 && markup`<small>+${imageUrls.length - 1}</small>`}
</span>`;

function renderAuthor(request: ServiceRequest, post: Post) {
  const { nickname, authority, level } = post.author;
  const badges = getBrandBadges(request, post.author).map(
    ({ image, brand }) => markup`<img loading="lazy" src="${image}" alt="${brand}">`,
  );
  return markup`<span class="writer ${authority}">${badges}<span>${nickname}</span>${authority === 'normal' && markup`<small>Lv.${level}</small>`}</span>`;
}

function renderPoll({ first, second, firstCount, secondCount }: Vote) {
  const total = firstCount + secondCount;
  // Without votes, `total` is 0 and both shares become 0 instead of NaN. The second share is the
  // rest up to 100, because rounding each one could miss that sum: 1 and 7 votes give 13% and 87%,
  // not 13% and 88%. At 50% each, neither side is marked as leading.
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

function renderLabels(request: ServiceRequest, post: Post) {
  const { hot, notice, topicTag, typeName, rating, car, type, cafeId } = post;
  // Boards with an id above `BOARD.partner` are looked up as cafes, and their posts show the
  // cafe's title instead of a car. If no cafe is found, the label is left out.
  const cafeOrCar =
    cafeId > BOARD.partner
      ? findCafe(request, cafeId)?.title
      : type !== TOPIC.stockInquiry && car && `${car.brand} ${car.model}`;
  return markup`
<span class="labels">
  ${hot && markup`<span class="chip hot">HOT</span>`}
  ${notice ? markup`<span class="chip official">공지</span>` : markup`<span class="chip">${topicTag ?? typeName}</span>`}
  ${!!rating && ratingBadge(rating)}
  ${cafeOrCar && markup`<small>${cafeOrCar}</small>`}
</span>`;
}

export function renderPostRow(request: ServiceRequest, post: Post) {
  const { title, contents, imageUrls, vote, viewCount } = post;
  return markup`
<button class="post" data-post="${post.id}" ${postLinkAttribute(post)}>
  <span class="summary">
    <span class="text">
      ${renderLabels(request, post)}
      <b class="title">${title}</b>
      ${contents !== title && markup`<span class="excerpt">${contents.slice(0, 200)}</span>`}
    </span>
    ${imageUrls.length > 0 && renderPhoto(post)}
  </span>
  ${vote && renderPoll(vote)}
  <span class="status">
    ${renderAuthor(request, post)} <time>${formatAge(post)}</time> ${renderCount('조회수', 'eye', viewCount)} ${renderReactions(post)}
  </span>
</button>`;
}

/** A post as a tile with its first picture. Only posts with pictures can be tiles. */
export const renderPostTile = (post: Post) => markup`
<button class="tile" data-post="${post.id}" ${postLinkAttribute(post)}>
  ${renderPhoto(post)}
  <b class="title">${post.title}</b>
  <span class="status"><span class="writer"><span>${post.author.nickname}</span></span> ${renderReactions(post)}</span>
</button>`;

export const renderNotice = (post: Post) => markup`
<div class="notice">
  <button ${postLinkAttribute(post)}>${icon('megaphone')}<span>${post.title}</span></button>
  <button aria-label="공지 더보기" ${messageAttribute({ target: 'navigate', navTo: 'Notice', navParams: { forumId: post.cafeId, from: FROM } })}>더보기</button>
</div>`;

/**
 * The button that opens the editor for photos of the member's car. Guests don't get the button: the editor opens without a
 * login, but uploading a photo needs one, and a guest would lose the text by signing in.
 */
export const renderPhotoInvitation = () => markup`
<div class="notice">
  <button ${messageAttribute({ target: 'navigate', navTo: 'BestShotWrite', navParams: { from: FROM } })}>${icon('camera')}<span>내 차 사진 올리기</span>${icon('chevron-right')}</button>
</div>`;
