/*
 * Tests the landing screen around a web page that is replaced by a mock. The mock exposes the
 * props it was given, so a test can read the address and cookie, send messages as the page and
 * report loading steps. The checks cover when the page loads, where messages and buttons lead, and
 * what is shown offline. Session and mock calls are reset before each test.
 */
import { onlineManager } from '@tanstack/react-query';
import { fireEvent, screen } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigate, navigateGoBack, navigationRef } from '@/core/navigation/navigation';
import { handleCleanUpAction, successLoginAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { mockPage } from '@test/mockHostedPage';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { sessionOf } from '@test/signInAs';

import CommunityWebLanding from './CommunityWebLanding';

// The screen and this test share the mock's module, so `mockPage` holds the props that the screen
// has passed.
jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));

const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();

/**
 * With nothing below the landing, going back has no screen to return to and must use its fallback.
 */
const open = (params?: object) => renderStack('Community', CommunityWebLanding, params, { below: [] });
/**
 * Plays a message from the page, which arrives as JSON text.
 */
const say = (message: object) =>
  actAndSettle(() =>
    mockPage.props.onMessage?.({ url: mockPage.props.url, canGoBack: false, text: JSON.stringify(message) }),
  );
const press = (name: string | RegExp) =>
  actAndSettle(() => fireEvent.press(screen.getByRole('button', { name })));
const signIn = (auth: string) =>
  store.dispatch(successLoginAction(sessionOf(1, { accessToken: 'secret', auth })));

beforeEach(() => {
  store.dispatch(handleCleanUpAction());
  jest.clearAllMocks();
});

test('the page loads at the start, for another tab and after a block, but not for any other reason', async () => {
  // Each load mounts the page anew, so the mounts count the loads. The first part of the cookie
  // shows which session the page was loaded with.
  const loads = () => [
    mockPage.onMount.mock.calls.length,
    mockPage.props.url.replace(getHost(), ''),
    mockPage.props.headers?.Cookie?.split(';')[0],
  ];
  await open({ from: 'home' });
  await actAndSettle(() => signIn('normal'));
  await actAndSettle(() => navigate('Web'));
  await actAndSettle(navigateGoBack);
  await actAndSettle(() => navigate('Community', { tabType: 'all', from: 'bottom_tab' }));
  // Signing in, visiting another screen and choosing the same tab have not reloaded the page, so
  // it still has the guest's cookie.
  expect(loads()).toEqual([1, '/new-community/all', 'token=null']);

  await actAndSettle(() => navigate('Community', { tabType: 'hot', from: 'home_hot' }));
  expect(loads()).toEqual([2, '/new-community/hot', 'token=secret']);

  await actAndSettle(() => navigate('Community', { tabType: 'hot', isBlock: true }));
  expect(loads()).toEqual([3, '/new-community/hot', 'token=secret']);
  // The screen has set `isBlock` back to false after the reload.
  expect(topRoute()).toEqual(['Community', { tabType: 'hot', isBlock: false }]);

  // Two events belong to the first visit and two to the change of tab. The reload after a block
  // logs nothing.
  expect(sendLogEvent.mock.calls.map(([{ airbridge }, options]) => [airbridge, options?.airbridge])).toEqual([
    ['view_community_landing', { from: 'home', action: '커뮤니티 진입' }],
    ['view_community_topic', { from: 'home', action: '전체글' }],
    ['view_community_landing', { from: 'home_hot', action: '커뮤니티 진입' }],
    ['view_community_topic', { from: 'home_hot', action: 'HOT글' }],
  ]);
});

test('a landing that was opened below another screen loads only when the user comes to it', async () => {
  await open();
  sendLogEvent.mockClear();
  const routes = [{ name: 'Community' }, { name: 'Web' }];
  // Puts the landing below a screen that the user sees first, so it must not count as visited yet.
  await actAndSettle(() => navigationRef.reset({ index: 1, routes }));
  expect(sendLogEvent).not.toHaveBeenCalled();
  await actAndSettle(navigateGoBack);
  expect(sendLogEvent.mock.calls.map(([names]) => names.airbridge)).toEqual([
    'view_community_landing',
    'view_community_topic',
  ]);
});

// An expert writes in forum 2, the other members here in forum 1. Without a topic from the page,
// no `type` is passed on.
test.each([
  ['normal', '오너리뷰', { forumId: 1, type: 11 }],
  ['expert', '오너리뷰', { forumId: 2, type: 11 }],
  ['expert', 'zerur', { forumId: 2 }],
  ['admin', '카브팁', { forumId: 1, refreshPage: 'kavtip' }],
  ['normal', undefined, { forumId: 1 }],
])(
  'for a member with the authority %s, the write button in the tab %s opens the editor with %j',
  async (auth, topic, params) => {
    signIn(auth);
    await open();
    await say({ target: 'loading', topic });
    await press('글쓰기');
    expect(topRoute()).toEqual(['CommunityWrite', params]);
  },
);

test.each(['zerur', '카브팁'])(
  'members who cannot write in the tab %s only get the button that scrolls to the top',
  async (topic) => {
    signIn('normal');
    await open();
    await say({ target: 'loading', topic });
    await press('맨 위로');
    expect(mockPage.handle.scrollToTop).toHaveBeenCalled();
    // While the page is dimmed, the floating button must disappear as well.
    await say({ target: 'freeze', dim: true });
    expect(screen.queryByRole('button')).toBeNull();
  },
);

test('in the tab with all posts, a member has to choose the topic, and a guest has to sign in', async () => {
  await open();
  await press('글쓰기');
  expect(topRoute()).toEqual(['Auth', expect.objectContaining({ params: { from: 'comm' } })]);
  expect(sendLogEvent).toHaveBeenLastCalledWith(
    { airbridge: 'community_write_click' },
    { airbridge: { action: '글작성 버튼', screen: 'comm' } },
  );

  // Signs in first and then closes the login, as a real login would.
  await actAndSettle(() => [signIn('normal'), navigateGoBack()]);
  await press('글쓰기');
  await press('시승 후기 작성');
  expect(topRoute()).toEqual(['CommunityWrite', { forumId: 1, type: 41, from: 'community' }]);
  expect(sendLogEvent).toHaveBeenLastCalledWith(
    { airbridge: 'comunity_floating_topic_select_click' },
    { airbridge: { action: '시승후기 작성', screen: 'comm' } },
  );
});

// The last case has no screen below the landing, so `back` leads to the recommendation tab.
test.each([
  [
    { target: 'navigate', navTo: 'CommunityDetail', navParams: { contentId: 3 } },
    ['CommunityDetail', { contentId: 3 }],
  ],
  [{ target: 'webview', webviewParams: { url: 'a', title: 'b' } }, ['Web', { url: 'a', title: 'b' }]],
  [
    { target: 'back' },
    ['Main', { screen: 'TabRecommend', params: { screen: 'Recommend', params: { from: 'community' } } }],
  ],
])('the message %j opens the screen %j', async (message, route) => {
  await open();
  await say(message);
  expect(topRoute()).toEqual(route);
});

test('after a login from the popup for guests, the user is back on this screen', async () => {
  await open();
  await say({ target: 'login', eventTitle: 'quiz' });
  await press('로그인');
  expect(topRoute()).toEqual([
    'Auth',
    expect.objectContaining({ params: { from: 'quiz', routeName: 'Community' } }),
  ]);
});

test('if the page asks a signed-in member to sign in, it reloads with the token instead', async () => {
  await open();
  await actAndSettle(() => signIn('normal'));
  // The page was loaded for a guest, and signing in alone does not reload it. Its request for a
  // login is therefore out of date, and a popup would be wrong.
  await say({ target: 'login', eventTitle: 'quiz' });
  expect(mockPage.props.headers?.Cookie).toContain('token=secret;');
  expect(screen.queryByRole('button', { name: '로그인' })).toBeNull();
});

/**
 * The steps of loading as the page reports them, and the press on the retry button.
 */
const [start, end, fail, retry] = [
  () => mockPage.props.onLoadStart?.(''),
  () => mockPage.props.onLoadEnd?.(''),
  () => mockPage.props.onError?.(),
  () => fireEvent.press(screen.getByRole('button', { name: '다시 시도하기' })),
];
// On a phone the error comes before the end of loading, in a browser after it. The end alone
// therefore does not prove success, and a retry has to forget the earlier error.
test.each([
  ['has loaded', [start, end], true],
  ['has loaded at the second attempt', [start, fail, end, retry, start, end], true],
  ['is still loading', [start], false],
  ['has failed on a phone', [start, fail, end], false],
  ['has failed in a browser', [start, end, fail], false],
])(
  'offline, after a visit to another screen, only a loaded page is still shown: this page %s',
  async (_, events, stays) => {
    await open();
    for (const event of events) await actAndSettle(event);
    await actAndSettle(() => navigate('Web'));
    onlineManager.setOnline(false);
    await actAndSettle(navigateGoBack);
    // `stays` is true if the page is still shown, which means that the offline message is absent.
    expect(screen.queryByText('현재 접속이 원활하지 않아요..') === null).toBe(stays);
    // The online state is shared by the whole test file, so later tests would start offline
    // without this.
    onlineManager.setOnline(true);
  },
);

test('offline, an error is shown, and the page loads on the next visit if the device is online again', async () => {
  onlineManager.setOnline(false);
  await open();
  expect(screen.getByText('현재 접속이 원활하지 않아요..')).toBeTruthy();
  await actAndSettle(() => navigate('Web'));
  // The connection returns while another screen covers the landing, so it has to check again when
  // the user comes back.
  onlineManager.setOnline(true);
  await actAndSettle(navigateGoBack);
  expect(screen.getByRole('button', { name: '글쓰기' })).toBeTruthy();
});
