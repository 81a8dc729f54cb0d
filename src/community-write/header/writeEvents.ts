import type { CarSelection, CarTags } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import {
  COMMUNITY_TOPIC_EVENT_NAME,
  COMMUNITY_TOPIC_TYPE,
  COMMUNITY_TOPIC_TYPE_NAME,
} from '@/core/config/constants';
import { FORUM_ID } from '@/posts/forums';

import { hasEntries, type PostInProgress } from '../rules/postInProgress';

/** How the names of events call the forum. The partner's board has no such events. */
function getForumWord(forumId?: number) {
  if (forumId === FORUM_ID.PARTNER) return undefined;
  return forumId === FORUM_ID.FORUM_OF_ALL ? 'community' : 'cafe';
}

const LEAVING_EVENTS = {
  back: ['cafe_write_back_click', 'community_write_back_click', '글작성 뒤로가기 클릭'],
  asked: ['view_cafe_write_popup', 'view_community_write_popup', '글작성 뒤로가기 팝업'],
  left: ['cafe_write_popup_confirm_click', 'community_write_popup_confirm_click', '나가기'],
  stayed: ['cafe_write_popup_cancel_click', 'community_write_popup_cancel_click', '계속 작성하기'],
} as const;

export function logLeavingStep(step: keyof typeof LEAVING_EVENTS, forumId?: number): void {
  const [cafe, community, action] = LEAVING_EVENTS[step];
  const forum = getForumWord(forumId);
  if (forum) logAction({ cafe, community }[forum], action);
}

/** "brand1", "model1", "brandId1" and "modelId1" for the suffix 1. Nothing for a car that is not chosen. */
const describeCar = (car: CarSelection = {}, suffix: number | '' = '') =>
  Object.fromEntries(
    (['brand', 'model', 'brandId', 'modelId'] as const)
      .filter((field) => car[field] !== undefined)
      .map((field) => [field + suffix, car[field]]),
  );

export const getCarTagEventData = (tags: CarTags = {}): Record<string, unknown> =>
  Object.assign({}, ...Object.values(tags).map((tag, position) => describeCar(tag, position + 1)));

/** For every tap on the submit button, whether or not a post follows. */
export function logSubmitTap(post: PostInProgress, forumId?: number): void {
  const { selectedTopicType: topic, carComparisonData: pair, carTagData, productCategoryData } = post;
  const subject = [COMMUNITY_TOPIC_TYPE_NAME[topic], productCategoryData.productName]
    .filter(Boolean)
    .join('-');
  logAction('community_post_complete', `${subject} 글`);

  const toBraze = (braze: string, cars?: object) =>
    sendLogEvent({ braze }, { braze: { created: new Date().toISOString(), forumId, ...cars } });
  if (topic === COMMUNITY_TOPIC_TYPE.purchasingQuestion) {
    const vote = { ...describeCar(pair.carOne, 1), ...describeCar(pair.carTwo, 2) };
    if (hasEntries(pair)) toBraze('community_write_buying_consideration_vs', vote);
    if (hasEntries(carTagData))
      toBraze('community_write_buying_consideration_tag', getCarTagEventData(carTagData));
  } else if (topic === COMMUNITY_TOPIC_TYPE.ownerReview) {
    toBraze('community_write_owner_review', describeCar(post.carData));
  } else toBraze('community_write');

  if (hasEntries(pair)) logAction('community_post_attach', '차량비교 첨부');
  if (hasEntries(carTagData)) logAction('community_post_attach', '차량태그 첨부');
}

/** `contentId` is that of the post that was opened last: the new one has none yet. */
export function logPostSubmitted(topic: number, forumId?: number, contentId?: number): void {
  const forum = getForumWord(forumId);
  if (!forum) return;
  const name = forum === 'cafe' ? 'cafe_write_complete_click' : 'community_write_complete_click';
  const data = { action: '글 작성완료', topic: COMMUNITY_TOPIC_EVENT_NAME[topic], contentId };
  sendLogEvent(
    { airbridge: name, braze: name },
    { airbridge: data, braze: forum === 'cafe' ? { ...data, cafeId: forumId } : data },
  );
}
