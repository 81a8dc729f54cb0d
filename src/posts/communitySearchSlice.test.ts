import { handleCommunityDetailDataSuccessAction } from './communityDetailSlice';
import { newCommunitySlice } from './communitySearchSlice';
import type { CommunityPost, CommunityPostSummary } from './types';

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
