/*
 * Mounts the hook in a navigation stack and drives it with a fake clock, `onlineManager` and
 * `AppState`, counting the calls of one shared `retry` mock. In the first test the counts add up
 * from step to step, so its order matters. The second mounts the component only after the line is
 * back, as happens when a request fails late.
 */
import { onlineManager } from '@tanstack/react-query';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useReducer } from 'react';
import { AppState, Text } from 'react-native';

import { renderStack } from '@test/renderStack';

import { navigate, navigateGoBack } from './navigation';
import { useWhenOnlineAgain } from './useWhenOnlineAgain';

const retry = jest.fn();

function Screen() {
  useWhenOnlineAgain(retry);
  return null;
}

const setOnline = (isOnline: boolean) => act(() => onlineManager.setOnline(isOnline));
/** Longer than a line has to last. */
const wait = () => act(() => jest.advanceTimersByTime(5000));

afterEach(() => {
  retry.mockClear();
  jest.useRealTimers();
  jest.restoreAllMocks();
  onlineManager.setOnline(true);
});

test('each loss of the line has one retry, once that is back to stay and the screen and the app are in front', async () => {
  await renderStack('MyPoint', Screen);
  jest.useFakeTimers();
  wait();
  expect(retry).not.toHaveBeenCalled();

  // No time passes between these changes. Each one clears the timer before it, so a single timer
  // of 1000 ms is left for `wait` to reach.
  for (let flicker = 0; flicker < 5; flicker += 1) {
    setOnline(false);
    setOnline(true);
  }
  expect(retry).not.toHaveBeenCalled();
  wait();
  expect(retry).toHaveBeenCalledTimes(1);

  // Behind `Invite` the loss is only noted in the hook's ref. Going back runs the effect again,
  // which then starts the timer.
  act(() => navigate('Invite'));
  setOnline(false);
  setOnline(true);
  wait();
  expect(retry).toHaveBeenCalledTimes(1);
  act(() => navigateGoBack());
  wait();
  expect(retry).toHaveBeenCalledTimes(2);

  const { currentState } = AppState;
  AppState.currentState = 'background';
  setOnline(false);
  setOnline(true);
  wait();
  expect(retry).toHaveBeenCalledTimes(2);
  AppState.currentState = currentState;
  act(() => jest.mocked(AppState.addEventListener).mock.lastCall![1]('active'));
  wait();
  expect(retry).toHaveBeenCalledTimes(3);
});

test.each([
  [3000, 1],
  [20_000, 0],
])(
  'what fails %i ms after the return of the line has %i retries, and none when that fails',
  async (late, count) => {
    function Loading() {
      const [failures, fail] = useReducer((before: number) => before + 1, 0);
      return (
        <>
          <Text onPress={fail}>fail</Text>
          {failures > 0 && <Screen key={failures} />}
        </>
      );
    }
    await renderStack('MyPoint', Loading);
    jest.useFakeTimers();
    setOnline(false);
    setOnline(true);
    act(() => jest.advanceTimersByTime(late));
    // With 3000, the second failure comes at 8000 ms, still within the 15,000. The new `key` gives
    // it a fresh ref, so only the screen's entry in `lineReturn.triedOn` prevents another retry.
    for (const _ of ['late', 'again']) {
      fireEvent.press(screen.getByText('fail'));
      wait();
      expect(retry).toHaveBeenCalledTimes(count);
    }
  },
);
