/*
 * Checks the notice list through its visible text, the open route and the logged events, while a
 * test service answers the requests. The tests choose their case through the forum, the page link
 * or the stored block lists. They share the store, the storage and the query cache, of which the
 * setup before each test empties the last two.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { RefreshControl } from 'react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { queryClient } from '@/core/api/query';
import { navigateGoBack } from '@/core/navigation/navigation';
import { successLoginAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { answerWithData, createRoute, refuse } from '@service/http';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { sessionOf } from '@test/signInAs';

import NoticeListScreen from './NoticeListScreen';

/**
 * The author's id is ten times the notice's id, so notice 2 belongs to member 20, whom a test
 * below blocks.
 */
const notice = (id: number) => ({ id_contents: id, id_user: id * 10, type: 13, title: `공지 ${id}` });

// Forum 9 fails at once. The other forums answer page 1 and fail on page 2, although `total: 2`
// announces that page.
runService({
  overrides: [
    createRoute('main', 'GET', 'v7.1/forums/:id/notice', ({ params, query }) =>
      params.id === '9' || query.get('page') !== '1' || query.get('view_type') !== '2'
        ? refuse(500, '오류')
        : answerWithData([1, 2, 3].map(notice), { page: { current: 1, total: 2, contents_total: 31 } }),
    ),
  ],
});

const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
const open = (params?: object) => renderStack('Notice', NoticeListScreen, params);
/**
 * The digit in the pattern keeps out the screen titles, such as "공지" and "카브린 공지".
 */
const titles = () => screen.queryAllByText(/^공지 \d/).map(({ children }) => children[0]);
const press = (text: string) => actAndSettle(() => fireEvent.press(screen.getByText(text)));

beforeEach(async () => {
  queryClient.clear();
  // This key is a prefix of the keys for all pages and forums. Without retries, a refused request
  // becomes an error before the waiting assertions time out.
  queryClient.setQueryDefaults(['noticeList'], { retry: false });
  sendLogEvent.mockClear();
  await storage.clear();
});

// Member 21 can write in forum 1, and member 24, an expert, in forum 2. The other rows get only
// the scroll button. The text '1' must select the same board as the number 1.
test.each([
  [1, 21, 'admin', '카브린 공지', ['view_notice_list'], '글쓰기'],
  ['1', 22, 'admin', '카브린 공지', ['view_notice_list'], '맨 위로'],
  [2, 24, 'expert', 'zerur 공지', ['view_ridarazadi_notice_list'], '글쓰기'],
  [2, 21, 'admin', 'zerur 공지', ['view_ridarazadi_notice_list'], '맨 위로'],
  [3, 24, 'expert', 'zerur 공지', [], '맨 위로'],
  [undefined, 21, 'admin', '공지', [], '맨 위로'],
])(
  'forum %j for member %i (%s) has the title "%s", logs %j and has the button %s',
  async (forumId, userId, auth, title, events, button) => {
    store.dispatch(successLoginAction(sessionOf(userId, { auth })));
    await open({ forumId });
    await screen.findByText('공지 1');
    expect(screen.getByText(title)).toBeTruthy();
    expect(screen.getByLabelText(button)).toBeTruthy();
    expect(sendLogEvent.mock.calls.map(([names]) => names.airbridge)).toEqual(events);
  },
);

test('if the user blocks the author of a post and goes back, the list no longer has that post', async () => {
  await storage.setItem('blockedPosts', '[3]');
  await open({ forumId: 1 });
  await waitFor(() => expect(titles()).toEqual(['공지 1', '공지 2']));
  await press('공지 2');
  expect(topRoute()).toEqual(['CommunityDetail', { type: 13, contentId: 2, from: 'kavrin_notice' }]);
  // The service still returns all three notices, so the app itself must leave out the row.
  await storage.setItem('blockedUsers', '[20]');
  await actAndSettle(navigateGoBack);
  await waitFor(() => expect(titles()).toEqual(['공지 1']));
});

test('if a later page fails, the old rows stay without page links, and a pull loads the first page', async () => {
  await open({ forumId: 1 });
  fireEvent.press(await screen.findByLabelText('2페이지'));
  await waitFor(() => expect(screen.queryAllByLabelText('2페이지').length).toBe(0));
  expect(titles()).toHaveLength(3);
  fireEvent(screen.UNSAFE_getByType(RefreshControl), 'refresh');
  // Page 2 would be refused again, so this link shows that the pull went back to page 1.
  expect(await screen.findByLabelText('1페이지')).toBeSelected();
});

test('if the first page fails, the loading overlay closes, and the user can try again', async () => {
  const close = jest.spyOn(LoadingOverlay, 'close');
  await open({ forumId: 9 });
  await screen.findByRole('button', { name: '다시 시도하기' });
  expect(screen.queryByText('게시글이 없습니다.')).toBeNull();
  expect(close).toHaveBeenCalled();
});
