/*
 * Tests the community through a running service: posts, votes, comments, reports, search, the feed
 * and a cafe's closing date. Most steps go through the app's API client as the member who is
 * signed in at that moment, and the web pages are fetched with plain axios. Some tests also reach
 * into the service's memory, to add posts or to read what no reply shows. New posts are written
 * there directly, so their author can differ from the signed-in member.
 */
import axios from 'axios';

import type { CafeInfo } from '@/cafe/types';
import { apiClient } from '@/core/api/http';
import type { CommentPage, CommunityPost, CommunityPostSummary } from '@/posts/types';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { addPost, findPost } from '../community/posts';
import { communityOf } from '../community/store';
import postData from '../data/posts.json';
import type { ServiceRequest } from '../http';
import { initialMembers } from '../members';

const service = runService();

/**
 * HONG is the default author of new posts. NEWCOMER is the member signed in before each test,
 * found by email so that the id need not be known here.
 */
const [HONG, NEWCOMER] = [
  1,
  initialMembers.find(({ accounts }) => accounts[0]?.email === 'new@example.com')!.id,
];
/**
 * The first sample post that has a vote between two cars.
 */
const VOTE = postData.posts.find(({ vote }) => vote)!.id;

/**
 * Holds nothing but the memory, so it suits just those functions that read no other part of a
 * request. The memory is looked up at each call, not once when the file loads.
 */
const asRequest = () => ({ memory: service.current.memory }) as ServiceRequest;
const get = async <Data>(path: string) => (await apiClient.get<{ data: Data }>(path)).data.data;
const getPost = (id: number) => get<CommunityPost>(`v7/community/13/${id}`);
const act = (id: number, path: string, body?: object) =>
  apiClient.post(`v7/community/13/${id}/${path}`, body);
/**
 * The title is also the text of the post's one block. The result is the new post's id.
 */
const write = (title: string, memberId = HONG, cafeId = 1) =>
  addPost(asRequest(), { type: 13, cafeId, memberId, title, blocks: [{ text: title }] }).id;

/**
 * The web pages have a host of their own, so the address is built in full. With the default empty
 * cookie, no member's token is sent.
 */
async function getPage(path: string, cookie = ''): Promise<string> {
  const url = `http://www.kavrin.localhost:${service.current.port}/${path}`;
  return (await axios.get<string>(url, { headers: { cookie } })).data;
}

// A test that needs another member signs in again, and later requests then count as that member's.
beforeEach(() => signInAs(NEWCOMER));

test('every post of the sample data can be read, and has a topic', async () => {
  for (const { id, title } of postData.posts) {
    expect(await getPost(id)).toMatchObject({
      id_contents: id,
      title,
      tag: { topic: expect.any(String) },
    });
  }
});

test('a repeated like counts once, and a vote for one car removes the vote for the other', async () => {
  const before = await getPost(VOTE);
  // Returns the changes since the start of the test, so the expectations don't depend on the vote
  // counts in the sample data.
  const vote = async (id_cargrade: unknown, is_vote: string) => {
    await act(VOTE, 'vs_vote', { id_cargrade, is_vote });
    const after = await getPost(VOTE);
    return [after.tg1_count! - before.tg1_count!, after.tg2_count! - before.tg2_count!, after.is_vote];
  };
  const { tg1_id_cargrade: first, tg2_id_cargrade: second } = before;
  // Each call builds on the one before, so the order matters. The first vote adds 1 to the first
  // car, and the second moves it to the other car.
  expect(await vote(first, 'Y')).toEqual([1, 0, first]);
  expect(await vote(second, 'Y')).toEqual([0, 1, second]);
  // Taking back a vote for the first car changes nothing here, because the vote is now for the
  // second.
  expect(await vote(first, 'N')).toEqual([0, 1, second]);
  expect(await vote(second, 'N')).toEqual([0, 0, 0]);

  await act(VOTE, 'like', { is_like: 'Y' });
  await act(VOTE, 'like', { is_like: 'Y' });
  expect(await getPost(VOTE)).toMatchObject({ is_like: 'Y', like_cnt: before.like_cnt + 1 });
});

test("a comment notifies the members who have the post's alarm on, and only its author can delete it", async () => {
  const id = write('알림');
  // `splice(0)` empties the service's own list while returning it, so each call gives just the
  // notifications since the previous one.
  const told = () =>
    communityOf(asRequest())
      .commentNotifications.splice(0)
      .map(({ kind, memberId }) => [kind, memberId]);
  const { id_comment_info } = (await act(id, 'comment', { comment: '하나' })).data.data;
  expect(told()).toEqual([['comment', HONG]]);

  // HONG, the post's author, turns the alarm off and then replies to the newcomer's comment. The
  // reply still notifies the newcomer, whose comment was answered.
  signInAs(HONG);
  await act(id, 'push', { push: 'N' });
  await act(id, 'comment', { comment: '둘', id_comment_info });
  expect(told()).toEqual([['recomment', NEWCOMER]]);
  // A function, so that the same request can be sent by two members. It fails for HONG, although
  // the post is his.
  const remove = () => apiClient.delete(`v7/community/13/${id}/comment/${id_comment_info}`);
  await expect(remove()).rejects.toMatchObject({ response: { status: 403 } });

  signInAs(NEWCOMER);
  // With the alarm off, a new comment by the newcomer no longer notifies HONG.
  await act(id, 'comment', { comment: '셋' });
  expect(told()).toEqual([]);
  // Deleting the first comment also takes away the reply to it, so of three comments one is left
  // in both the list and the count.
  await remove();
  expect(
    (await get<CommentPage>(`v7/community/13/${id}/comment`)).infos.map(({ comment }) => comment),
  ).toEqual(['셋']);
  expect((await getPost(id)).reply_cnt).toBe(1);
});

test("a report by the cafe's owner hides a post, a report by another member does not", async () => {
  const id = write('광고', HONG, 101);
  // The newcomer reports first, and the post stays visible. Member 18 then reports it as the
  // cafe's owner.
  await act(id, 'report');
  expect((await getPost(id)).report_delete_yn).toBe('N');
  signInAs(18);
  await act(id, 'report');
  // The hidden post loses its contents but keeps its place in the cafe's list, where a flag marks
  // it.
  expect(await getPost(id)).not.toHaveProperty('contents');
  expect((await get<CommunityPostSummary[]>('v7.2/forums/user-forum/101/contents'))[0]).toMatchObject({
    id_contents: id,
    report_delete_yn: 'Y',
  });
});

test('the search finds a new post, and the front page shows its markup as text, but not to members who block its author', async () => {
  // Member 28 is an author whom HONG blocks, which the last expectation relies on. The search
  // words are in another order and case than in the title, so neither may matter.
  const id = write('<img src=x> 유일한말', 28);
  const found = await get<CommunityPostSummary[]>(
    `v7.2/community/home/contents/search?search_keyword=${encodeURI('유일한말 IMG')}`,
  );
  expect(found.map(({ id_contents }) => id_contents)).toEqual([id]);

  const page = await getPage('new-community/all');
  expect(page).toContain('&#60;img src=x&#62; 유일한말');
  expect(page).not.toContain('<img src=x>');
  expect(await getPage('new-community/all', `token=kavrin-member-${HONG}; os=ios;`)).not.toContain(
    '유일한말',
  );
});

test('the next part of the feed follows the last post, even if posts were added or deleted meanwhile', async () => {
  const idsIn = (page: string) =>
    [...page.matchAll(/class="post" data-post="(\d+)"/g)].map(([, id]) => Number(id));
  const last = idsIn(await getPage('feed/all')).at(-1)!;
  // Fetched before the changes below, as the part to compare with.
  const next = idsIn(await getPage(`feed/all?after=${last}`));
  write('그 사이');
  // The post that marks the position is itself deleted, so the service must still be able to find
  // its place in the order.
  findPost(asRequest(), last)!.deleted = true;
  expect(next).toHaveLength(20);
  expect(idsIn(await getPage(`feed/all?after=${last}`))).toEqual(next);
});

test('the closing date of a cafe is a date in Korea, where a day begins earlier than in UTC', async () => {
  // In Korea, nine hours ahead, this is already 08:30 on 5 March. Six days later is 11 March,
  // whereas counting from the UTC date would give 10 March.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-03-04T23:30:00Z'));
  const closing = communityOf(asRequest()).cafes.find(({ closesInDays }) => closesInDays === 6)!;
  const cafe = await get<CafeInfo>(`v7.1/forums/${closing.id}`);
  // The real clock returns before the expectation, so a failed comparison does not leave the fixed
  // time behind.
  now.mockRestore();
  expect(cafe.deactivate_completed_dt).toBe('2026-03-11');
});
