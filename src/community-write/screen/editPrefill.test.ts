import { apiClient } from '@/core/api/http';
import { getData } from '@/core/api/requests';
import type { CommunityPost } from '@/posts/types';
import { rootReducer } from '@/shell/rootReducer';
import { posts } from '@service/data/posts.json';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { getPrefillActions } from './editPrefill';
import { createCommunityWritePayload } from '../rules/payload';
import { toPostInProgress } from '../rules/postInProgress';
import { getTopicTypeParameter } from '../rules/requestTopic';

runService();

const prefill = (post: Partial<CommunityPost>) =>
  toPostInProgress(getPrefillActions(post).reduce(rootReducer, rootReducer(undefined, { type: 'start' })));

async function read(id: number) {
  const post = await getData<CommunityPost>(`v7/community/13/${id}`);
  return { ...post, mixedContent: post.extra ? JSON.parse(post.extra) : undefined };
}

const SAID = [
  'images',
  'links',
  'price',
  'pros',
  'cons',
  'grades',
  'models',
  'id_cargrade',
  'tg1_id_cargrade',
  'tg2_id_cargrade',
  'stuff_name',
  'id_carstuff_category',
  'id_carbrand_show_room',
  'id_carbrand_as_center',
] as const;

const whatItSays = (post: CommunityPost) => ({
  ...Object.fromEntries(SAID.map((field) => [field, post[field]])),
  contents: post.contents?.trim(),
  ratedItems: post.review_item?.slice(1),
  ...(post.review_item ? { overall: post.review_item[0]?.review_detail } : { rating: post.rating }),
});

type Sample = {
  type: number;
  bodyKind?: string;
  blocks: object[];
  restored?: boolean;
  hiddenByReports?: boolean;
  deleted?: boolean;
};
const has = (post: Sample, kind: string) => post.blocks.some((block) => kind in block);

test.each<[string, (post: Sample) => boolean]>([
  ...[11, 41, 26, 27, 28, 29, 32].map((type): [string, (post: Sample) => boolean] => [
    `topic ${type}`,
    (post) => post.type === type,
  ]),
  ['a vote', (post) => 'vote' in post],
  ['tagged models', (post) => 'modelTags' in post],
  ['a mixed body', (post) => post.bodyKind === 'mixed' && has(post, 'link')],
  ['an old body with photos', (post) => post.type === 13 && post.bodyKind === 'plain' && has(post, 'image')],
])('a post with %s has the same content after an edit without changes', async (_, fits) => {
  const sample = (posts as (Sample & { id: number })[]).find(
    (post) => fits(post) && !post.restored && !post.hiddenByReports && !post.deleted,
  )!;
  signInAs('hong@example.com');
  const original = await read(sample.id);
  const post = prefill(original);
  const topic = post.selectedTopicType;
  const path = `v7/community/${getTopicTypeParameter(topic, post.carComparisonData)}`;
  const reply = await apiClient.post(path, createCommunityWritePayload(topic, post));
  expect(whatItSays(await read(reply.data.data.id_contents))).toEqual(whatItSays(original));
});

test('an old post without blocks gets one for its text and one for each link and photo', () => {
  const link = { title: '기사', image: '', link: 'https://news' };
  const post = prefill({
    type: 13,
    contents: '옛 글',
    links: [link],
    images: ['http://a', 'http://b'],
    id_images: [7, 8],
  });
  const body = createCommunityWritePayload(13, post);
  expect(JSON.parse(body.extra!)).toEqual([
    { type: 'text', content: '옛 글' },
    { type: 'link', payload: { 0: { data: link } } },
    { type: 'image', payload: { 0: { imagePath: 'http://a', imageId: 7 } } },
    { type: 'image', payload: { 1: { imagePath: 'http://b', imageId: 8 } } },
  ]);
  expect(body).toMatchObject({ images: [7, 8], links: [link] });
});

test('a budget makes a free post a purchasing question', () => {
  expect(prefill({ type: 13, price: '4천만원' })).toMatchObject({
    selectedTopicType: 12,
    inputData: { budget: '4천만원' },
  });
});

test('unknown blocks are left out, and the others can be edited', () => {
  const text = { type: 'text', content: '본문' };
  const mixedContent = [{ type: 'video' }, text, { type: 'image', payload: {} }, null];
  const post = prefill({ type: 13, mixedContent } as Partial<CommunityPost>);
  expect(post.inputData.mixedContent).toEqual([text]);
});
