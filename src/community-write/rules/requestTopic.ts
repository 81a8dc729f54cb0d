import type { VsPair } from '@/cars/types';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import type { CommunityWritePayload } from '@/posts/postRequest';
import { getTagTopicName } from '@/posts/postRules';

const { noti, partner, freeTopic, purchasingQuestion } = COMMUNITY_TOPIC_TYPE;

const GENERAL_TOPICS: readonly number[] = [noti, partner, freeTopic, purchasingQuestion];

/** True for four topics that are the same for the server: see `getTopicTypeParameter`. */
export const isGeneralTopic = (topic: number) => GENERAL_TOPICS.includes(topic);

/** Returns the topic number for the path of the request that publishes a post. */
export function getTopicTypeParameter(topic: number, { carOne, carTwo }: VsPair = {}): number {
  if (!isGeneralTopic(topic)) return topic;
  // The server treats all general topics alike. The number only says if readers can vote for one of two cars.
  const hasVote = carOne && carTwo;
  return hasVote ? purchasingQuestion : freeTopic;
}

export const getHeaderTopicName = (topic: number, { price }: CommunityWritePayload) =>
  getTagTopicName(topic, price);
