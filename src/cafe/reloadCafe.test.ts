/*
 * Checks that a refresh of the open cafe shows the newest posts and ignores outdated answers. The
 * tests dispatch actions to the real store, a local service answers the requests from `posts`, and
 * the assertions read the IDs in the store's list. The store and `posts` are shared and not reset
 * between tests, so each test starts from what the previous one has left.
 */
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { handleCommunityDetailDataSuccessAction } from '@/posts/communityDetailSlice';
import * as communitySearchSaga from '@/posts/communitySearchSaga';
import { handleForumDetailListLoadAction, newCommunitySlice } from '@/posts/communitySearchSlice';
import { postChangeAction } from '@/posts/postChange';
import type { CommunityPost } from '@/posts/types';
import { store } from '@/shell/store';
import { answerWithData, createRoute } from '@service/http';
import { selectPageItems } from '@service/paging';
import { runService } from '@test/service';
import { untilState } from '@test/untilState';

import { handleForumInfoDataSuccessAction } from './forumSlice';
import { refreshCafeIfOutdated, refreshCafeInPlace } from './reloadCafe';

const CAFE = 101;
/**
 * The route reads this variable at each request. A test changes what the server has by assigning
 * or shortening it.
 */
let posts = [1, 2, 3, 4, 5];

runService({
  overrides: [
    createRoute('main', 'GET', `v7.2/forums/user-forum/${CAFE}/contents`, (request) =>
      answerWithData(
        ...selectPageItems(request, posts, 2, (_, id) => ({
          type: 13,
          id_contents: id,
          title: `${id}번째 글`,
        })),
      ),
    ),
  ],
});

const lists = () => store.getState().newCommunity;
const ids = () => lists().forumDetailList.map(({ id_contents }) => id_contents);

async function run(action: Parameters<typeof store.dispatch>[0]): Promise<void> {
  store.dispatch(action);
  await untilState(({ newCommunity }) => !newCommunity.isForumDetailFetching);
}

// `shown` is the list after page 3 has loaded, and `left` is the list after the deletion and a
// refresh.
test.each([
  [true, [1, 2, 3, 4, 5], [1, 2, 3, 4]],
  [false, [5], [3, 4]],
])(
  'endless list %j: when the only post of the last page is deleted, the page disappears',
  async (enabled, shown, left) => {
    posts = [1, 2, 3, 4, 5];
    store.dispatch(handleOrvikVariableSetAction({ community: { infiniteScroll: { enabled } } }));
    store.dispatch(handleForumInfoDataSuccessAction({ id: CAFE }));
    await run(handleForumDetailListLoadAction({ id_forum: CAFE }));
    const turnTo = enabled
      ? newCommunitySlice.actions.handleForumDetailInfiniteListLoadAction
      : handleForumDetailListLoadAction;
    // With two posts per page, the pages are [1, 2], [3, 4] and [5]. The endless list collects all
    // of them, while the other one shows only page 3.
    for (const page of [2, 3]) await run(turnTo({ id_forum: CAFE, page }));
    expect(ids()).toEqual(shown);

    // Four posts fill two pages. The list with page numbers still stands on page 3, which no
    // longer exists, and has to end up with the posts of page 2.
    posts.pop();
    await refreshCafeInPlace(CAFE);
    expect(ids()).toEqual(left);
  },
);

test('a refresh shows new posts, also if the user opens a post meanwhile', async () => {
  posts = [1, 2];
  await run(handleForumDetailListLoadAction({ id_forum: CAFE }));
  posts = [3, 1];
  const refresh = refreshCafeInPlace(CAFE);
  // Opening a post updates its numbers in the list. The refresh must still accept its answer, so
  // it compares the page data and not the list.
  store.dispatch(handleCommunityDetailDataSuccessAction({ id_contents: 1, view_cnt: 7 } as CommunityPost));
  await refresh;
  expect(ids()).toEqual([3, 1]);
});

test.each([true, false])(
  'endless list %j: a post that is deleted during a refresh does not reappear, and the next refresh shows new posts',
  async (enabled) => {
    posts = [1, 2];
    store.dispatch(handleOrvikVariableSetAction({ community: { infiniteScroll: { enabled } } }));
    store.dispatch(handleForumInfoDataSuccessAction({ id: CAFE }));
    await run(handleForumDetailListLoadAction({ id_forum: CAFE }));
    // The spy is shared by both cases. Clearing it makes the count at the end cover only this
    // case.
    const read = jest.spyOn(communitySearchSaga, 'fetchCafePosts').mockClear();
    const refresh = async () => {
      refreshCafeIfOutdated(CAFE);
      // `refreshCafeIfOutdated` returns no promise, so wait for the latest request for posts
      // instead.
      await read.mock.results.at(-1)?.value;
    };

    store.dispatch(postChangeAction({}));
    const refreshDuringDeletion = refresh();
    // This changes the version of the data after the request has started. Its answer may still
    // contain post 2, so it is dropped, and only the deletion in the store counts.
    store.dispatch(postChangeAction({ deletedId: 2 }));
    await refreshDuringDeletion;
    expect(ids()).toEqual([1]);

    posts = [3, 1];
    await refresh();
    expect(ids()).toEqual([3, 1]);
    // Nothing has changed since the second refresh, so the third one sends no request and the
    // count stays at 2.
    await refresh();
    expect(read).toHaveBeenCalledTimes(2);
  },
);

test('of two refreshes the later one counts, whichever answer comes first', async () => {
  const read = jest.spyOn(communitySearchSaga, 'fetchCafePosts');
  for (const id_contents of [1, 2])
    read.mockResolvedValueOnce({ data: [{ type: 13, id_contents }] } as never);
  // Both calls request their posts before either answer arrives: the first gets post 1, the second
  // post 2. This test loads no list itself, but relies on the one that is already in the store.
  await Promise.all([refreshCafeInPlace(CAFE), refreshCafeInPlace(CAFE)]);
  expect(ids()).toEqual([2]);
});
