/*
 * Drives `FindIDScreen` from a newly verified phone number to the list of found accounts, against
 * a stubbed reply of the lookup. `findAccounts` brings the screen to its result, if asked through
 * a failed first request, and the tests then check the shown addresses and what the login button
 * passes on. The tests share one Redux store.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigateToLogin } from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';

import FindIDScreen from './FindIDScreen';
import { setPhoneAuthAction, successAuthenticateAction } from '../phone/authenticatePhoneSlice';

jest.mock('@/core/analytics/logAction');
jest.mock('@/core/navigation/navigation', () => ({
  ...jest.requireActual('@/core/navigation/navigation'),
  navigateToLogin: jest.fn(),
}));

/**
 * The route reads this variable when a request arrives, so a test can change the reply between the
 * first request and the retry.
 */
let answer: ServiceReply;
runService({ overrides: [createRoute('main', 'POST', 'v7/app/user/info/find/email', () => answer)] });

const account = (platform: string, email: string) => ({ platform, email, createdAt: '2024-03-05' });
const KAKAO = account('KAKAO', 'social@example.com');
const OWN = account('KAVRIN', 'hong@example.com');
const OTHER = account('NAVER', 'other@example.com');
const SEVERAL = '소셜 두개 이상';

/**
 * `email` and `platform` form the successful reply. With `first`, that reply fails the first
 * request, and the successful one comes only after the retry.
 */
async function findAccounts(email: string | null, platform: object[], first?: ServiceReply): Promise<void> {
  answer = first ?? answerWithData({ email, platform });
  renderOnRoute(<FindIDScreen />);
  // The number becomes verified after rendering, because `useOnPhoneVerified` ignores one that was
  // verified when its screen opened.
  act(() => {
    store.dispatch(setPhoneAuthAction({ phone: '01000000001' }));
    store.dispatch(successAuthenticateAction());
  });
  if (first) {
    const retry = await screen.findByText('다시 시도하기');
    // Set this before the press, or the retry gets the failed reply again.
    answer = answerWithData({ email, platform });
    fireEvent.press(retry);
  }
  await screen.findByText('회원님이 가입하신 정보입니다.');
}

// The login gets an address only if the list contains the own account. An empty list passes
// `false`, although the reply has an e-mail address, and is logged with the same type as several
// accounts.
test.each([
  ['an e-mail account', 'hong@example.com', [OWN], '이메일', 'hong@example.com'],
  ['several accounts', 'hong@example.com', [KAKAO, OWN], SEVERAL, 'hong@example.com'],
  ['no list', 'hong@example.com', [], SEVERAL, false],
  ['an unknown platform', 'other@example.com', [OTHER], SEVERAL, false],
])('%s leads to the login with the own address alone', async (_, found, list, type, email) => {
  await findAccounts(found, list);
  expect(screen.queryByText(/social@|other@/)).toBeNull();
  fireEvent.press(screen.getByText('로그인 하기'));
  expect(logAction).toHaveBeenLastCalledWith('find_id_result_click', '로그인 하기', { type });
  expect(jest.mocked(navigateToLogin).mock.lastCall?.[2]).toEqual({ email, from: 'find_id' });
});

test('a member without an e-mail address is found too', async () => {
  await findAccounts(null, [KAKAO]);
  expect(screen.getByText('카카오 소셜 가입')).toBeOnTheScreen();
  expect(screen.queryByText('로그인 하기')).toBeNull();
});

test.each([
  ['lost', { isCutOff: true }],
  ['a refusal', refuse(500, 'Internal Server Error')],
])('if the answer was %s, the accounts can be requested again without a new code', async (_, first) => {
  await findAccounts('hong@example.com', [OWN], first);
  expect(screen.getByText('hong@example.com')).toBeOnTheScreen();
});
