/*
 * Drives the overlay through the global `LoadingOverlay` object, as app code does, while the
 * mounted view reacts under a fake clock.
 */
import { act, render, screen } from '@testing-library/react-native';

import { LoadingOverlay, LoadingOverlayView } from './LoadingOverlay';

beforeEach(() => {
  jest.useFakeTimers();
  render(<LoadingOverlayView />);
});
afterEach(() => jest.useRealTimers());

const pass = (time: number) => act(() => jest.advanceTimersByTime(time));
const isShown = () => screen.queryByRole('progressbar') !== null;

test('a result closes the overlay 700 ms after the last update', () => {
  act(() => LoadingOverlay.show());
  pass(60_000);
  act(() => LoadingOverlay.update({ status: 'success' }));
  pass(300);
  // The second update restarts the 700 ms. Counted from the first one, the overlay would already
  // be gone at 300 + 699 = 999 ms.
  act(() => LoadingOverlay.update({ status: 'fail' }));
  pass(699);
  expect(isShown()).toBe(true);
  pass(1);
  expect(isShown()).toBe(false);
});

test('a new call of show cancels the pending close after a result', () => {
  act(() => LoadingOverlay.update({ status: 'success' }));
  pass(300);
  act(() => LoadingOverlay.show());
  // Far beyond 700 ms, so a timer left over from `update` would have closed the overlay.
  pass(10_000);
  expect(isShown()).toBe(true);
  act(() => LoadingOverlay.close());
  expect(isShown()).toBe(false);
});
