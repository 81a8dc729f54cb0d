/*
 * Feeds scroll offsets, keyboard events and renders into the scroll helpers, and compares the
 * results after each step with a full expected list. The button is tested through the real
 * `ScrollToTopScrollView`, the hooks on their own.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { Keyboard, Platform, ScrollView, Text, type KeyboardEvent } from 'react-native';

import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';

import { useIsMounted, useScrollDirection } from './scrollAids';
import { ScrollToTopScrollView } from './ScrollToTopScrollView';

const scrollTo = (y: number) => ({ nativeEvent: { contentOffset: { x: 0, y } } });

// With bounces, a movement counts from 100 pixels on: 380 is only 70 above 450, so nothing
// changes, but 320 is 130 above it and shows the button. At 60 the list counts as being at its
// top. Without bounces, the limit is 10.
test.each([
  [true, [50, 300, 450, 380, 320, 60], [false, false, false, false, true, false]],
  [false, [40, 25, 9], [false, true, false]],
])('with bounces %s the to-top button follows the offsets %j', (bounces, offsets, isShown) => {
  const handleScroll = jest.fn();
  render(
    <ScrollToTopScrollView bounces={bounces} onScroll={handleScroll}>
      <Text>내용</Text>
    </ScrollToTopScrollView>,
  );
  const seen = offsets.map((y) => {
    fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), scrollTo(y));
    // The hidden button is still mounted. The query misses it because it is `aria-hidden`.
    return screen.queryByRole('button', { name: '맨 위로' }) !== null;
  });
  expect(seen).toEqual(isShown);
  expect(handleScroll).toHaveBeenCalledTimes(offsets.length);
});

test('the direction is that of the content', () => {
  const { result } = renderHook(useScrollDirection);
  // The repeated 100 keeps the direction, and 0 gives 'up' although the offset falls.
  const seen = [100, 100, 80, 0].map((y) => {
    act(() => result.current.onScroll(scrollTo(y) as Parameters<typeof result.current.onScroll>[0]));
    return result.current.direction;
  });
  expect(seen).toEqual(['up', 'up', 'down', 'up']);
});

test.each([
  ['ios', 'Will'],
  ['android', 'Did'],
] as const)('on %s an open keyboard covers the end of a list', (system, moment) => {
  jest.replaceProperty(Platform, 'OS', system);
  const listeners = new Map<string, (event: KeyboardEvent) => void>();
  const remove = jest.fn();
  // Keeps each listener under its event name, so that the test can call it without a real
  // keyboard.
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    listeners.set(name, listener);
    return { remove } as unknown as ReturnType<typeof Keyboard.addListener>;
  });
  const { result, unmount } = renderHook(useKeyboardOverlap);
  const event = { endCoordinates: { height: 291 } } as KeyboardEvent;
  // If the hook listens to another event, nothing is called here, and the next expectation fails.
  act(() => listeners.get(`keyboard${moment}Show`)?.(event));
  expect(result.current).toBe(291);
  act(() => listeners.get(`keyboard${moment}Hide`)?.(event));
  expect(result.current).toBe(0);
  unmount();
  expect(remove).toHaveBeenCalledTimes(2);
  // This also restores `Platform.OS` for the tests that follow.
  jest.restoreAllMocks();
});

test('a component is mounted from its second render on', () => {
  const seen: boolean[] = [];
  renderHook(() => seen.push(useIsMounted()));
  expect(seen).toEqual([false, true]);
});
