/*
 * Drives the scroll button and the hooks with invented offsets and keyboard events, and checks
 * what they return after every step. The keyboard events go through React Native's own emitter, so
 * the hook's real subscriptions are tested.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, ScrollView, Text } from 'react-native';

import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';

import { useIsMounted, useScrollDirection } from './scrollHooks';
import { ScrollToTopScrollView } from './ScrollToTopScrollView';

const scrollTo = (y: number) => ({ nativeEvent: { contentOffset: { x: 0, y } } });

// Distances count from the last accepted offset, not from the previous event. In the first row,
// 380 is ignored, so 320 is compared with 450. In the second, 25 is 15 above 40, which is enough
// without bounces, and 9 lies within the top zone of 10.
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
    return screen.queryByRole('button', { name: '맨 위로' }) !== null;
  });
  expect(seen).toEqual(isShown);
  expect(handleScroll).toHaveBeenCalledTimes(offsets.length);
});

test('the direction is the one in which the content moves', () => {
  const { result } = renderHook(useScrollDirection);
  const seen = [100, 100, 80, 0].map((y) => {
    act(() => result.current.onScroll(scrollTo(y) as Parameters<typeof result.current.onScroll>[0]));
    // `result.current` is read afresh, because each render returns a new object.
    return result.current.direction;
  });
  expect(seen).toEqual(['up', 'up', 'down', 'up']);
});

test('the keyboard covers the end of a list, also if the list opens while the keyboard is visible', () => {
  // This list is mounted before the keyboard opens, so it receives the event itself.
  const list = renderHook(useKeyboardOverlap);
  const move = (step: 'Show' | 'Hide', height: number) =>
    act(() => DeviceEventEmitter.emit(`keyboardDid${step}`, { endCoordinates: { height } }));
  move('Show', 291);
  // The second hook mounts after the event and has missed it, yet it must start with 291.
  expect([list, renderHook(useKeyboardOverlap)].map(({ result }) => result.current)).toEqual([291, 291]);
  // A floating keyboard has the height 0. Android subtracts the height of its navigation bar from that.
  move('Show', -48);
  expect(list.result.current).toBe(0);
  move('Hide', 0);
  expect(list.result.current).toBe(0);
});

test('a component is mounted from its second render on', () => {
  const seen: boolean[] = [];
  // The callback runs once per render, so the array records the value of each render.
  renderHook(() => seen.push(useIsMounted()));
  expect(seen).toEqual([false, true]);
});
