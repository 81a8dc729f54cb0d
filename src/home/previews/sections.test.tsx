/*
 * Renders the home screen sections against a test service and checks their texts, the screens that
 * taps open and the events that they send. `show` stores the list that the service will return and
 * then renders a section with the providers it needs. Navigation and event sending are replaced by
 * spies, so a tap is checked by its calls. The store, the query client and the answer are shared
 * by all tests, so the cache is emptied after each one.
 */
import { NavigationContainer } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';

import * as eventLog from '@/core/analytics/eventLog';
import { queryClient } from '@/core/api/query';
import * as navigation from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { answerWithData, createRoute } from '@service/http';
import { runService } from '@test/service';

import { HomeHotPostSection } from './HomeHotPostSection';
import { HomeOwnerReviewSection } from './HomeOwnerReviewSection';
import { HomeRecentlyReleasedSection } from './HomeRecentlyReleasedSection';
import { HomeSimilarCarList } from './HomeSimilarCarList';

/**
 * The route handlers read this variable when a request arrives, not when they are created. So one
 * set of routes can serve a different list in each test.
 */
let answer: object[] = [];
runService({
  overrides: ['car/new-release', 'community/home/review', 'community/home/hot'].map((path) =>
    createRoute('main', 'GET', `v7.1/${path}`, () => answerWithData(answer)),
  ),
});

/**
 * The answer must be set before `render`, because the section requests its list as soon as it is
 * mounted.
 */
function show(section: ReactElement, list: object[] = []) {
  answer = list;
  render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationContainer>{section}</NavigationContainer>
      </QueryClientProvider>
    </Provider>,
  );
}

/**
 * The spies are created anew before each test, so the recorded calls belong to one test only.
 */
let navigate: jest.SpyInstance;
let events: jest.SpyInstance;
beforeEach(() => {
  navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
});
afterEach(() => {
  // Without this, a section could show the list that an earlier test left in the cache, because
  // the query stays the same.
  queryClient.clear();
  jest.restoreAllMocks();
});

/**
 * Each of these objects is a complete valid item. The tests override single fields, so a case
 * shows just what matters for it.
 */
const RELEASE = {
  id_carbrand: 7,
  id_carmodel_year: 70,
  brand: '기아',
  model: '타스만',
  year: 2024,
  image_url: 'https://example.com/a.jpg',
  min_price: 31_000_000,
  max_price: 45_000_000,
  created: '2024-03-10 09:00:00',
};
const REVIEW = {
  id_review: 5,
  type: 11,
  title: '1년 후기',
  image_url: 'https://example.com/a.jpg',
  reply_cnt: 3,
};
const HOT = {
  type: 13,
  type_name: '자유주제',
  id_contents: 9,
  title: '세차 끝',
  image: [],
  reply_cnt: 0,
  created: '2020-01-02 09:00:00',
};

// The 10th of a month that starts on a Friday falls in week 3 if weeks start on Sunday, and the
// 31st falls in week 6. The year 2005 is shown as 5, without a leading zero. Prices may also
// arrive as text and must look the same.
test.each([
  [{}, '3월 3주차기아 타스만 24년식3,100~4,500 만원'],
  [{ created: '2024-03-31 09:00:00', year: '2005' }, '3월 6주차기아 타스만 5년식3,100~4,500 만원'],
  [{ min_price: '31000000', max_price: '45000000' }, '3월 3주차기아 타스만 24년식3,100~4,500 만원'],
  [{ min_price: 0 }, '3월 3주차기아 타스만 24년식미정'],
  [{ max_price: null }, '3월 3주차기아 타스만 24년식미정'],
])('a released car with %j has the text %s', async (change, text) => {
  show(<HomeRecentlyReleasedSection />, [{ ...RELEASE, ...change }]);
  expect(await screen.findByRole('button')).toHaveTextContent(text);
});

test('a hot post has a picture icon and a number of comments only if it has pictures and comments', async () => {
  // The second post needs its own `id_contents`, because the row key is built from it. In its
  // expected text, `1220.01.02` is the comment count 12 followed directly by the date 20.01.02.
  show(<HomeHotPostSection />, [HOT, { ...HOT, id_contents: 10, image: ['a'], reply_cnt: 12 }]);
  const [plain, rich] = await screen.findAllByRole('button', { name: /세차 끝/ });
  expect(plain).toHaveTextContent('자유주제세차 끝20.01.02');
  expect(rich).toHaveTextContent('자유주제세차 끝1220.01.02');
  expect(screen.getAllByLabelText('사진')).toHaveLength(1);
});

/**
 * Builds the arguments of the `navigate` call that a section title leads to, with the tab nested
 * in `Main` and the community screen nested in the tab.
 */
const toCommunity = (tabType: string, from: string) => [
  'Main',
  { screen: 'CommunityRefine', params: { screen: 'Community', params: { tabType, from } } },
];

// The cases with an empty list press the section title, which must work without any items. In the
// first case another car comes before the tapped one, so the position in the event has to be 2
// rather than a constant.
test.each([
  {
    Section: HomeRecentlyReleasedSection,
    list: [{ ...RELEASE, id_carmodel_year: 69, model: 'K8' }, RELEASE],
    name: /타스만/,
    route: [
      'BrandPriceMain',
      { idCarBrand: 7, headerName: '기아', focusModelYearId: 70, isEv: false, from: 'home' },
    ],
    event: ['home_release_car_click', '2번 차량'],
  },
  {
    Section: HomeOwnerReviewSection,
    list: [],
    name: /오너들의 리뷰!/,
    route: toCommunity('ownerReview', 'home_owner_review'),
    event: ['home_owner_review_click', '리뷰 게시글'],
  },
  {
    Section: HomeOwnerReviewSection,
    list: [REVIEW],
    name: /1년 후기 3/,
    route: ['CommunityDetail', { type: 11, typeName: '오너의 리뷰', contentId: 5, from: 'home' }],
    event: ['home_owner_review_click', '오너들의 리뷰'],
  },
  {
    Section: HomeHotPostSection,
    list: [],
    name: /HOT글/,
    route: toCommunity('hot', 'home_hot'),
    event: ['home_community_hot_click', 'HOT글 리스트'],
  },
  {
    Section: HomeHotPostSection,
    list: [HOT],
    name: /세차 끝/,
    route: ['CommunityDetail', { type: 13, typeName: '자유주제', contentId: 9, from: 'home' }],
    event: ['home_community_hot_click', 'HOT글'],
  },
])(
  'a tap on $name opens a screen and sends an event',
  async ({ Section, list, name, route, event: [airbridge, action] }) => {
    show(<Section />, list);
    // The titles of the placeholders can't be pressed, so waiting for a button also waits for the
    // loaded section.
    fireEvent.press(await screen.findByRole('button', { name }));
    // Comparing the whole list of calls also proves that one tap navigates only once. One logged
    // action reaches the event sender as two calls: the event name alone, then the action.
    expect(navigate.mock.calls).toEqual([route]);
    expect(events.mock.calls).toEqual([[{ airbridge }, { airbridge: { action } }]]);
  },
);

// The names have 10 and 12 characters, so they lie on both sides of the limit for shortening.
test.each([
  ['레인지로버 이보크S', '방금 본 레인지로버 이보크S과 비슷한'],
  ['레인지로버 스포츠 SV', '방금 본 레인지로버 스포츠 ...과 비슷한'],
])('the title above the cars similar to %s is %s', async (modelName, title) => {
  show(<HomeSimilarCarList modelName={modelName} carGradeId={1029} />);
  // The header doesn't exist until the similar cars have arrived, so the check is repeated until
  // it passes.
  await waitFor(() => expect(screen.getByRole('header')).toHaveTextContent(title));
});
