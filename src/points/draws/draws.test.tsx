/*
 * Renders the draw screens around a mocked hosted page and checks the address each one opens, what
 * it posts to the page and how it reacts to the page's messages. A test first renders a screen in
 * a stack, then drives the page through the props recorded in `mockPage`, and finally reads the
 * route, the store or the logged events. Signing in with the token "T" before each test is what
 * puts `token=T` into the expected addresses.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { getHost } from '@/core/config/environment';
import { shareSheet } from '@/platform/shareSheet';
import { store } from '@/shell/store';
import { mockPage } from '@test/mockHostedPage';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { signInAs } from '@test/signInAs';

import BeforeResultScreen from './BeforeResultScreen';
import BenefitResultScreen from './BenefitResultScreen';
import BenefitScreen from './BenefitScreen';

// Jest hoists this call above the imports, so the factory has to load the mock itself instead of
// using the imported `mockPage`.
jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));
const events = watchEvents();

beforeEach(() => {
  signInAs(1, { accessToken: 'T' });
  // Without a launch link, `useDrawId` has just the route's ID or 0 to return. Tests that need a
  // link replace this value.
  jest.mocked(Linking.getInitialURL).mockResolvedValue(null);
});
// Restores the clock here and not at the end of the midnight test, so that it also happens when
// that test fails.
afterEach(() => jest.useRealTimers());

/**
 * Plays the part of the page. The async `act` lets the promise of the message handling settle
 * before a test checks the outcome.
 */
const post = (message: object) =>
  act(async () =>
    mockPage.props.onMessage?.({ text: JSON.stringify(message), url: getHost(), canGoBack: false }),
  );
const address = () => mockPage.props.url.replace(getHost(), '');
const pressPastResults = () => fireEvent.press(screen.getByRole('button', { name: '지난 당첨 내역' }));

// The route's ID wins over the link's, whatever the link contains, and 0 is used if neither has
// one. The link's ID is read as a number, the route's is used as it is. In the last row, "&" and
// "=" must be encoded, or the ID would add a second `token` parameter to the address.
test.each([
  ['kavrin://event?eventId=5&eventRound=2', {}, 5],
  ['kavrin://event?eventId=5', { eventId: '7' }, 7],
  ['kavrin://event?eventId=5', { eventId: 7, from: 'home' }, 7],
  ['kavrin://car/1029', { eventId: 7 }, 7],
  ['kavrin://event?eventId=', { eventId: 7 }, 7],
  [null, {}, 0],
  [null, { eventId: '7&token=stranger' }, '7%26token%3Dstranger'],
])('after a start by %s, the route %j shows draw %s', async (link, params, id) => {
  jest.mocked(Linking.getInitialURL).mockResolvedValue(link);
  // The round differs from the 2 in the first link, which proves that only the ID is taken from
  // the link.
  await renderStack('Benefit', BenefitScreen, { ...params, eventRound: 3 });
  expect(address()).toBe(`/ads/benefit?eventId=${id}&token=T&eventRound=3&platform=android`);
});

test.each([
  [800, true],
  [1200, false],
])('%i ms after midnight, isMidNight is %s', async (milliseconds, isMidNight) => {
  // With this status, the screen opens the notice page instead of the draw's own page.
  await renderStack('Benefit', BenefitScreen, { eventId: 7, eventStatus: '0' });
  expect(address()).toMatch(/^\/ads\/benefit\/notice\?/);
  // The flag is computed when the page finishes loading, so the clock is set after the render and
  // just before `onLoadEnd`. 800 ms lies within the first second of the day, 1200 ms does not.
  jest.useFakeTimers({ now: new Date(2026, 2, 1, 0, 0, 0, milliseconds) });
  act(() => mockPage.props.onLoadEnd?.(mockPage.props.url));
  expect(mockPage.handle.post).toHaveBeenLastCalledWith(
    JSON.stringify({ token: 'T', isMidNight }),
    mockPage.props.url,
  );
});

test('the page of a draw can share it, log an event and open the result', async () => {
  const open = jest.spyOn(shareSheet, 'open').mockResolvedValue({ outcome: 'shared', target: '' });
  await renderStack('Benefit', BenefitScreen, { eventId: 7, eventRound: '3', from: 'home' });
  await post({ target: 'share' });
  // The shared link carries the ID and the round but not the member's token.
  expect(open.mock.calls[0]?.[0]).toMatch(/^http\S+\/draw\?eventId=7&eventRound=3$/);
  await post({ target: 'airbridge', eventTitle: 'entry', eventData: '응모' });
  // The view is logged by the render, before any message. Its round is the number 3 although the
  // route had the text "3".
  expect(events()).toEqual([
    ['view_benefit', { eventId: 7, eventRound: 3, from: 'home' }],
    ['entry', { action: '응모' }],
  ]);
  // The pushed address has no token. The result screen builds its own address with the token, as
  // the last test shows.
  await post({ target: 'benefit_result' });
  const url = `${getHost()}/ads/benefit/result?eventId=7`;
  expect(topRoute()).toEqual(['BenefitResult', { title: '당첨 결과', url, eventId: 7 }]);
});

test('a "login" message signs out, and past results then open only after a "header" message', async () => {
  await renderStack('Benefit', BenefitScreen, { eventId: 7 });
  await post({ target: 'login' });
  expect(address()).toContain('token=null');
  expect(screen.getByText(/카브린 회원에게/)).toBeTruthy();
  // Closes the dialog that asks for a login. The next press on past results must bring up another
  // one, because `getByRole` throws if there is no button to confirm.
  fireEvent.press(screen.getByRole('button', { name: '확인' }));
  pressPastResults();
  expect(topRoute()[0]).toBe('Benefit');
  fireEvent.press(screen.getByRole('button', { name: '확인' }));

  // The message changes the title and unlocks past results although the token is still null.
  await post({ target: 'header', isResultHeader: true });
  expect(screen.getByText('당첨 결과')).toBeTruthy();
  pressPastResults();
  const url = `${getHost()}/ads/benefit/result/beforeResult?token=null`;
  expect(topRoute()).toEqual(['Web', { url, title: '지난 당첨 내역' }]);
});

// `RESULT_TARGETS` handles "login" by signing out and going to the main screen.
// `PAST_RESULTS_TARGETS` has no such handler, so there the route and the token stay as they are.
test.each([
  ['BenefitResult', BenefitResultScreen, '/ads/benefit/result?eventId=7&token=T&eventKey=DC', 'Main', null],
  ['BeforeResult', BeforeResultScreen, '/ads/benefit/result/beforeResult?token=T', 'BeforeResult', 'T'],
])('%s has its own address and its own answer to "login"', async (name, Screen, path, route, token) => {
  const tell = jest.spyOn(console, 'info').mockClear().mockReturnValue();
  await renderStack(name, Screen, { eventId: 7 });
  expect(address()).toBe(path);
  await post({ target: 'benefit_result' });
  await post({ target: 'login' });
  expect([topRoute()[0], store.getState().auth.accessToken]).toEqual([route, token]);
  // "benefit_result" is handled only in `DRAW_TARGETS`, so both screens report it as unknown. Each
  // unhandled target gives one console line with its name in quotes.
  const unknown = name === 'BeforeResult' ? ['benefit_result', 'login'] : ['benefit_result'];
  expect(tell.mock.calls).toEqual(unknown.map((target) => [expect.stringContaining(`"${target}"`)]));
});
