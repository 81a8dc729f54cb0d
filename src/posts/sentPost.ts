import { USER_CONTENTS } from '@/core/api/apiPaths';
import { isStoredAs, ownRecords, readOwnActivity } from '@/core/api/ownRecords';
import { isGone, sendChange, sendOnce, type Memory } from '@/core/api/sending';
import { COMMUNITY_TOPIC_TYPE as TOPIC } from '@/core/config/constants';

import { fetchCommunityDetailData } from './communityDetailApi';
import { FORUM_ID } from './forums';
import type { MixedContentBlock } from './mixedContent';
import { getPostState } from './postFacts';
import { deleteContent, requestWriteSubmit, updateContent } from './postingApi';
import type {
  CommunityWritePayload,
  NewPost,
  NewPostRequest,
  PostAddress,
  PostUpdate,
  SentPost,
} from './postRequest';
import type { CommunityPost } from './types';

export const ownPosts = ownRecords(
  'posts',
  () => readOwnActivity<NewPost>(USER_CONTENTS),
  ({ id_contents }) => id_contents,
);

/** The order of texts, photos and links. */
const outlineOf = (extra = '') =>
  (JSON.parse(extra || '[]') as MixedContentBlock[]).map((block) => {
    if (block.type === 'text') return block.content;
    const [entry] = Object.values(block.payload);
    return entry && ('imageId' in entry ? entry.imageId : 'data' in entry && entry.data?.link);
  });

const reviewsOf = (items: readonly { rating: unknown; review_detail: string }[] = []) =>
  items.flatMap(({ rating, review_detail }) => [rating, review_detail]);

const linksOf = (links: CommunityWritePayload['links'] = []) =>
  links.flatMap(({ title, link }) => (title ? [link] : [])).sort();

type Shown = (post: Partial<CommunityPost>) => unknown;

/** A list without entries isn't sent: then the post has none either. */
const LISTS: [sent: (body: CommunityWritePayload) => unknown, shown: Shown][] = [
  [({ images }) => images, ({ id_images }) => id_images],
  [({ links }) => linksOf(links), ({ links }) => linksOf(links)],
  [(body) => body.id_cargrades, ({ grades }) => grades?.map((grade) => grade.id_cargrade)],
  [(body) => body.id_carmodel_years, ({ models }) => models?.map((model) => model.id_carmodel_year)],
  [({ extra }) => outlineOf(extra), ({ extra }) => outlineOf(extra)],
  [
    (body) => reviewsOf(body.review_items ?? body.pre_drive_review_details),
    (post) => reviewsOf(post.review_item),
  ],
];

/** Posts show the other fields under the name under which they were sent. */
const NAMES: Partial<Record<string, keyof CommunityPost>> = {
  score: 'rating',
  tag: 'topic_tag',
  target1: 'tg1_id_cargrade',
  target2: 'tg2_id_cargrade',
};

/** What the lists compare, and where the post stands. */
const ELSEWHERE = /^(images|links|id_cargrades|id_carmodel_years|extra|.*review.*|id_forum|notice)$/;

/** Whether readers find in the post all that was written, rated and picked for it, and nothing else. */
const holdsPost = (post: Partial<CommunityPost>, body: CommunityWritePayload): boolean =>
  Object.entries(body).every(
    ([name, sent]) =>
      ELSEWHERE.test(name) ||
      sent === undefined ||
      isStoredAs(sent, post[NAMES[name] ?? (name as keyof CommunityPost)]),
  ) && LISTS.every(([sent, shown]) => isStoredAs(sent(body), shown(post)));

/** The server tells these two apart by the budget, the request by the vote. */
const OPEN_TOPICS: readonly number[] = [TOPIC.freeTopic, TOPIC.purchasingQuestion];

const isSameTopic = (...topics: [number, number]) =>
  topics[0] === topics[1] || topics.every((topic) => OPEN_TOPICS.includes(topic));

const looks = ownPosts.lookFor(async (own: NewPost, { type, body }: NewPostRequest) => {
  if (!isSameTopic(own.type, type)) return undefined;
  const post = await fetchCommunityDetailData({ type: own.type, id: own.id_contents });
  const isThere = (post.forum?.id ?? FORUM_ID.FORUM_OF_ALL) === (body.id_forum ?? FORUM_ID.FORUM_OF_ALL);
  return isThere && holdsPost(post, body) ? own : undefined;
});

/** Nothing where it has not arrived, and where nobody can tell. */
export const findSentPost = async ({ body, before }: SentPost) =>
  before === undefined ? undefined : looks.find(body, before);

type PostSending = { thing: string; draft?: Memory<SentPost>; maySendAgain?: boolean };

export const sendPost = (post: NewPostRequest, how: PostSending) =>
  sendOnce({
    ...how,
    body: post,
    request: async (request): Promise<NewPost> => {
      const sent: NewPost | null = await requestWriteSubmit(request);
      if (!sent?.id_contents) throw new Error('The reply names no post.');
      return sent;
    },
    ...looks,
  });

export const changePost = (update: PostUpdate) =>
  sendChange({
    request: () => updateContent(update),
    isDone: async () => holdsPost(await fetchCommunityDetailData(update), update.body),
  });

export const deletePost = (address: PostAddress) =>
  sendChange({
    request: () => deleteContent(address),
    // The record of a deleted post may stay, and say so.
    isDone: () => isGone(fetchCommunityDetailData(address), (post) => getPostState(post) === 'deleted'),
  });
