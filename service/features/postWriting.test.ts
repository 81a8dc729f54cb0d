/*
 * Tests writing, editing and deleting posts through the app's own API client against the service
 * that `runService` provides. Each test creates the post it needs and then reads it back through
 * another route, so the tests also cover the lists and the detail page.
 */
import { apiClient } from '@/core/api/http';
import { getRefusal } from '@/core/api/requestFailure';
import { getData } from '@/core/api/requests';
import type { CommunityPost, CommunityPostSummary, GradeReviewPage } from '@/posts/types';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

runService();

/**
 * The fields of `body` come last and replace the defaults, so a test names only what matters to
 * it. A refused request rejects here, before the id is read.
 */
const write = async (body: object) =>
  (await apiClient.post('v7/community/13', { title: '새 글', contents: '본문', ...body })).data.data
    .id_contents as number;
/**
 * Turns a refusal into a plain value, so `Promise.all` can collect several refusals instead of
 * rejecting at the first.
 */
const statusOf = (request: Promise<unknown>) =>
  request.then(
    () => 200,
    (failure) => getRefusal(failure)?.status,
  );
const idsIn = async (path: string) =>
  (await getData<CommunityPostSummary[]>(path)).map(({ id_contents }) => id_contents);

// Tests may sign in as someone else, so each one starts again from the same member.
beforeEach(() => signInAs('hong@example.com'));

// The second search uses the default title from `write`, which is why the new post is found.
test.each([
  [1, 'v7.2/community/home/contents'],
  [1, 'v7.2/community/home/contents/search?search_keyword=새 글'],
  [101, 'v7.2/forums/user-forum/101/contents'],
])('a post on board %i is listed at %s until it is deleted', async (id_forum, list) => {
  const id = await write({ id_forum });
  expect(await idsIn(list)).toContain(id);
  await apiClient.delete(`v7/community/13/${id}`);
  expect(await idsIn(list)).not.toContain(id);
});

test('an edited post keeps its board and its notice mark, which the edit does not contain', async () => {
  signInAs('partner@example.com');
  const id = await write({ id_forum: 2, notice: 'Y' });
  await apiClient.put(`v7/community/13/${id}`, { title: '고친 글', contents: '본문' });
  expect(await getData<CommunityPost>(`v7/community/13/${id}`)).toMatchObject({
    title: '고친 글',
    notice: 'Y',
    forum: { id: 2 },
  });
});

test("changes to another member's post, a notice without permission and a post without a title are refused", async () => {
  const path = `v7/community/13/${await write({})}`;
  // The post above was written by the first member, so from here on it belongs to someone else.
  signInAs('new@example.com');
  const requests = [
    apiClient.put(path, { title: '남의 글' }),
    apiClient.delete(path),
    write({ notice: 'Y' }),
    write({ title: '' }),
  ];
  expect(await Promise.all(requests.map(statusOf))).toEqual([403, 403, 403, 400]);
});

test("a question without a vote is sent as a free post, and listed among its car's questions", async () => {
  const { id_cargrade } = await getData<CommunityPost>('v7/community/26/1004');
  // The post has a price but no vote. It is expected to come back as type 13 and as the first of
  // the car's questions.
  const id = await write({ price: '4천만원', id_cargrades: [id_cargrade] });
  const { review_list } = await getData<{ review_list: GradeReviewPage }>(
    `v7/car/grade/review/${id_cargrade}/buy_consider/list`,
  );
  expect(review_list.infos[0]).toMatchObject({ id_contents: id, type: 13, type_name: '구매고민' });
});

test('an edit in a form without a title keeps the title', async () => {
  const { id_cargrade } = await getData<CommunityPost>('v7/community/26/1004');
  const { data } = await apiClient.post('v7/community/41', { id_cargrade, title: '하루 타 보고' });
  const path = `v7/community/41/${data.data.id_contents}`;
  // This body has no title, so the service must take it from the stored post. A price of digits
  // comes back as a number, while one with Korean units stays text.
  await apiClient.put(path, { id_cargrade, price: '100' });
  expect(await getData<CommunityPost>(path)).toMatchObject({ title: '하루 타 보고', price: 100 });
  await apiClient.put(path, { id_cargrade, price: '3천5백만원' });
  expect(await getData<CommunityPost>(path)).toMatchObject({ price: '3천5백만원' });
});
