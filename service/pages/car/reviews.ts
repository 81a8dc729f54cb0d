/*
 * Renders the average rating of a car's grade and the posts about its model, each with buttons for
 * writing something new. Posts are narrowed down to those that this viewer may see and that
 * concern this model, and only then cut to a short list. All writing buttons share one message
 * builder and differ in the topic, so the editor receives the same details of the car from each.
 */
import { formatNumber } from './carTexts';
import { icon, messageAttribute, ratingBadge, section } from './parts';
import type { Visit } from './visit';
import { mentionsModel, createViewerFilter, getReadablePosts, TOPIC, type Post } from '../../community/posts';
import { carPictureUrl } from '../../pictures/urls';
import { markup } from '../markup';
import type { Message } from '../messages';

/**
 * Counted after filtering, so hidden or unrelated posts don't use up places.
 */
const MOST_POSTS = 5;

/** The message that opens the editor for a post with this topic. The car of the page is chosen already. */
function createEditorMessage({ request, car }: Visit, type: number): Message {
  // The names and the picture travel along with the grade's id, so the message describes the car
  // without a further lookup.
  const { brand, model, modelYear, grade } = car;
  return {
    target: 'communityWrite',
    type,
    brand: brand.name,
    model: model.name,
    year: modelYear.year,
    grade: grade.name,
    gradeId: grade.id,
    image: carPictureUrl(request, modelYear.id),
    price: grade.price,
    status: grade.state,
    rating: grade.rating,
  };
}

export function renderRatings(visit: Visit) {
  const { rating, reviewCount } = visit.car.grade;
  // The same five stars are drawn twice: once as the full row, and once inside a span whose width
  // is the rating in percent. A rating of 4.3 gives 4.3 × 20 = 86%, and 5 gives 100%.
  const stars = Array.from({ length: 5 }, () => icon('star'));
  const summary = markup`
<div class="rating">
  <b>${rating.toFixed(1)}</b>
  <div>
    <span class="stars" aria-hidden="true">${stars}<span style="width: ${rating * 20}%">${stars}</span></span>
    <p>${formatNumber(reviewCount)}명이 평가했어요</p>
  </div>
</div>`;
  // A rating of 0 means that nobody has rated the grade yet. The section appears even then,
  // because its buttons invite the first rating.
  return section(
    '평점',
    markup`
${rating ? summary : markup`<p class="empty">아직 평가가 없어요. 첫 평가를 남겨 주세요.</p>`}
<div class="buttons">
  <button class="outlined" ${messageAttribute(createEditorMessage(visit, TOPIC.shortReview))}>한줄평 쓰기</button>
  <button class="outlined" ${messageAttribute(createEditorMessage(visit, TOPIC.ownerReview))}>오너리뷰 쓰기</button>
</div>`,
  );
}

function renderPostRow(post: Post) {
  // `!!rating` below hands false instead of 0 to the template, so a post without a rating gets no
  // badge. Only the first image is shown, if there is one.
  const { id, type, typeName, title, contents, rating, author, imageUrls, likeCount, replyCount } = post;
  return markup`
<button class="post" ${messageAttribute({ target: 'communityDetail', type, typeName, contentId: id })}>
  <span class="text">
    <span class="labels"><span class="chip ended">${typeName}</span> ${!!rating && ratingBadge(rating)}</span>
    <b>${title}</b>
    <span class="excerpt">${contents}</span>
    <small>${author.nickname} · 좋아요 ${formatNumber(likeCount)} · 댓글 ${formatNumber(replyCount)}</small>
  </span>
  ${imageUrls[0] && markup`<img loading="lazy" src="${imageUrls[0]}" alt="">`}
</button>`;
}

/** The section with the latest posts about the car's model. */
export function renderCarPosts(visit: Visit) {
  const { request, car, viewer } = visit;
  // The filters keep the order of `getReadablePosts`, and the cut below takes from the front, so
  // that order decides which posts appear. For a guest, `viewer` is undefined. Stock inquiries are
  // left out even if they mention the model.
  const about = getReadablePosts(request)
    .filter(createViewerFilter(viewer))
    .filter((post) => post.type !== TOPIC.stockInquiry && mentionsModel(post, car));
  const rows = about.slice(0, MOST_POSTS).map(renderPostRow);
  // An empty array is truthy, so the length has to decide between the rows and the text for an
  // empty list.
  return section(
    `${car.model.name} 이야기`,
    markup`
${rows.length ? rows : markup`<p class="empty">아직 이 차에 대한 글이 없어요.</p>`}
<button class="row invitation" ${messageAttribute(createEditorMessage(visit, TOPIC.purchasingQuestion))}>
  ${icon('messages-square')}
  <span class="text"><b>살까 말까 고민되나요?</b> <small>구매고민을 올리고 의견을 들어 보세요</small></span>
  ${icon('chevron-right')}
</button>`,
  );
}
