/*
 * Runs the whole search screen in a navigation stack against a simulated server, and checks what
 * the user sees, which requests are sent and which events are logged. The keyword itself controls
 * the server: "21" finds 21 posts, and a word that isn't a number makes the request fail. Tests
 * lower `left` to delete posts between two requests. The helpers `open`, `search`, `press` and
 * `pull` act as the user, and `beforeEach` resets the state that the tests share.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { storage } from '@/core/state/storage';
import { answerWithData, createRoute, refuse } from '@service/http';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';

import CommunitySearchScreen from './CommunitySearchScreen';
import { getRecentKeywordsInLocal, updateRecentKeywordsAtLocal } from './recentKeywords';

/** How many posts still exist. A test lowers this number to delete posts. */
let left: number;

/** In these tests the keyword is the number of posts that the server finds. */
const service = runService({
  overrides: ['community/home', 'forums/user-forum/7'].map((path) =>
    createRoute('main', 'GET', `v7.2/${path}/contents/search`, ({ query }) => {
      const [found, current] = [Number(query.get('search_keyword')), Number(query.get('page'))];
      // `Number('고장')` is NaN, which ends here just as 0 does.
      if (!found) return refuse(500, '오류');
      const contents_total = Math.min(found, left);
      const total = Math.ceil(contents_total / 20);
      const title = `${query.get('search_type')} ${current}`;
      // There are 20 posts per page, so 21 posts give 2 pages. Each page has just one post, always
      // with the ID 5, and its title tells the request apart: "contents 2" is page 2 of the search
      // type `contents`. A page after the last one is empty, but still reports the true totals.
      const posts = current > total ? [] : [{ id_contents: 5, type: 13, title, reply_cnt: 12345 }];
      return answerWithData(posts, { page: { current, total, contents_total } });
    }),
  ),
});

const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
/**
 * Turns each logged event into one line: its name, then the values of its Airbridge data, for
 * example "community_srch_click / 키워드 검색 / comm_srch".
 */
const events = () =>
  sendLogEvent.mock.calls.map(([names, options]) =>
    [names.airbridge ?? names.braze, ...Object.values(options?.airbridge ?? {})].join(' / '),
  );

const open = (params: object = { mode: 0 }) => renderStack('CommunitySearch', CommunitySearchScreen, params);
const input = () => screen.getByPlaceholderText(/검색/);
const press = async (name: string | RegExp) => {
  const button = await screen.findByRole('button', { name });
  await actAndSettle(() => fireEvent.press(button));
};

/**
 * The input is looked up again for the second event, after the new text has been rendered, so the
 * submit handler sees the new keyword.
 */
async function search(keyword: string): Promise<void> {
  fireEvent.changeText(input(), keyword);
  await actAndSettle(() => fireEvent(input(), 'submitEditing'));
}

/**
 * The event is fired on a row and travels up to the list that handles it. A negative `y` means
 * that the list was pulled down beyond its top.
 */
async function pull(title: string, y: number): Promise<void> {
  const row = await screen.findByText(title);
  await actAndSettle(() => fireEvent(row, 'scrollEndDrag', { nativeEvent: { contentOffset: { y } } }));
}

beforeEach(async () => {
  left = Infinity;
  await storage.clear();
  service.current.requests.length = 0;
  sendLogEvent.mockClear();
});

test.each([
  [{ mode: 0 }, 'community_srch', 'comm_srch'],
  [{ mode: 1, id_forum: 7 }, 'cafe_detail_srch', 'cafe'],
])(
  'with %j, the search has several pages, starts again for another search type, and opens a post',
  async (params, prefix, place) => {
    await open(params);
    // The empty keyword must leave no trace: it is missing from both the requests and the events
    // below.
    await search('');
    await search('21');
    await screen.findByText('21건');
    screen.getByText('12,345');
    await press('2페이지');
    await screen.findByText('contents 2');
    await search('21');
    await press('제목+내용');
    await press('사용자');
    await press(/user 1/);

    expect(topRoute()).toEqual(['CommunityDetail', { type: 13, contentId: 5, from: 'topic_search' }]);
    // Page 1, page 2, the repeated search and the search by user. The row "user 1" also shows that
    // another search type starts at page 1.
    expect(service.current.requests).toHaveLength(4);
    expect(events()).toEqual([
      'view_community_search',
      ...[
        'click / 키워드 검색',
        'pagination_click / 페이지네이션 2',
        'click / 키워드 검색',
        'filter_click / 제목+내용 버튼',
        'filter_click / 사용자 필터 버튼',
        'rslt_click / 검색 게시글 클릭',
      ].map((event) => `${prefix}_${event} / ${place}`),
    ]);
  },
);

test('the search for cafes has no search type, and opens the page of a cafe', async () => {
  await open({ mode: 2 });
  await search('세차하는');
  await press(/세차하는 사람들/);
  // Hidden elements are included, so the search type can't merely be invisible.
  expect(screen.queryByText('제목+내용', { includeHiddenElements: true })).toBeNull();
  expect(topRoute()).toEqual([
    'Cafe',
    { screen: 'CafeDetail', params: { forumId: 101, from: 'forum_search' } },
  ]);
  expect(events().slice(1)).toEqual([
    'cafe_srch_click / 키워드 검색 / cafe_srch',
    'cafe_srch_detail_click / 카페 상세 클릭 / cafe_srch',
  ]);
});

test('there are no page links if there is only one page', async () => {
  await open();
  await search('20');
  await screen.findByText('contents 1');
  expect(screen.queryByLabelText('1페이지')).toBeNull();
});

// The reported post has the ID 5, which is the post on both pages. After page 1 the count is 21 -
// 1 = 20, and after page 2 it is 19. Returning to page 1 must not subtract the same post again.
test('posts that the user has reported are not shown, and not counted on the pages that were loaded', async () => {
  await storage.setItem('blockedPosts', '[5]');
  await open();
  await search('21');
  await screen.findByText('20건');
  screen.getByText('검색 결과가 없습니다');
  await press('2페이지');
  await screen.findByText('19건');
  await press('1페이지');
  screen.getByText('19건');
});

test('a failed search does not say that nothing was found, and can be repeated with a tap or the same keyword', async () => {
  await open();
  await search('고장');
  await press('다시 시도하기');
  await screen.findByText('검색 결과를 불러오지 못했습니다.');
  expect(screen.queryByText(/0건|없습니다/)).toBeNull();
  await search('고장');
  // The first search, the tap on the retry button, and the same keyword again.
  expect(service.current.requests).toHaveLength(3);
});

test('pulling the list down by more than 170 points reloads the page', async () => {
  await open();
  await search('21');
  await press('2페이지');
  // Only the second pull passes the limit. If -170 reloaded too, page 2 would be requested three
  // times.
  for (const y of [-170, -171]) await pull('contents 2', y);
  await screen.findByText('contents 2');
  expect(service.current.requests.map(({ url }) => url.searchParams.get('page'))).toEqual(['1', '2', '2']);
});

test.each([
  ['chosen', { mode: 0 }, 39, 'contents 2'],
  ['pulled', { mode: 1, id_forum: 7 }, 19, 'contents 1'],
])(
  'if a page no longer exists when it is %s (%j), the last page of the remaining %i posts is shown',
  async (way, params, count, shown) => {
    await open(params);
    await search('41');
    // With 41 posts there are 3 pages. In the first case, 39 posts (2 pages) remain before page 3
    // is chosen. In the second case, page 3 is loaded first, and only the pull finds that 19 posts
    // (1 page) remain.
    if (way === 'chosen') left = count;
    await press('3페이지');
    left = count;
    if (way === 'pulled') await pull('contents 3', -171);
    await screen.findByText(shown);
    screen.getByText(`${count}건`);
  },
);

test('a tap on a recent keyword searches for it and moves it to the top, and the list can be cleared', async () => {
  await storage.setItem('recentKeywords', '["1","2"]');
  await open();
  fireEvent(input(), 'focus');
  await press('2');
  await screen.findByText('2건');
  expect([input().props.value, await getRecentKeywordsInLocal(), screen.queryByText('최근 검색어')]).toEqual([
    '2',
    ['2', '1'],
    null,
  ]);

  fireEvent(input(), 'focus');
  await press('비우기');
  await waitFor(async () => expect(await storage.getItem('recentKeywords')).toBe('[]'));
  // The first event belongs to the opening of the screen. A recent keyword logs its own event and
  // not the one for typed keywords.
  expect(events().slice(1)).toEqual([
    'community_srch_recent_click / 최근 검색어 / comm_srch',
    'community_srch_clear_click / 검색어 비우기 버튼 / comm_srch',
  ]);
});

test('the ten newest keywords are stored, each only once, also if the stored list was damaged', async () => {
  await storage.setItem('recentKeywords', '{no');
  // Each write is awaited, because the next one builds on the stored list. The letters a to k are
  // 11 keywords, so the oldest, "a", is dropped. The second "c" moves to the front and isn't
  // stored twice.
  for (const keyword of 'abcdefghijkc') await updateRecentKeywordsAtLocal(keyword);
  expect(await storage.getItem('recentKeywords')).toBe(JSON.stringify([...'ckjihgfedb']));
});
