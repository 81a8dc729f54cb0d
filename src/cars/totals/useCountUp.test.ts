/*
 * Checks the step sizes of the count as a pure calculation, and then the hook with fake timers.
 */
import { act, renderHook } from '@testing-library/react-native';

import { getNextAnimatedNumber, useCountUp } from './useCountUp';

const times = (count: number, step: number) => Array<number>(count).fill(step);

// For 12,345, one percent is 123. Nineteen such steps lead from 10,000 to 12,337, and the
// remaining 8 are counted one by one. Totals up to 10,000 give no steps.
test.each([
  [9_999, []],
  [10_000, []],
  [12_345, [...times(19, 123), ...times(8, 1)]],
  [1_234_567, [...times(99, 12_345), ...times(2, 1000), ...times(4, 100), 10, 1, 1]],
])('the steps from 10,000 to %i', (total, expected) => {
  const steps: number[] = [];
  for (
    let count = 10_000;
    getNextAnimatedNumber(count, total) !== count;
    count = getNextAnimatedNumber(count, total)
  ) {
    steps.push(getNextAnimatedNumber(count, total) - count);
  }
  expect(steps).toEqual(expected);
});

test('the count waits for its total, grows with every interval and stops its timer at the end', () => {
  jest.useFakeTimers();
  const started = jest.spyOn(globalThis, 'setInterval');
  const stopped = jest.spyOn(globalThis, 'clearInterval');
  const wait = (milliseconds: number) => act(() => void jest.advanceTimersByTime(milliseconds));
  const { result, rerender } = renderHook((total?: number) => useCountUp(total, 5));
  wait(100);
  expect(result.current).toBe(10_000);
  // Two intervals of 5 ms pass in the next 10 ms, so the count grows by 2 × 123 to 10,246.
  rerender(12_345);
  wait(10);
  expect(result.current).toBe(10_246);
  wait(1000);
  expect(result.current).toBe(12_345);
  // Each timer ID that `setInterval` returned must also have been passed to `clearInterval`.
  expect(stopped.mock.calls.flat()).toEqual(started.mock.results.map(({ value }) => value));
  jest.restoreAllMocks();
  jest.useRealTimers();
});
