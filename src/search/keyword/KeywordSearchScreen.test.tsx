/*
 * Drives the real screen, store and history storage, while `axios.get` is replaced by promises
 * that stay open until a test settles them. This lets a test decide the order of responses, for
 * example a late one after a newer one. Time is faked as well: `type` changes the text and moves
 * the clock past the typing pause, and `answer` settles a request by its index in `requests`. The
 * index counts requests in the order in which they were sent, not the changes of the text.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import axios from 'axios';

import { queryClient } from '@/core/api/query';
import { navigateGoBack } from '@/core/navigation/navigation';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';

import KeywordSearchScreen from './KeywordSearchScreen';
import { readSearchHistory } from './searchHistory';

// The list has one brand, 기아, whose button the test for empty responses presses to check that
// brands replace the suggestions.
jest.mock('@/cars/brands/brandQueries', () => {
  const brands = [{ id_carbrand: 2, brand: '기아' }];
  return { useFetchBrand: () => brands, useBrandQuery: () => ({ isError: false }) };
});

const events = watchEvents();
const from = 'home';
/**
 * The ids are the same for each car, so the cars of a test differ only in `name`. The first word
 * must be a brand, as the expected `headerName` "현대" comes from it.
 */
const carOf = (name: string) => ({
  id_carbrand: 36,
  id_carmodel: 104,
  id_carmodel_year: 507,
  image_url: 'a.png',
  name,
});
const GRANDEUR = carOf('현대 그랜저 24년식');

/** All requests of a test. The test resolves or rejects each of them itself. */
let requests: { text: string; resolve: (reply: unknown) => void; reject: (failure: Error) => void }[];

// Storage and query cache outlive a test, so both are emptied first. The Redux store is not reset:
// its keyword can still be that of an earlier test. `text` is cut from the URL without decoding,
// which is why the first test expects "a%26b%23" for "a&b#".
beforeEach(async () => {
  await storage.clear();
  queryClient.clear();
  jest.useFakeTimers();
  requests = [];
  jest
    .spyOn(axios, 'get')
    .mockImplementation(
      (url) =>
        new Promise((resolve, reject) =>
          requests.push({ text: url.split('keyword?text=')[1]!, resolve, reject }),
        ),
    );
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const open = () => renderStack('KeywordSearch', KeywordSearchScreen, { from });
/**
 * Takes the first match, because the same name can be on screen more than once, as with a car that
 * is in the history twice.
 */
const press = (name: string | RegExp) =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name })[0]!));
/**
 * The async variant also lets promise callbacks run between timers. The request needs this, since
 * it starts in a continuation after the pause.
 */
const wait = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

/** Resolves a request. A query passes its result to the component only in a timer, so this also runs the timers. */
async function answer(index: number, data: unknown): Promise<void> {
  requests[index]!.resolve({ data });
  await wait(0);
}

/**
 * The default pause equals `TYPING_PAUSE`, so the request has been sent when this returns. With
 * 199, the clock stops one millisecond before that.
 */
async function type(text: string, pause = 200): Promise<void> {
  fireEvent.changeText(screen.getByPlaceholderText('찾고있는 모델이 있나요?'), text);
  await wait(pause);
}

// The first text is replaced after 199 ms. Its pause still runs out during the second `type`, but
// its signal is aborted by then, so only the second text is requested.
test('the app sends one request when the user stops typing, with the whole keyword', async () => {
  await open();
  await type('a', 199);
  await type('a&b#');
  expect(requests.map(({ text }) => text)).toEqual(['a%26b%23']);
});

// Request 1 ("그랜") is answered before request 0 ("그"). If the late empty list were used, the car
// would vanish and a `keywordsearch_wrong_input` event would follow. The failed third request
// leaves "그랜" in the store, because only a received result is dispatched.
test('a late response for an old keyword is ignored, and after a failed request the old suggestions stay', async () => {
  await open();
  await type('그');
  await type('그랜');
  await answer(1, [GRANDEUR]);
  await answer(0, []);
  await type('그랜저');
  requests[2]!.reject(new Error('offline'));
  await wait(0);
  expect(screen.getByText(GRANDEUR.name)).toBeTruthy();
  expect(store.getState().keywordSearch.keyword).toBe('그랜');
  expect(events()).toEqual([['view_keyword_search', { from, action: '검색화면' }]]);
});

// The counterpart of the failure above: here the previous result has no cars, so it is dropped
// instead of kept.
test('after a failed request, the app does not show that nothing was found', async () => {
  await open();
  await type('그랜ㅈ');
  await answer(0, []);
  await type('그랜저');
  requests[1]!.reject(new Error('offline'));
  await wait(0);
  expect(screen.queryByText('검색 결과가 없습니다.')).toBeNull();
});

// Two examples: for "압" and "아반떼", dropping the last syllable leaves an empty text, so the first
// letter ㅇ decides, and it matches. For "g80" and "g90", the text without its last character is
// "g9", and "g80" does not start with that.
test.each([
  ['그랜', '그랜저', true],
  ['그랜', '그', true],
  // In Korean, the next key can move the last consonant to a new syllable: "압" becomes "아바".
  ['압', '아반떼', true],
  ['ㄱ', '그랜저', true],
  ['그랜', '소나타', false],
  ['그', '소나타', false],
  ['g80', 'g90', false],
])('the suggestions for "%s" stay while those for "%s" load: %s', async (before, after, stay) => {
  await open();
  await type(before);
  await answer(0, [GRANDEUR]);
  await type(after);
  // The second request has been sent but is never answered, so a car that is still visible can
  // only come from the first result.
  expect(requests).toHaveLength(2);
  expect(screen.queryAllByText(GRANDEUR.name)).toHaveLength(Number(stay));
});

// The empty string becomes null through `data || null`, so all three bodies must end up as an
// empty list, not as a failure.
test.each([[[]], [null], ['']])(
  'after the response %j, the app shows the brands instead of suggestions',
  async (body) => {
    await open();
    await type('없음');
    await answer(0, body);
    expect(screen.getByText('검색 결과가 없습니다.')).toBeTruthy();
    expect(events().at(-1)).toEqual(['keywordsearch_wrong_input', { action: '없음', from }]);
    await press('기아');
    expect(topRoute()).toEqual([
      'BrandPriceMain',
      { idCarBrand: 2, headerName: '기아', isEv: false, from: 'keyword_search' },
    ]);
  },
);

// Unlike the empty string above, this text passes `data || null` unchanged. It must not be taken
// for an empty list.
test('a page in place of the suggestions does not mean that there are none', async () => {
  await open();
  await type('없음');
  await answer(0, '<p>점검 중</p>');
  expect(screen.queryByText('검색 결과가 없습니다.')).toBeNull();
});

test('a selected car opens its brand and becomes the first of ten cars in the history, which can be cleared', async () => {
  // Ten entries, so the history is full. Selecting 그랜저 again puts it in front and pushes out "현대
  // 9", while the older 그랜저 entry stays.
  const older = [GRANDEUR, ...[...'123456789'].map((digit) => carOf(`현대 ${digit}`))];
  await storage.setItem('searchHistoryList', JSON.stringify(older));
  await open();
  await type('그랜');
  await answer(0, [GRANDEUR]);
  await press(GRANDEUR.name);
  expect(topRoute()).toEqual([
    'BrandPriceMain',
    {
      idCarBrand: 36,
      headerName: '현대',
      focusModelId: 104,
      focusModelYearId: 507,
      isEv: false,
      from: 'keyword_search',
    },
  ]);

  await act(async () => navigateGoBack());
  await press('검색어 지우기');
  // An empty text counts as the beginning of "그랜", so the old suggestions stay until the result
  // for the empty keyword arrives after the pause. The store gets '' with that result, and only
  // then is the history visible.
  await waitFor(() => expect(store.getState().keywordSearch.keyword).toBe(''));
  expect(screen.getAllByText(GRANDEUR.name)).toHaveLength(2);
  await press('현대 3');
  // "현대 3" was selected from the history itself, which neither moves the entry nor adds a new one.
  expect(await readSearchHistory()).toEqual([GRANDEUR, ...older.slice(0, 9)]);

  await act(async () => navigateGoBack());
  await press('비우기');
  expect(screen.queryByText('최근 검색 모델')).toBeNull();
  expect(await storage.getItem('searchHistoryList')).toBeNull();
  // The first event, the view of the screen, is skipped. A selection from the history sends one
  // event, whereas a selected suggestion sends two.
  expect(events().slice(1)).toEqual([
    ['keywordsearch_model_click', { action: GRANDEUR.name, from }],
    ['keywordsearch_correct_input', { action: '그랜', from }],
    ['keywordsearch_viewed_model_click', { action: '현대 3', from }],
    ['keywordsearch_click', { action: '최근 검색 비우기', from }],
  ]);
});
