import { handleCommunityDetailDataSuccessAction } from './communityDetailSlice';
import { newCommunitySlice } from './communitySearchSlice';
import type { CommunityPost, CommunityPostSummary } from './types';

const listCafePosts = (view_cnt?: number) =>
  newCommunitySlice.actions.handleForumDetailListSuccessAction({
    data: [{ id_contents: 2, view_cnt } as CommunityPostSummary],
  });
const openPost = (view_cnt?: number) =>
  handleCommunityDetailDataSuccessAction({ id_contents: 2, view_cnt } as CommunityPost);

test('search results and the posts of a cafe show the current numbers of a post that was opened', () => {
  const data = [1, 2].map(
    (id_contents) => ({ id_contents, reply_cnt: 0, view_cnt: 0 }) as CommunityPostSummary,
  );
  const answer = { data, page: { current: 1, total: 1, contents_total: 2 } };
  const opened = { id_contents: 2, reply_cnt: 3, view_cnt: 1 } as CommunityPost;
  const { searchPostList, forumDetailList } = [
    newCommunitySlice.actions.handleSearchPostListSuccessAction(answer),
    newCommunitySlice.actions.handleForumDetailListSuccessAction(answer),
    handleCommunityDetailDataSuccessAction(opened),
  ].reduce(newCommunitySlice.reducer, undefined as never);
  expect(searchPostList).toMatchObject([data[0], opened]);
  expect(forumDetailList).toMatchObject([data[0], opened]);
});

test.each([
  ['an older list after an opened post', [listCafePosts(0), openPost(1), listCafePosts(0)], 1],
  ['an older list after an opened post that was in no list before', [openPost(1), listCafePosts(0)], 1],
  ['a list without the number', [listCafePosts(0), listCafePosts()], 0],
  ['a newer list', [openPost(1), listCafePosts(4)], 4],
  ['no answer with the number', [openPost(), listCafePosts()], undefined],
])('the number of views in a cafe never decreases: %s', (_, answers, views) => {
  const { forumDetailList } = answers.reduce(newCommunitySlice.reducer, undefined as never);
  expect(forumDetailList.map(({ view_cnt }) => view_cnt)).toEqual([views]);
});
