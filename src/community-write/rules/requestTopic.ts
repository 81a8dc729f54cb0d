import type { VsPair } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import type { CommunityWritePayload } from '@/posts/postRequest';
import { getTagTopicName } from '@/posts/postRules';

const { noti, partner, freeTopic, purchasingQuestion } = COMMUNITY_TOPIC_TYPE;

const GENERAL_TOPICS: readonly number[] = [noti, partner, freeTopic, purchasingQuestion];

/**
 * True for notices, posts of the partner's board, free topics and purchasing questions. In the path of a request, these
 * four share two topic numbers: one for posts with a vote between two cars, and one for posts without a vote.
 */
export const isGeneralTopic = (topic: number) => GENERAL_TOPICS.includes(topic);

/** Returns the topic number for the path of the request. */
export function getTopicTypeParameter(topic: number, { carOne, carTwo }: VsPair = {}): number {
  if (!isGeneralTopic(topic)) return topic;
  return carOne && carTwo ? purchasingQuestion : freeTopic;
}

export const getHeaderTopicName = (topic: number, { price }: CommunityWritePayload) =>
  getTagTopicName(topic, price);
