/*
 * Runs the cafe's page against a simulated service and checks who is offered which actions, how a
 * login changes the page, and what stays visible when requests fail. `open` signs a member in,
 * renders the page and waits for the cafe's record, so a test about an earlier moment has to
 * render the screen itself. Failures come from two places: `notice` changes what the service
 * answers, and `loseNext` stops a request before it leaves the client. Some tests read the store
 * to learn which posts the service sent.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { apiClient } from '@/core/api/http';
import { navigate, navigateGoBack } from '@/core/navigation/navigation';
import { storage } from '@/core/state/storage';
import type { CommunityPostSummary } from '@/posts/types';
import { store } from '@/shell/store';
import { answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import CafeDetailScreen from './CafeDetailScreen';
import { joinCafe } from '../cafeChanges';
import { handleForumNoticeDataSuccessAction } from '../forumSlice';
import { refreshCafeInPlace, reloadCafe } from '../reloadCafe';

/**
 * The answer for the notice of cafe 103. The route below reads it through a function at each
 * request, so a test can change it between two loads.
 */
let notice: ServiceReply;
runService({ overrides: [createRoute('main', 'GET', 'v7.1/forums/103/notice', () => notice)] });
// The mock does nothing, so the button presses in these tests log no events.
jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();

/**
 * Waits for the button to appear, so it also finds one that comes only after a load, such as the
 * retry button.
 */
const press = async (name: string) => {
  const button = await screen.findByRole('button', { name });
  await actAndSettle(() => fireEvent.press(button));
};

/**
 * The login comes before the render, so the first load already runs as this member; null opens the
 * page as a guest. The text of the join button, 가입하기 or 가입완료, shows that the record has arrived.
 */
async function open(forumId: number | string, member: string | null): Promise<void> {
  signInAs(member && `${member}@example.com`);
  await renderStack('CafeDetail', CafeDetailScreen, { forumId });
  await screen.findByText(/^가입(하기|완료)$/);
}

// Otherwise the author blocked in one test would stay in `blockedUsers` for the tests after it.
beforeEach(() => storage.clear());

// The entries are compared in their order on the screen. A closing cafe (130) changes nothing for
// its owner, but in a closed one (106) the owner gets the entries of an ordinary member and can't
// write.
test.each([
  ['a stranger', 105, 'member03', ['신고하기'], false],
  ['a member', 105, 'member02', ['신고하기', '탈퇴하기'], false],
  ['the staff', 105, 'member37', ['신고하기', '탈퇴하기'], true],
  ['the owner', 105, 'member10', ['수정하기'], true],
  ['the owner of a closing cafe', 130, 'member47', ['수정하기'], true],
  ['the owner of a closed cafe', 106, 'member13', ['신고하기', '탈퇴하기'], false],
])('%s (cafe %i, %s) is offered %j, and to write: %s', async (_, forumId, member, entries, writes) => {
  await open(forumId, member);
  expect(!!screen.queryByLabelText('글쓰기')).toBe(writes);
  await press('더보기');
  expect(screen.getAllByText(/^(수정|신고|탈퇴)하기$/).map(({ children }) => children[0])).toEqual(entries);
});

test.each([
  ['더보기', null, ['Auth', { screen: 'EmailLogin', params: { from: 'cafe_detail' } }]],
  ['글쓰기', null, ['Auth', { screen: 'EmailLogin', params: { from: 'forum' } }]],
  ['글쓰기', 'member02', ['CommunityWrite', { forumId: 101, from: 'forum', refreshPage: 'CafeDetail' }]],
])('in a linked cafe %s leads %s to %j', async (button, member, route) => {
  // The id is a string here, as in a link. The editor must still get the number 101.
  await open('101', member);
  await press(button);
  expect(topRoute()).toEqual(route);
});

/**
 * Rejects if the page doesn't become the selected one in time, so awaiting it is already a check.
 */
const isMarked = (page: number) => screen.findByRole('button', { name: `${page}페이지`, selected: true });

/**
 * Doesn't wait for the requests that the login starts, so the caller can act while they are under
 * way.
 */
const login = () => void act(() => signInAs('hong@example.com'));

/** Makes the next request to a matching address fail, as if the connection was lost. */
function loseNext(path: RegExp): void {
  // The interceptor removes itself at the first match, so a repeated request gets through. Other
  // addresses pass unchanged and don't use it up.
  const { request } = apiClient.interceptors;
  const id = request.use((config) => {
    if (!path.test(config.url!)) return config;
    request.eject(id);
    throw new Error('The line is down.');
  });
}

function turnPage(): void {
  login();
  fireEvent.press(screen.getByRole('button', { name: '2페이지' }));
}

/**
 * The login happens while another screen covers the cafe, so the page has to catch up on the way
 * back.
 */
async function signInElsewhere(): Promise<void> {
  await actAndSettle(() => navigate('Invite'));
  login();
  await actAndSettle(navigateGoBack);
}

async function loseRecord(): Promise<void> {
  // The pattern ends right after the id, so it matches the cafe's record but not its notice, whose
  // address goes on.
  loseNext(/forums\/1$/);
  await actAndSettle(() => signInAs('hong@example.com'));
  // Without the new record, the page can't show the membership yet, but it must keep page 3 of the
  // posts. Leaving and coming back then gives it a reason to load again.
  expect([screen.queryByText('가입완료'), await isMarked(3)]).toEqual([null, expect.anything()]);
  await actAndSettle(() => navigate('Invite'));
  await actAndSettle(navigateGoBack);
}

test.each([
  ['here', login, 3],
  ['on another screen', signInElsewhere, 3],
  ['and turns a page', turnPage, 2],
  ['and is back after a lost answer', loseRecord, 3],
])(
  'a guest who signs in %s sees that the member has joined the cafe, and stays on the same page of the posts',
  async (_, signIn, page) => {
    // The member joins first and the page is then opened as a guest, so 가입완료 can only come from
    // the login under test.
    signInAs('hong@example.com');
    await joinCafe(1);
    await open(1, null);
    await press('3페이지');
    await isMarked(3);
    await signIn();
    await screen.findByText('가입완료');
    expect(await isMarked(page)).toBeTruthy();
  },
);

test('a login while the cafe is loading loads it for the member', async () => {
  signInAs(null);
  // `open` would wait for the guest's record, and the login would come too late for this test.
  await renderStack('CafeDetail', CafeDetailScreen, { forumId: 101 });
  act(() => signInAs('hong@example.com'));
  await screen.findByText('가입완료');
});

test('a reload of the cafe goes back to the first page', async () => {
  await open(1, 'hong');
  await press('3페이지');
  await isMarked(3);
  act(() => reloadCafe(1));
  expect(await isMarked(1)).toBeTruthy();
});

test('a reload that fails while another screen covers the cafe is repeated on the way back', async () => {
  await open(1, 'hong');
  await actAndSettle(() => navigate('Invite'));
  loseNext(/forums\/1$/);
  act(() => reloadCafe(1));
  // The reload has to fail before the user goes back. Otherwise its own answer could bring the
  // cafe, and nothing would be repeated.
  await waitFor(() => expect(store.getState().forum.forumInfoErrorData?.message).toBeTruthy());
  await actAndSettle(navigateGoBack);
  await screen.findByText(/^가입(하기|완료)$/);
});

test('if a page of the posts fails to load, a retry loads the same page', async () => {
  await open(1, 'hong');
  loseNext(/contents/);
  await press('3페이지');
  await press('다시 시도하기');
  expect(await isMarked(3)).toBeTruthy();
});

test('when the user has blocked the author of a post and goes back, the list no longer shows the post', async () => {
  await open(104, 'hong');
  const { title, id_user, type, id_contents } = store.getState().newCommunity.forumDetailList[0]!;
  await actAndSettle(() => fireEvent.press(screen.getByText(title!)));
  expect(topRoute()).toEqual(['CommunityDetail', { type, contentId: id_contents, from: 'forum' }]);
  // Writes the block straight to the storage while the post still covers the list, so the list
  // must notice it on return.
  await storage.setItem('blockedUsers', `[${id_user}]`);
  await actAndSettle(navigateGoBack);
  await waitFor(() => expect(screen.queryByText(title!)).toBeNull());
});

const NOTICE = { id_contents: 1, type: 13, title: '세차장 이용 안내' } as CommunityPostSummary;

// Two refusals, an answer without data, and one whose data is null. None of them may keep the cafe
// or its posts from showing.
test.each([refuse(404, '없음'), refuse(500, '오류'), { body: {} }, answerWithData(null)])(
  'if the request for the notice is answered with %j, the page shows the cafe and its posts without a notice',
  async (answer) => {
    notice = answer;
    // The notice of another cafe, whose page was closed before this answer came.
    store.dispatch(handleForumNoticeDataSuccessAction(NOTICE));
    await open(103, null);
    expect(screen.getByText('멤버')).toBeTruthy();
    expect(screen.getByText(store.getState().newCommunity.forumDetailList[0]!.title!)).toBeTruthy();
    expect(screen.queryByText('공지')).toBeNull();
  },
);

test('the notice stays visible if only its reload fails, and disappears after a 404', async () => {
  notice = answerWithData([NOTICE]);
  await open(103, null);
  // A 500 says nothing about the notice itself, so the known one stays, both after a refresh in
  // place and after a full reload. The 404 further down says that there is none, so it has to go.
  notice = refuse(500, '오류');
  await actAndSettle(() => refreshCafeInPlace(103));
  await actAndSettle(() => reloadCafe(103));
  expect(await screen.findByText(NOTICE.title!)).toBeTruthy();
  notice = refuse(404, '없음');
  await actAndSettle(() => refreshCafeInPlace(103));
  expect(screen.queryByText(NOTICE.title!)).toBeNull();
});
