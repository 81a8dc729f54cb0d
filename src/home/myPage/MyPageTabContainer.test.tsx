import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { Linking, RefreshControl, ScrollView } from 'react-native';

import { apiClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';
import { navigateGoBack } from '@/core/navigation/navigation';
import { followStoredSessionAction, successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { addComment, removeComment } from '@service/community/comments';
import { addPost } from '@service/community/posts';
import { activity } from '@service/features/activity';
import { news } from '@service/features/news';
import { notifications } from '@service/features/notifications';
import { answerWithData, type ServiceReply, type ServiceRequest } from '@service/http';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import MyPageTabContainer from './MyPageTabContainer';

let brokenReply: ServiceReply | undefined;
let markHeldBack: Promise<void> | undefined;
let replyHeldBack: Promise<void> | undefined;
const service = runService({
  overrides: [...activity, ...news, ...notifications].map((route) => ({
    ...route,
    handle: async (request) => {
      if (route.method === 'POST') await markHeldBack;
      const reply = brokenReply ?? (await route.handle(request));
      if (route.method === 'GET') await replyHeldBack;
      return reply;
    },
  })),
});
const events = watchEvents();
const scrollTo = jest.mocked(ScrollView.prototype.scrollTo);

beforeEach(() => {
  brokenReply = markHeldBack = replyHeldBack = undefined;
  store.dispatch(successLogoutAction());
  queryClient.clear();
  scrollTo.mockClear();
  service.current.memory.clear();
  service.current.requests.length = 0;
});

const open = (params?: object) => renderStack('MyPage', MyPageTabContainer, params);
const press = async (text: string | RegExp) => {
  const [first] = await screen.findAllByText(text);
  await act(async () => fireEvent.press(first!));
};
const asked = (method = 'GET') =>
  service.current.requests
    .filter((request) => request.method === method && request.url.pathname.startsWith('/v7/'))
    .map(({ url }) => url.pathname + url.search);
const pull = () => act(async () => screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
/** Reports the height of everything above the tab bar, as a phone does after its layout. */
const reportHeightAboveTabs = (height: number) =>
  fireEvent(screen.getByRole('button', { name: 'MY 활동' }), 'layout', {
    nativeEvent: { layout: { height } },
  });
const from = { from: 'mypage' };

test.each([
  ['로그인', ['mypage_logout_click', { action: '로그인' }], ['Auth', { screen: 'EmailLogin', params: from }]],
  [
    '회원가입',
    ['mypage_logout_click', { action: '회원가입' }],
    ['Auth', { screen: 'SignUpFirst', params: from }],
  ],
  [
    '비회원 견적함',
    ['mypage_click', { action: '비회원 견적함', status: '비로그인' }],
    ['Guest', { screen: 'GuestLogin', params: from }],
  ],
])('a guest presses %s', async (title, event, route) => {
  await open();
  await press(title);
  expect([events(), topRoute()]).toEqual([[event], route]);
});

test.each([
  ['MY 활동', ['MyActivity', { index: 0, ...from }]],
  ['나의 포인트', ['MyPoint', from]],
  ['견적함', ['User', { screen: 'EstimateList', params: { isGuest: false, ...from } }]],
  ['내차시세', ['CarPlateForm', undefined]],
  [
    '고객센터',
    ['Web', { title: '고객센터', url: expect.stringMatching(/www\..*\/customer-service$/), ...from }],
  ],
  ['설정', ['Setting', from]],
])('a member presses %s', async (action, route) => {
  signInAs('new@example.com');
  await open();
  await screen.findByText('커뮤니티 활동이 없습니다.');
  await press(action);
  await waitFor(() => expect(topRoute()).toEqual(route));
  expect(events()).toContainEqual(['mypage_click', { action, status: '로그인' }]);
});

test('a link that opens the second tab does not scroll past the profile, but selecting a tab scrolls to the tab bar', async () => {
  signInAs('hong@example.com');
  await open({ tabIndex: '1' });
  await screen.findAllByText('커뮤니티 이용 규칙을 새로 정리했습니다');
  reportHeightAboveTabs(365);
  // Another section appears above the tab bar.
  reportHeightAboveTabs(480);
  // Another screen covers this one for a while.
  reportHeightAboveTabs(0);
  expect(scrollTo).not.toHaveBeenCalled();
  await press('커뮤니티 알림');
  expect(scrollTo.mock.calls).toEqual([[{ y: 480, animated: true }]]);
});

test('the page loads data from four addresses, and pulling it down refetches them', async () => {
  signInAs('hong@example.com');
  await open();
  await screen.findByText('Lv.8( 3,572 / 3,600점 )');
  await screen.findByRole('button', { name: '견적함, 새 소식 2' });
  await settled();
  service.current.requests.length = 0;
  await pull();
  await settled();
  expect(asked().sort()).toEqual([
    '/v7/app/user/info/profile/1',
    '/v7/notification/common/check?type=all',
    '/v7/notification/community?page=1&page_per_count=30',
    '/v7/notification/news?page=1&page_per_count=30',
  ]);
});

test('a comment creates a notification, which opens the post, is marked as read once, and is removed with the comment', async () => {
  signInAs('new@example.com');
  const memberId = store.getState().auth.userId!;
  const request = { memory: service.current.memory } as ServiceRequest;
  const post = addPost(request, { type: 13, cafeId: 1, memberId, title: '첫 글', blocks: [] });
  const commentFrom = (writer: number) =>
    addComment(request, { postId: post.id, parentId: null, memberId: writer, text: '환영합니다' });
  const comment = commentFrom(1);
  await open();
  const row = await screen.findByRole('button', { name: /길동님이 댓글을 남겼습니다/ });
  expect(row).toHaveTextContent('N댓글방금 전길동님이 댓글을 남겼습니다.게시글 [첫 글]');

  await press('첫 글');
  expect(topRoute()).toEqual([
    'CommunityDetail',
    { type: 13, contentId: post.id, typeName: '자유주제', ...from },
  ]);
  act(navigateGoBack);
  await waitFor(() => expect(within(row).queryByText('N')).toBeNull());
  await press('첫 글');
  act(navigateGoBack);

  removeComment(request, comment);
  await pull();
  await screen.findByText('커뮤니티 활동이 없습니다.');
  expect(asked('POST')).toEqual(['/v7/notification/community/read/200000']);

  commentFrom(2);
  await pull();
  await screen.findByText(/두아이아빠님이 댓글을 남겼습니다/);
});

test.each(['대댓글', '베스트 댓글 선정', 'HOT글 선정'])(
  'a notification with the tag "%s" opens the post',
  async (tag) => {
    signInAs('hong@example.com');
    await open();
    await press(tag);
    expect(topRoute()[0]).toBe('CommunityDetail');
  },
);

test('marking as read changes only the current page of the list, and a notification about a new level scrolls to the profile', async () => {
  signInAs('hong@example.com');
  await open();
  const secondPage = await screen.findByLabelText('2페이지');
  reportHeightAboveTabs(480);
  fireEvent.press(secondPage);
  expect(scrollTo).toHaveBeenLastCalledWith({ y: 480, animated: true });
  await screen.findByRole('button', { name: '2페이지', selected: true });
  const unread = () => screen.getAllByText('N', { includeHiddenElements: true }).length;
  const [before, firstPage] = [unread(), queryClient.getQueryData(['notification/community', 1])];
  await press('N');
  await waitFor(() => expect(unread()).toBe(before - 1));
  expect(queryClient.getQueryData(['notification/community', 1])).toBe(firstPage);

  act(navigateGoBack);
  fireEvent.press(screen.getByLabelText('4페이지'));
  await press(/Lv\.7이 되었습니다/);
  expect(scrollTo).toHaveBeenLastCalledWith({ y: 0, animated: true });
  expect(topRoute()[0]).toBe('MyPage');
});

test('a tapped news item is marked as read, also if the user opens another page before the server replies', async () => {
  let release = (): void => undefined;
  markHeldBack = new Promise((resolve) => (release = resolve));
  const unread = () => screen.queryAllByRole('button', { name: /^N/ }).length;
  const tapped = () => screen.getByRole('button', { name: /수입 전기차 할인 조건이 바뀌었습니다/ });
  signInAs('new@example.com');
  await open({ tabIndex: '1' });
  fireEvent.press(await screen.findByLabelText('2페이지'));
  await waitFor(() => expect(unread()).toBe(5));

  fireEvent.press(tapped());
  fireEvent.press(screen.getByLabelText('1페이지'));
  release();
  await settled();
  expect(unread()).toBe(30);
  // Check this at once. A refetch would correct a mark on the wrong row.
  fireEvent.press(screen.getByLabelText('2페이지'));
  expect([unread(), within(tapped()).queryByText('N')]).toEqual([4, null]);
});

test('a refetch that began before the tap does not remove the read mark', async () => {
  let release = (): void => undefined;
  const unread = () =>
    queryClient
      .getQueryData<{ infos: { is_read: 0 | 1 }[] }>(['notification/news', 1])
      ?.infos.filter((item) => !item.is_read).length;
  signInAs('new@example.com');
  await open({ tabIndex: '1' });
  await settled();
  expect(unread()).toBe(30);

  replyHeldBack = new Promise((resolve) => (release = resolve));
  void queryClient.refetchQueries();
  fireEvent.press(screen.getAllByRole('button', { name: /^N/ })[0]!);
  await waitFor(() => expect(unread()).toBe(29)).finally(release);
  await settled();
  expect(unread()).toBe(29);
});

test('a link opens the news, and a press on an item does what its type requires', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  signInAs('new@example.com');
  await open({ tabIndex: '1' });
  await press('타이어 교체, 첫 예약은 공임 무료');
  expect(openURL).toHaveBeenLastCalledWith('https://example.com/winter-tire');
  await waitFor(() => expect(asked('POST')).toEqual(['/v7/notification/news/read/30030']));

  const car = ['CarDetail', { id: expect.any(Number), ...from }];
  for (const [texts, route] of [
    [['관심 차량의 판매가 시작되었습니다'], car],
    [['이번 달 할인 조건이 바뀌었습니다', '저번달 대비 할인율이 18만원 (34.61%) 상승하였습니다.'], car],
    [['새로 등록된 차를 만나 보세요', '7,816만원'], car],
    [
      ['관심 차량에 대한 글이 올라왔습니다', '구매고민'],
      ['CommunityDetail', { type: 12, contentId: 1143, ...from }],
    ],
  ] as const) {
    for (const text of texts) await press(text);
    expect(topRoute()).toEqual(route);
    act(navigateGoBack);
  }
  await settled();
});

test('after a change of member, no data of the previous member are visible, not even while the new data load', async () => {
  signInAs('new@example.com');
  const next = store.getState().auth;
  signInAs('hong@example.com');
  await open();
  await screen.findByText('길동');
  await screen.findAllByText(/댓글을 남겼습니다/);
  await screen.findByText('18,850');
  act(() => void store.dispatch(followStoredSessionAction(next)));
  expect(screen.queryAllByText(/길동|댓글을 남겼습니다|18,850/)).toEqual([]);
  await screen.findByText('커뮤니티 활동이 없습니다.');
  await screen.findByText('새내기');
});

test('if the replies are empty, the icons and a retry button for the notifications are visible', async () => {
  brokenReply = answerWithData({});
  signInAs('hong@example.com');
  await open();
  await settled();
  expect(screen.queryByText('MY 활동')).toBeNull();
  expect(screen.getByRole('button', { name: '견적함' })).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: '다시 시도하기' })).toBeOnTheScreen();
});

test("the server rejects marking another member's notification as read", async () => {
  signInAs('new@example.com');
  await expect(apiClient.post('v7/notification/community/read/20001')).rejects.toMatchObject({ status: 404 });
});
