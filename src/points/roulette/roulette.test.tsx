/*
 * Plays the roulette on the real screen against a test service and counts what reaches the server.
 * The tests steer the service through `isLineDead`, which cuts replies off, and `beforePlay`,
 * which can delay a play or change something during it. They cover a lost connection,
 * interruptions while the wheel turns, leaving during a play, and the reminder offer in the win
 * popup.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { navigate, navigationRef } from '@/core/navigation/navigation';
import { successLoginAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { PopupView } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { features } from '@service/features';
import { renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { sessionOf, signInAs } from '@test/signInAs';

import { fetchRunHistory } from './attendanceApi';
import { saveReminder } from './attendanceQueries';
import KavrinRunScreen from './KavrinRunScreen';

let isLineDead = false;
/** Runs when the server has received a play, before it carries the play out. */
let beforePlay: () => unknown;
const service = runService({
  overrides: features.map((route) => ({
    ...route,
    handle: async (request) => {
      // While the promise from `beforePlay` is pending, the play has been received but has changed
      // nothing yet.
      if (route.path.endsWith('check')) await beforePlay();
      // On a dead line the route's own handler doesn't run, so the service's data stays as it was.
      return isLineDead ? { isCutOff: true } : route.handle(request);
    },
  })),
});
const toast = jest.spyOn(Toast, 'show');

// The service and the toast spy are shared by all tests, so data, recorded requests and calls must
// not carry over.
beforeEach(() => {
  beforePlay = () => undefined;
  toast.mockReset().mockReturnValue();
  service.current.memory.clear();
  service.current.requests.length = 0;
  signInAs('hong@example.com');
});

const open = () => renderStack('KavrinRun', KavrinRunScreen, undefined, { overlays: <PopupView /> });
const start = () => fireEvent.press(screen.getByRole('button', { name: '룰렛 돌리기' }));
/**
 * Counts every POST, so a change of the reminder counts as well as a play.
 */
const plays = () => service.current.requests.filter(({ method }) => method === 'POST').length;
const PRICE = /사용하여 룰렛을 1회 돌리기/;

test.each([
  ['since the screen was opened', true],
  ['since the free play was shown', false],
])(
  'while the server has been unreachable %s, a press shows no price, and the free play stays',
  async (_, isDeadFirst) => {
    isLineDead = isDeadFirst;
    await open();
    await settled();
    isLineDead = true;
    start();
    await waitFor(() => expect(toast).toHaveBeenCalledWith('다시 한번 시도해주세요.'));
    expect(screen.queryByText(PRICE)).toBeNull();
    expect(plays()).toBe(0);

    // Once the line is back, the same press must win without a price, which shows that the failed
    // attempt didn't use up the free play.
    isLineDead = false;
    await settled();
    start();
    await screen.findByText('당첨!');
  },
);

test.each<[string, number, () => unknown]>([
  ['nothing', 1, () => undefined],
  ['an hour in the background', 0, () => jest.setSystemTime(Date.now() + 3_600_000)],
  ['another screen', 0, () => navigate('Setting')],
  ['another member', 0, () => store.dispatch(successLoginAction(sessionOf('linked@example.com')))],
])('with %s while the wheel turns, a play is sent %i times', async (_, count, come) => {
  await open();
  await settled();
  // Fake timers must be in place before the press, so that the test controls the timers it starts.
  // `setSystemTime` needs them too.
  jest.useFakeTimers();
  start();
  await settled();
  // The interruption comes after the press but before the clock advances, so the wheel is still
  // turning.
  act(() => void come());
  await act(() => jest.advanceTimersByTimeAsync(1500));
  jest.useRealTimers();
  await settled();
  expect(plays()).toBe(count);
});

test('a user who leaves and returns while the free play is being sent sees the price of the next one', async () => {
  let carryOut: () => void;
  const isSent = new Promise<void>((resolve) => {
    beforePlay = () => {
      resolve();
      return new Promise<void>((goOn) => (carryOut = goOn));
    };
  });
  await open();
  await settled();
  start();
  // `carryOut` gets its value only when the service receives the play, so the test must wait for
  // that before it can call it.
  await act(() => isSent);
  act(() => navigate('Setting'));
  act(() => navigationRef.goBack());
  start();
  // The play is still being sent. If the screen requested the status now, it would offer the free play again.
  for (const _ of [1, 2]) await act(() => fetchRunHistory().then(() => undefined));
  // Lets the service finish the first play. The second press then finds the free play used and
  // shows the price.
  await act(async () => carryOut());
  await screen.findByText(PRICE);
  expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^\d+ P 당첨!$/));
  expect(plays()).toBe(1);
});

test('the win popup offers the reminder only while it is off, also if it was switched during the play', async () => {
  const offer = () => screen.queryByText('매일 10시마다 카브린가 알려드릴게요!');
  // Switches the reminder on while the play is being handled, so the popup must notice a change
  // made after the press.
  beforePlay = () => saveReminder(true);
  await open();
  await settled();
  start();
  await screen.findByText('당첨!');
  expect(offer()).toBeNull();
  await act(() => saveReminder(false));
  await waitFor(() => expect(offer()).toBeOnTheScreen());
  await act(() => saveReminder(true));
  await waitFor(() => expect(offer()).toBeNull());

  // The hidden checkbox still counts as ticked. Closing the popup must send nothing, because the
  // reminder is already on.
  const sent = plays();
  fireEvent.press(screen.getByText('확인'));
  await settled();
  expect(plays()).toBe(sent);
});
