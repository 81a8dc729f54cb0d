import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { FlatList } from 'react-native';

import { queryClient } from '@/core/api/query';
import { navigateGoBack } from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { shareSheet } from '@/platform/shareSheet';
import { store } from '@/shell/store';
import { answerWithData, createRoute, type Route } from '@service/http';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import PointGuideScreen from './guide/PointGuideScreen';
import InviteScreen from './invite/InviteScreen';
import { StampCard } from './roulette/StampCard';
import MyPointScreen from './wallet/MyPointScreen';

const overrides: Route[] = [];
const service = runService({ overrides });
const events = watchEvents();
queryClient.setDefaultOptions({ queries: { ...queryClient.getDefaultOptions().queries, retryDelay: 0 } });

beforeEach(() => {
  store.dispatch(successLogoutAction());
  queryClient.clear();
  overrides.length = 0;
  service.current.requests.length = 0;
});

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

describe('the wallet', () => {
  const rowCount = () => (screen.UNSAFE_getByType(FlatList).props.data as unknown[]).length - 1;
  const cursors = () =>
    service.current.requests
      .filter(({ url }) => url.pathname.endsWith('recently'))
      .map(({ query }) => query.has('lastId'));
  const reachEnd = () => act(async () => screen.UNSAFE_getByType(FlatList).props.onEndReached());

  test('loads one page after another, and starts from the first one again after another screen', async () => {
    signInAs(31);
    await renderStack('MyPoint', MyPointScreen);
    await screen.findByText('5,110P');
    expect(rowCount()).toBe(20);
    await reachEnd();
    await waitFor(() => expect(rowCount()).toBe(23));
    await reachEnd();

    press('포인트 적립 안내');
    expect(topRoute()).toEqual(['PointGuide', { from: 'mypoint' }]);
    act(navigateGoBack);
    await waitFor(() => expect(rowCount()).toBe(20));
    expect(cursors()).toEqual([false, true, false]);
  });

  test('shows an empty history without waiting for the balance', async () => {
    overrides.push(createRoute('newer', 'GET', 'api/point/my', () => new Promise(() => undefined)));
    signInAs(49);
    await renderStack('MyPoint', MyPointScreen);
    await screen.findByLabelText('아직 모은 포인트가 없어요');
    expect(screen.queryByText('사용 가능한 포인트')).toBeNull();
  });

  test.each([{ status: 500 }, { body: {} }, { body: '<html></html>' }])(
    'shows that balance and history are missing after a reply of %j, and reloads them on a press',
    async (reply) => {
      overrides.push(createRoute('newer', 'GET', '*', () => reply));
      signInAs(1);
      await renderStack('MyPoint', MyPointScreen);
      await screen.findByText('포인트를 불러오지 못했습니다.');
      await screen.findByText('내역을 불러오지 못했습니다.');
      overrides.length = 0;
      // The first retry button is below the balance, but it refetches the history too.
      fireEvent.press(screen.getAllByRole('button', { name: '다시 시도하기' })[0]!);
      await waitFor(() => expect(rowCount()).toBe(20));
      await screen.findByText('18,850P');
    },
  );
});

describe('the guide', () => {
  const numbers = () => screen.getAllByText(/^0\d$/).map(({ props }) => props.children);

  test('numbers the cards that it shows, and offers the sign-up to guests only', async () => {
    await renderStack('PointGuide', PointGuideScreen, { from: 'mypoint' });
    await screen.findByText('1,000P');
    expect(numbers()).toEqual(['01', '02']);
    act(() => void signInAs(1));
    expect(numbers()).toEqual(['01']);
    expect(screen.getByText('최대 10,000P')).toBeTruthy();
    press('카브린런 바로가기');
    expect(topRoute()).toEqual(['KavrinRun', undefined]);
    expect(events()).toEqual([
      ['view_point_info', { from: 'mypoint', action: '포인트 적립 안내 페이지' }],
      ['point_info_click', { action: '카브린런 바로가기' }],
    ]);
  });

  test('leads to the events while the amounts are loading', async () => {
    overrides.push(createRoute('main', 'GET', 'v7.2/point/variables', () => new Promise(() => undefined)));
    await renderStack('PointGuide', PointGuideScreen);
    expect(screen.getByText('최대 - ')).toBeTruthy();
    press('카브린런 바로가기');
    expect(topRoute()).toEqual(['KavrinRun', undefined]);
  });

  test('leads to the events if the amounts fail to load, and refetches those on a press', async () => {
    overrides.push(createRoute('main', 'GET', 'v7.2/point/variables', () => ({ status: 500 })));
    await renderStack('PointGuide', PointGuideScreen);
    const retry = await screen.findByRole('button', { name: '다시 시도하기' });
    screen.getByText('최대 - ');
    overrides.length = 0;
    fireEvent.press(retry);
    await screen.findByText('최대 10,000P');
    expect(screen.queryByText('다시 시도하기')).toBeNull();
  });

  test('has a dash for an amount of 0', async () => {
    const result = [
      { type: 'SIGN_UP', amount: 0 },
      { type: 'ROULETTE', amount: 5 },
    ];
    overrides.push(createRoute('main', 'GET', 'v7.2/point/variables', () => ({ body: { result } })));
    await renderStack('PointGuide', PointGuideScreen);
    await screen.findByText('최대 5P');
    expect(screen.getByText(/가입 축하 - 를/)).toBeTruthy();
  });
});

describe('the invitation', () => {
  test('shows a guest the usual amount once it is known, and leads to the login', async () => {
    await renderStack('Invite', InviteScreen);
    screen.getByText('친구 초대하고\n함께 포인트 받기!');
    await screen.findByText('친구 초대하고\n함께 3,000P 받기!');
    press('로그인 후 초대 링크 보내기');
    expect(topRoute()).toMatchObject(['Auth', { params: { from: 'referral' } }]);
    expect(service.current.requests.map(({ url }) => url.pathname)).toEqual(['/v7.2/point/variables']);
  });

  test('shows a reward of 0, and requests one link on two taps', async () => {
    overrides.push(
      createRoute('main', 'GET', 'v7.2/referral/referrer', () =>
        answerWithData({ point: { referrer_point: 0 } }),
      ),
    );
    signInAs(1);
    await renderStack('Invite', InviteScreen);
    await screen.findByText('친구가 카브린에 회원가입하면 3,000P를 드립니다.');
    await screen.findByText('친구 초대하고\n함께 0P 받기!');
    const share = jest.spyOn(shareSheet, 'open').mockResolvedValue({ outcome: 'copied' });
    press('초대 링크 보내기');
    press('초대 링크 보내기');
    await waitFor(() => expect(share).toHaveBeenCalled());
    const bodies = service.current.requests.flatMap(({ method, body }) => (method === 'POST' ? [body] : []));
    expect(bodies).toEqual([{ from: 'referral', event_category: 'user_referral_share' }]);
    expect(events().filter(([name]) => name === 'invite_link_share_click')).toHaveLength(1);
  });
});

test.each([
  [0, 0, true],
  [13, 3, true],
  [20, 10, false],
])('%i days of attendance are %i stamps', (days, stamps, showsBoost) => {
  render(<StampCard days={days} />);
  expect(screen.queryAllByTestId('stamp')).toHaveLength(stamps);
  expect(screen.queryByText('BOOST') !== null).toBe(showsBoost);
});
