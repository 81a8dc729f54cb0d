/*
 * Tests how ads are shown and what a tap on them does. The first tests call the helpers for
 * titles, heights and links directly; the later ones render the components with the real store,
 * which `fill` supplies with ads. Navigation, the opening of links and the event log are mocked,
 * so a test reads the effect of a tap from the recorded calls. The store is shared, so each
 * component test fills the placement that it shows.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, Linking } from 'react-native';
import { Provider } from 'react-redux';

import * as eventLog from '@/core/analytics/eventLog';
import { store } from '@/shell/store';

import { AdBannerCarousel } from './AdBannerCarousel';
import { handleAdsDataSuccessAction, successAdsMeasureDataLoadAction } from './adsSlice';
import { EntryAdPopup } from './EntryAdPopup';
import { ListTopAdBanner } from './ListTopAdBanner';
import { navigateToBanner } from './navigateToBanner';
import { slicingAdsHeightSize, slicingAdsTitle } from './slicingAds';
import type { AdItem, PlacementKey } from './types';

/**
 * The name has to begin with "mock": Jest moves `jest.mock` to the top of the file and lets its
 * factory use only outer variables named like this.
 */
const mockNavigate = jest.fn();
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  // The variable is read when a component calls the hook, by which time it has its value.
  useNavigation: () => ({ navigate: mockNavigate }),
}));

let events: jest.SpyInstance;
beforeEach(() => {
  // This mock is created once for the whole file, so its calls have to be cleared before each
  // test.
  mockNavigate.mockClear();
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
  jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['신차구매_home', '신차구매'],
  ['보험 비교', '보험 비교'],
])('the title "%s" is shown as "%s"', (title, shown) => expect(slicingAdsTitle(title)).toBe(shown));

// The height follows the width of the window: 186 / 360 * 720 = 372, and 100 / 360 * 411 is
// rounded to 114. A missing or incomplete size gives the same height as '360*186'.
test.each([
  ['360*186', 360, 186],
  ['360*186', 720, 372],
  ['360*100', 411, 114],
  [undefined, 360, 186],
  ['360', 360, 186],
])('an ad of the size %s in a window with the width %i has the height %i', (size, width, height) => {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 800, scale: 2, fontScale: 1 });
  expect(slicingAdsHeightSize(size)).toBe(height);
});

/**
 * The type and the ID come from the third and fourth part of the link. The name of the type
 * depends on the fifth: 'notice' gives '공지사항', and a link without that part gives '오너리뷰'.
 */
const post = (typeName: string) => [
  'CommunityDetail',
  { type: '11', typeName, contentId: '4521', from: 'home' },
];

test.each([
  ['APP;board;11;4521;notice', post('공지사항')],
  ['APP;board;11;4521', post('오너리뷰')],
  ['https://example.com/a', ['Web', { title: '제목', url: 'https://example.com/a', from: 'home' }]],
])('%s opens a screen', (link, call) => {
  navigateToBanner({ navigate: mockNavigate }, '제목', link, 'home');
  expect(mockNavigate.mock.calls).toEqual([call]);
  expect(Linking.openURL).not.toHaveBeenCalled();
});

// The last two are web addresses too, but they go to the system and not to the app's own 'Web'
// screen as other pages do.
test.each([
  'kavrin://car/123',
  'https://play.google.com/store/apps/details?id=a',
  `http://link.${process.env.EXPO_PUBLIC_SERVICE_DOMAIN}/?link=x`,
])('%s leaves the app', (link) => {
  navigateToBanner({ navigate: mockNavigate }, '제목', link, 'home');
  expect(mockNavigate).not.toHaveBeenCalled();
  expect(Linking.openURL).toHaveBeenCalledWith(link);
});

const ad = (title: string, more?: Partial<AdItem>): AdItem => ({
  title,
  link: 'APP;board;11;4521',
  shape_info: 'https://example.com/a.png',
  inform: '',
  ...more,
});

/**
 * Both actions are needed, because the components draw nothing if either the plan or the ads are
 * missing. `act` lets a component that is already on the screen render again before the test goes
 * on.
 */
function fill(key: PlacementKey, data: AdItem[]): void {
  act(() => {
    store.dispatch(
      successAdsMeasureDataLoadAction({ key, data: [{ code: 'a', size: '360*186', count: 1 }] }),
    );
    store.dispatch(handleAdsDataSuccessAction({ key, data }));
  });
}

const show = (element: React.ReactElement) => render(<Provider store={store}>{element}</Provider>);
const button = (name: string) => screen.getByRole('button', { name });

test('the popup shows the first ad, and its buttons call their handlers', () => {
  const actions = {
    handleClose: jest.fn(),
    handleStopViewPress: jest.fn(),
    handleStopViewTodayPress: jest.fn(),
  };
  show(<EntryAdPopup target="EntryPopup" locationPage="landing" locationTag1="popup" isShow {...actions} />);
  // The placement has no ads yet, so the popup stays away in spite of `isShow`.
  expect(screen.queryByRole('button')).toBeNull();

  fill('EntryPopup', [ad('새 규칙_팝업'), ad('다음_팝업')]);
  expect(screen.queryByRole('button', { name: '다음' })).toBeNull();
  // The handlers are mocks that don't hide the popup, so one test can press all of its buttons in
  // turn.
  fireEvent.press(button('닫기'));
  fireEvent.press(button('그만 보기'));
  expect(actions.handleStopViewPress).toHaveBeenCalledTimes(1);
  expect(actions.handleStopViewTodayPress).toHaveBeenCalledTimes(1);
  expect(actions.handleClose).not.toHaveBeenCalled();

  fireEvent.press(button('새 규칙'));
  // The tap navigates with 'home' as its origin but is logged with 'splash'.
  expect(mockNavigate.mock.calls).toEqual([post('오너리뷰')]);
  expect(actions.handleClose).toHaveBeenCalledTimes(1);
  expect(events.mock.calls).toEqual([
    [{ braze: 'view_ads' }, { braze: { from: 'splash', title: '새 규칙' } }],
  ]);
});

test('an ad without a picture shows nothing', () => {
  // The ad has a title and a link, so the empty picture address alone keeps the carousel from
  // drawing.
  fill('cafeListTop', [ad('카페_1', { shape_info: '' })]);
  show(<ListTopAdBanner target="cafeListTop" bannerFrom="cafe" />);
  expect(screen.queryByRole('button')).toBeNull();
});

test.each([
  ['community', '이벤트_커뮤니티', '이벤트_커뮤니티'],
  ['cafe', '이벤트_카페', '이벤트'],
])('a tap in %s reports the title "%s" as "%s"', (from, title, reported) => {
  // The second title contains '리뷰'. A tap on that ad navigates but is not logged, which makes two
  // navigations and one event.
  fill('communityListTop', [ad(title), ad('오너리뷰 쓰기_1')]);
  show(<AdBannerCarousel target="communityListTop" bannerFrom={from} isNotNeededPatch />);
  fireEvent.press(button('이벤트'));
  fireEvent.press(button('오너리뷰 쓰기'));
  expect(mockNavigate).toHaveBeenCalledTimes(2);
  expect(events.mock.calls).toEqual([[{ braze: 'view_ads' }, { braze: { from, title: reported } }]]);
});
