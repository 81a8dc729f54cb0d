/*
 * Checks what the user sees while the script of a `lazyScreen` loads, fails or takes too long, on
 * phones and in browsers. The tests pass in their own `load` function, which rejects once or
 * returns a promise that stays open until the test calls `arrive`. Fake timers then move the clock
 * to the time limit, and the text on the screen shows which state was reached.
 */
import { onlineManager } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import * as platformFlags from '@/core/config/platformFlags';
import { errorReporter } from '@/platform/errorReporter';

import { lazyScreen } from './lazyScreen';
import * as missingScript from './missingScript';

jest.mock('@/core/analytics/eventLog');
// A plain object with a writable `isWeb` lets the browser tests switch the flag with
// `replaceProperty`. `restoreAllMocks` sets it back to false.
jest.mock('@/core/config/platformFlags', () => ({ __esModule: true, isWeb: false }));

afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

const loaded = { default: () => <Text>화면</Text> };
const LOST = '현재 접속이 원활하지 않아요..';

test('on a phone, a screen that cannot be loaded is reported as a crash, and can be tried again', async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const failure = new TypeError('undefined is not a function');
  // Only the first call rejects. The press on the button below calls `load` again and gets the
  // screen.
  const load = jest.fn(async () => loaded).mockRejectedValueOnce(failure);
  const Screen = lazyScreen(load);
  render(<Screen />);

  await screen.findByText('시스템 오류가 발생했습니다.');
  // Comparing the whole list of calls also proves that the failure is reported just once.
  expect(report.mock.calls).toEqual([[failure, { level: 'fatal' }]]);

  fireEvent.press(screen.getByRole('button'));
  await screen.findByText('화면');
});

test('in a browser, an error appears if the script takes too long, and the screen opens when it has loaded', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  jest.useFakeTimers();
  // Does nothing until `load` runs. Each call of `load` then puts the `resolve` of its own promise
  // here, so `arrive` finishes the latest attempt.
  let arrive = (_: typeof loaded) => {};
  const Screen = lazyScreen(() => new Promise<typeof loaded>((resolve) => (arrive = resolve)));
  render(<Screen />);
  await act(() => jest.advanceTimersByTimeAsync(9000));
  expect(screen.queryByText(LOST)).toBeNull();
  // 9000 + 1000 ms: the error is absent after 9 seconds and present after 10.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.getByText(LOST)).toBeOnTheScreen();
  await act(async () => arrive(loaded));
  expect(screen.getByText('화면')).toBeOnTheScreen();
});

test('in a browser, the page is reloaded only while the user still waits for the screen', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  jest.useFakeTimers();
  const loadAnew = jest.spyOn(missingScript, 'reloadForMissingScript').mockResolvedValue();
  let arrive = (_: typeof loaded) => {};
  const Screen = lazyScreen(() => new Promise<typeof loaded>((resolve) => (arrive = resolve)));
  // Lets two attempts run out of time: the first 10 seconds bring up the button, the press starts
  // another attempt, and the next 10 seconds lead to the reload. `change` happens after that, so
  // the returned answer shows whether the callback given to `reloadForMissingScript` notices it.
  async function isAwaited(change = () => {}) {
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    fireEvent.press(screen.getByRole('button'));
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    await act(async () => change());
    return loadAnew.mock.lastCall![0]();
  }
  const { unmount } = render(<Screen />);
  expect(await isAwaited()).toBe(true);
  expect(await isAwaited(unmount)).toBe(false);
  render(<Screen />);
  expect(await isAwaited(() => arrive(loaded))).toBe(false);
});

test('in a browser, a screen that could not be loaded opens when the device is online again', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  jest.useFakeTimers();
  const load = jest.fn(async () => loaded).mockRejectedValueOnce(new Error('The line is dead.'));
  const Screen = lazyScreen(load);
  render(<Screen />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.getByText(LOST)).toBeOnTheScreen();
  // The manager tells its listeners only about changes, and it starts as online. Without going
  // offline first, setting true would have no effect.
  await act(async () => [false, true].forEach((isOnline) => onlineManager.setOnline(isOnline)));
  expect(screen.getByText('화면')).toBeOnTheScreen();
});

test('in a browser, the error appears at once if the preloading has already taken too long', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  jest.useFakeTimers();
  let arrive = (_: typeof loaded) => {};
  const Screen = lazyScreen(() => new Promise<typeof loaded>((resolve) => (arrive = resolve)));
  const preloading = Screen.preload();
  await jest.advanceTimersByTimeAsync(10_000);
  // The script has not arrived yet, so this line also proves that `preload` stops waiting after 10
  // seconds.
  await preloading;
  render(<Screen />);
  expect(screen.getByText(LOST)).toBeOnTheScreen();
  await act(async () => arrive(loaded));
  expect(screen.getByText('화면')).toBeOnTheScreen();
});

test('a tab loads its script again when it is shown, if the script has failed while the tab was hidden', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  const load = jest.fn(async () => loaded).mockRejectedValueOnce(new Error('offline'));
  const Tab = lazyScreen<{ isShown: boolean }>(load as never);
  render(<Tab isShown={false} />);
  await screen.findByText(LOST);
  screen.rerender(<Tab isShown />);
  // Checked right after the new render, without waiting: the error must go before the second load
  // has finished.
  expect(screen.queryByText(LOST)).toBeNull();
  await screen.findByText('화면');
});
