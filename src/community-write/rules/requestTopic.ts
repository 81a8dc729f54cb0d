import type { VsPair } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import type { CommunityWritePayload } from '@/posts/postRequest';
import { getTagTopicName } from '@/posts/postRules';

const { noti, partner, freeTopic, purchasingQuestion } = COMMUNITY_TOPIC_TYPE;

const OPEN_TOPICS: readonly number[] = [noti, partner, freeTopic, purchasingQuestion];

/** The server knows these only as a post with a vote and a post without. Fields of the body tell the rest. */
export const isGeneralTopic = (topic: number) => OPEN_TOPICS.includes(topic);

/** The topic in the request's path. */
export function getTopicTypeParameter(topic: number, { carOne, carTwo }: VsPair = {}): number {
  if (!isGeneralTopic(topic)) return topic;
  return carOne && carTwo ? purchasingQuestion : freeTopic;
}

export const getHeaderTopicName = (topic: number, { price }: CommunityWritePayload) =>
  getTagTopicName(topic, price);
