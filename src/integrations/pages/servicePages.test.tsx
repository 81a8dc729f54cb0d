/*
 * Renders screens with a hosted page in a navigation stack, and checks what they do on opening and
 * when the page requests a login. The real page is replaced by a mock that exposes its latest
 * props. The tests read the loaded address from these props, and post messages through them as the
 * page would. Members and sessions come from a test service and the app's store.
 */
import { act } from '@testing-library/react-native';

import { settings } from '@/core/config/settings';
import { successLoginAction } from '@/core/session/authSlice';
import { braze } from '@/platform/braze';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';
import { endSessions } from '@service/members';
import { mockPage } from '@test/mockHostedPage';
import { actAndSettle, renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';
import { sessionOf, signInAs } from '@test/signInAs';

import AutoCashbackConsultingScreen from './AutoCashbackConsultingScreen';
import RecallViewMoreScreen from './RecallViewMoreScreen';

jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));

const service = runService();
afterEach(() => jest.restoreAllMocks());

/**
 * Sends the address that is loaded at that moment as the sender, so the message passes as one of
 * the page's own.
 */
const say = (message: object) =>
  act(() =>
    mockPage.props.onMessage?.({ url: mockPage.props.url, canGoBack: false, text: JSON.stringify(message) }),
  );

test('a recall closes the loading overlay of the previous screen', async () => {
  const close = jest.spyOn(LoadingOverlay, 'close');
  const logEvent = jest.spyOn(braze, 'logEvent');
  // The spies have to exist before this, because the calls are expected from the opening of the
  // screen itself.
  await renderStack('RecallViewMore', RecallViewMoreScreen, { contentId: 123 });
  expect(mockPage.props.url).toBe(`http://${settings.serviceHost}/recall?id_contents=123`);
  expect(close).toHaveBeenCalled();
  expect(logEvent.mock.calls).toEqual([['view_recall_detail', {}]]);
});

describe('a cashback page that requests a login', () => {
  // Resolves to the options of the popup, or to undefined if none was shown. They are read only
  // after the screen has settled, because the answer to a login request may come later than the
  // message.
  const ask = () => {
    const show = jest.spyOn(Popup, 'show').mockReturnValue();
    return actAndSettle(() => say({ target: 'autoCashbackLogin' })).then(() => show.mock.lastCall?.[0]);
  };

  test('shows a popup to a guest first', async () => {
    signInAs(null);
    await renderStack('AutoCashbackConsulting', AutoCashbackConsultingScreen, { from: 'estimate' });
    const notice = await ask();
    expect(notice).toMatchObject({
      title: '로그인',
      description: '카브린 오토캐시백 신청은 로그인 후 가능합니다.',
      leftButtonTitle: '확인',
      rightButtonTitle: '로그인',
    });
    expect(topRoute()[0]).toBe('AutoCashbackConsulting');
    // `Popup.show` is mocked and draws nothing, so the test calls the button's callback itself.
    await actAndSettle(() => notice!.rightButtonPressed!());
    const params = { routeName: 'auto-cashback', from: 'estimate' };
    expect(topRoute()).toEqual(['Auth', expect.objectContaining({ screen: 'EmailLogin', params })]);
  });

  test('reloads with the new token of a member who has signed in again', async () => {
    signInAs('hong@example.com');
    await renderStack('AutoCashbackConsulting', AutoCashbackConsultingScreen);
    const { accessToken } = sessionOf('hong@example.com');
    endSessions(service.current);
    act(
      () =>
        void store.dispatch(
          successLoginAction(sessionOf('hong@example.com', { accessToken: `${accessToken}.1` })),
        ),
    );
    // Signing in again must not reload the page by itself. The `$` matters: the new token is the
    // old one plus ".1", so without it this pattern would match the new address too.
    expect(mockPage.props.url).toMatch(new RegExp(`token=${accessToken}$`));
    // No popup may appear, since the user is signed in. The request only makes the page load
    // again, now with the new token.
    expect(await ask()).toBeUndefined();
    expect(mockPage.props.url).toMatch(new RegExp(`token=${accessToken}\\.1$`));
  });
});
