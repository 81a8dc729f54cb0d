/*
 * Renders a single cafe row in a navigation stack, against the test service and the app's real
 * store, and checks its texts and what its join button does. Each test first signs somebody in,
 * then shows the row, and presses the button where joining matters. The outcome is read from the
 * toast, the record of the open cafe page in the store, the top route or the logged event. The
 * store and the two spies are shared by all tests, so they are reset before each one.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import * as eventLog from '@/core/analytics/eventLog';
import type { CafeListItem } from '@/posts/forums';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { CafeRow } from './CafeRow';
import { handleForumDetailCleanUpAction, handleForumInfoDataSuccessAction } from '../forumSlice';
import { updateMembershipInStore } from '../reloadCafe';

runService();
const toast = jest.spyOn(Toast, 'show');
const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();

const CAFE: CafeListItem = {
  id: 116,
  title: '콩',
  thumbnail: '',
  description: '소개',
  subscribe_count: 1200,
  forum_type: 2,
  forum_state: 1,
  id_user: 33,
  is_joined: false,
};

/**
 * An explicit `undefined` in `changes` replaces the value in `CAFE`, because the spread copies it.
 * That is how a row without a join button is made.
 */
const show = (changes: Partial<CafeListItem> = {}) =>
  renderStack('List', () => <CafeRow item={{ ...CAFE, ...changes }} from="cafe_srch" />);
const join = () => actAndSettle(() => fireEvent.press(screen.getByText('가입하기')));
/**
 * The record starts as not joined with 12 members, so a join that reaches it shows up as state 1
 * and count 13.
 */
const holdPageOf = (id: number) =>
  store.dispatch(handleForumInfoDataSuccessAction({ id, subscribe_state: 2, subscribe_count: 12 }));

beforeEach(() => {
  // Clears the recorded calls only. The stub of `sendLogEvent` stays in place.
  jest.clearAllMocks();
  signInAs('member02@example.com');
  store.dispatch(handleForumDetailCleanUpAction());
});

// The second and third rows belong to the signed-in user. State 4 then shows the closed tag in
// place of the owner tag, and type 1 leaves just the title.
test.each([
  [{}, ['콩', '소개', '1200', '가입하기']],
  [{ id_user: 2, is_joined: true }, ['방장', '콩', '소개', '1200', '가입완료']],
  [{ id_user: 2, forum_state: 4, is_joined: undefined }, ['패쇄', '콩', '소개', '1200']],
  [{ forum_type: 1, is_joined: undefined }, ['콩']],
])('a row with %j reads %j', async (changes, texts) => {
  await show(changes);
  // Comparing the whole list checks the order of the texts, and also that no further text appears.
  expect(screen.getAllByText(/./).map(({ children }) => children.join(''))).toEqual(texts);
});

// Cafe 116 goes from 12 to 13 members. The page of cafe 101 must keep its record, since another
// cafe was joined.
test.each([
  [116, { subscribe_state: 1, subscribe_count: 13 }],
  [101, { subscribe_state: 2, subscribe_count: 12 }],
])('joining cafe 116 leaves the open page of cafe %i at %j', async (id, record) => {
  holdPageOf(id);
  await show();
  await join();
  await waitFor(() =>
    expect(toast).toHaveBeenCalledWith('카페 가입이 완료 되었습니다.\n활동을 시작해 보세요!'),
  );
  expect(store.getState().forum.forumInfoData).toEqual({ id, ...record });
});

test('a row offers to join again once its cafe has been left on the page', async () => {
  await show();
  await join();
  await waitFor(() => expect(toast).toHaveBeenCalled());
  act(() => void store.dispatch(handleForumInfoDataSuccessAction({ id: 116, subscribe_state: 1 })));
  // A change to cafe 101 must not touch this row, so the button still says joined.
  act(() => updateMembershipInStore(101, false));
  expect(screen.getByText('가입완료')).toBeTruthy();
  act(() => updateMembershipInStore(116, false));
  // Emptying the page's record must not bring back the joined state: the row has to keep the news
  // that the user left.
  act(() => void store.dispatch(handleForumDetailCleanUpAction()));
  expect(screen.getByText('가입하기')).toBeTruthy();
});

test('a refused join can be tried again', async () => {
  // The service refuses to join cafe 999, so the button has to return to its first state after the
  // toast.
  await show({ id: 999 });
  await join();
  await waitFor(() => expect(toast).toHaveBeenCalledWith('다시 시도해 주세요.'));
  expect(await screen.findByText('가입하기')).toBeTruthy();
});

test("a guest's press leads to the login, and is reported all the same", async () => {
  signInAs(null);
  await show();
  await join();
  expect(topRoute()).toEqual(['Auth', { screen: 'EmailLogin', params: { from: 'cafe' } }]);
  expect(sendLogEvent).toHaveBeenCalledWith(
    { airbridge: 'cafe_srch_join_click', braze: 'cafe_join_click' },
    {
      airbridge: { action: '카페 가입하기 클릭', screen: 'cafe_srch' },
      braze: { action: '카페 가입하기 클릭' },
    },
  );
});
