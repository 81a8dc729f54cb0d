import type { VsPair } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import type { CommunityWritePayload } from '@/posts/postRequest';
import { getTagTopicName } from '@/posts/postRules';

const { noti, partner, freeTopic, purchasingQuestion } = COMMUNITY_TOPIC_TYPE;

const GENERAL_TOPICS: readonly number[] = [noti, partner, freeTopic, purchasingQuestion];

/**
 * True for notices, posts of the partner's board, free topics and purchasing questions. The server doesn't distinguish
 * these four in the path of a request. It only distinguishes posts with a vote between two cars from posts without one.
 */
export const isGeneralTopic = (topic: number) => GENERAL_TOPICS.includes(topic);

/** Returns the topic number for the path of the request. */
export function getTopicTypeParameter(topic: number, { carOne, carTwo }: VsPair = {}): number {
  if (!isGeneralTopic(topic)) return topic;
  return carOne && carTwo ? purchasingQuestion : freeTopic;
}

export const getHeaderTopicName = (topic: number, { price }: CommunityWritePayload) =>
  getTagTopicName(topic, price);
