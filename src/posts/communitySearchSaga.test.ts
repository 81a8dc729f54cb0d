import { apiClient } from '@/core/api/http';
import { store } from '@/shell/store';
import { answerWithData, createRoute, refuse } from '@service/http';
import { runService } from '@test/service';
import { untilState } from '@test/untilState';

import { newCommunitySlice } from './communitySearchSlice';

const { actions } = newCommunitySlice;

const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7.2/forums/user-forum/search', ({ query }) =>
      query.has('search_keyword')
        ? answerWithData([{ id: 1 }], { page: { current: 1, total: 1, contents_total: 1 } })
        : refuse(500, '오류'),
    ),
  ],
});

const lists = () => store.getState().newCommunity;
const lastQuery = () => service.current.requests.at(-1)!.url.search;

async function run(action: Parameters<typeof store.dispatch>[0]): Promise<void> {
  store.dispatch(action);
  await untilState(
    () => !Object.entries(lists()).some(([name, value]) => name.endsWith('Fetching') && value),
  );
}

test.each([
  [{}, '?page=0&search_keyword=&search_type=contents'],
  [
    { search_keyword: 'a&b #c', page: 2, search_type: 'user', types: '13' },
    '?page=2&search_keyword=a%26b%20%23c&search_type=user&types=13',
  ],
] as const)('the post search %j sends the query %s', async (search, query) => {
  await run(actions.handleSearchPostListLoadAction(search));
  expect(lastQuery()).toBe(query);
});

test('a failed cafe search empties the list and keeps the page numbers', async () => {
  await run(actions.handleSearchForumListLoadAction({ search_keyword: '차', page: 1 }));
  await run(actions.handleSearchForumListLoadAction({ search_keyword: '', page: 1 }));
  expect(lastQuery()).toBe('?page=1');
  expect(lists()).toMatchObject({ searchForumList: [], searchForumPageData: { total: 1 } });
});

test("the list of a cafe's posts grows page by page, but not beyond the last page", async () => {
  await run(actions.handleForumDetailListLoadAction({ id_forum: 1 }));
  await run(actions.handleForumDetailInfiniteListLoadAction({ id_forum: 1, page: 2 }));
  expect(new Set(lists().forumDetailList.map(({ id_contents }) => id_contents)).size).toBe(60);
  await run(actions.handleForumDetailInfiniteListLoadAction({ id_forum: 1, page: 99 }));
  expect(lists().forumDetailList).toHaveLength(60);
  expect(lists()).toMatchObject({
    forumDetailErrorData: 'Exceeded Requests',
    forumDetailPageData: { current: 2 },
  });
});

test('a pending page is not appended after the list was reloaded', async () => {
  let answer: (reply: unknown) => void;
  const late = new Promise((resolve) => (answer = resolve));
  jest.spyOn(apiClient, 'get').mockReturnValueOnce(late);
  store.dispatch(actions.handleForumDetailInfiniteListLoadAction({ id_forum: 1, page: 3 }));
  await run(actions.handleForumDetailListLoadAction({ id_forum: 1 }));
  answer!({ data: { data: [{ id_contents: 1 }], page: { current: 3, total: 5 } } });
  await new Promise((resolve) => setImmediate(resolve));
  expect(lists().forumDetailList).toHaveLength(30);
  expect(lists().forumDetailPageData.current).toBe(1);
});
