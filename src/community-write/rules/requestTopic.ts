import type { VsPair } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE, COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import type { CommunityWritePayload } from '@/posts/postingApi';
import { getShownTopic } from '@/posts/postRules';

const { noti, partner, freeTopic, purchasingQuestion } = COMMUNITY_TOPIC_TYPE;

const OPEN_TOPICS: readonly number[] = [noti, partner, freeTopic, purchasingQuestion];

/** The server knows these only as a post with a vote and a post without. Fields of the body tell the rest. */
export const isOpenTopic = (topic: number) => OPEN_TOPICS.includes(topic);

/** The topic in the request's path. */
export function getTopicTypeParameter(topic: number, { carOne, carTwo }: VsPair = {}): number {
  if (!isOpenTopic(topic)) return topic;
  return carOne && carTwo ? purchasingQuestion : freeTopic;
}

export const getTabIdxTopicType = (topic: number, { price }: CommunityWritePayload) =>
  getShownTopic(topic, price);

export const getHeaderTopicName = (topic: number, body: CommunityWritePayload): string | undefined =>
  COMMUNITY_TOPIC_TYPE_NAME[getTabIdxTopicType(topic, body)];
