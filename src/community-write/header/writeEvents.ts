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

/** Events have different names in cafes and in the rest of the community. Returns which names to use. */
function getForumKind(forumId?: number) {
  // No events are logged for the partner's board.
  if (forumId === FORUM_ID.PARTNER) return undefined;
  return forumId === FORUM_ID.FORUM_OF_ALL ? 'community' : 'cafe';
}

/** The events when the user leaves the editor: the name in cafes, the name outside of cafes, and a label. */
const LEAVING_EVENTS = {
  back: ['cafe_write_back_click', 'community_write_back_click', '글작성 뒤로가기 클릭'],
  asked: ['view_cafe_write_popup', 'view_community_write_popup', '글작성 뒤로가기 팝업'],
  left: ['cafe_write_popup_confirm_click', 'community_write_popup_confirm_click', '나가기'],
  stayed: ['cafe_write_popup_cancel_click', 'community_write_popup_cancel_click', '계속 작성하기'],
} as const;

export function logLeavingStep(step: keyof typeof LEAVING_EVENTS, forumId?: number): void {
  const [cafeEvent, communityEvent, action] = LEAVING_EVENTS[step];
  const forumKind = getForumKind(forumId);
  if (forumKind) logAction(forumKind === 'cafe' ? cafeEvent : communityEvent, action);
}

/**
 * Returns the fields that describe a car in an event. If there are several cars, `suffix` is the number of the car: the
 * first one has the fields `brand1`, `model1`, `brandId1` and `modelId1`.
 */
const getCarEventData = (car: CarSelection = {}, suffix: number | '' = '') =>
  Object.fromEntries(
    (['brand', 'model', 'brandId', 'modelId'] as const)
      .filter((field) => car[field] !== undefined)
      .map((field) => [field + suffix, car[field]]),
  );

export const getCarTagEventData = (tags: CarTags = {}): Record<string, unknown> =>
  Object.assign({}, ...Object.values(tags).map((tag, index) => getCarEventData(tag, index + 1)));

/** Logs the topic of the post and its cars to Braze. */
function logSubmitTapToBraze(post: PostInProgress, forumId?: number): void {
  const { selectedTopicType: topic, carComparisonData: voteCars, carTagData } = post;
  const logToBraze = (name: string, cars?: object) =>
    sendLogEvent({ braze: name }, { braze: { created: new Date().toISOString(), forumId, ...cars } });

  if (topic === COMMUNITY_TOPIC_TYPE.purchasingQuestion) {
    const bothCars = { ...getCarEventData(voteCars.carOne, 1), ...getCarEventData(voteCars.carTwo, 2) };
    if (hasEntries(voteCars)) logToBraze('community_write_buying_consideration_vs', bothCars);
    if (hasEntries(carTagData))
      logToBraze('community_write_buying_consideration_tag', getCarTagEventData(carTagData));
  } else if (topic === COMMUNITY_TOPIC_TYPE.ownerReview) {
    logToBraze('community_write_owner_review', getCarEventData(post.carData));
  } else {
    logToBraze('community_write');
  }
}

/** Logs a tap on the submit button, even if the post is still incomplete. */
export function logSubmitTap(post: PostInProgress, forumId?: number): void {
  const { selectedTopicType: topic, carComparisonData: voteCars, carTagData, productCategoryData } = post;
  const topicAndCategory = [COMMUNITY_TOPIC_TYPE_NAME[topic], productCategoryData.productName]
    .filter(Boolean)
    .join('-');
  logAction('community_post_complete', `${topicAndCategory} 글`);
  logSubmitTapToBraze(post, forumId);
  if (hasEntries(voteCars)) logAction('community_post_attach', '차량비교 첨부');
  if (hasEntries(carTagData)) logAction('community_post_attach', '차량태그 첨부');
}

/** Logs that a new post is being sent. */
export function logNewPostSent(topic: number, forumId?: number, lastOpenedPostId?: number): void {
  const forumKind = getForumKind(forumId);
  if (!forumKind) return;
  const name = forumKind === 'cafe' ? 'cafe_write_complete_click' : 'community_write_complete_click';
  const data = {
    action: '글 작성완료',
    topic: COMMUNITY_TOPIC_EVENT_NAME[topic],
    // The new post has no ID yet. The event contains the ID of the post that the user has opened last.
    contentId: lastOpenedPostId,
  };
  sendLogEvent(
    { airbridge: name, braze: name },
    { airbridge: data, braze: forumKind === 'cafe' ? { ...data, cafeId: forumId } : data },
  );
}
