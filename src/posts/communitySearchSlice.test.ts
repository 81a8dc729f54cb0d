import { handleCommunityDetailDataSuccessAction } from './communityDetailSlice';
import { newCommunitySlice } from './communitySearchSlice';
import type { CommunityPost, CommunityPostSummary } from './types';

test('search results show the current number of comments of a post that was opened', () => {
  const data = [1, 2].map((id_contents) => ({ id_contents, reply_cnt: 0 }) as CommunityPostSummary);
  const opened = { id_contents: 2, reply_cnt: 3 } as CommunityPost;
  const { searchPostList } = [
    newCommunitySlice.actions.handleSearchPostListSuccessAction({
      data,
      page: { current: 1, total: 1, contents_total: 2 },
    }),
    handleCommunityDetailDataSuccessAction(opened),
  ].reduce(newCommunitySlice.reducer, undefined as never);
  expect(searchPostList).toMatchObject([{ reply_cnt: 0 }, { reply_cnt: 3 }]);
});
