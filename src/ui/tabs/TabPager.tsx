import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Keyboard, StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { clipOverflow } from '@/ui/layout/clipped';

import type { TabPagerProps, TabRoute } from './types';

/** A finger has to move this far sideways before the page follows it. */
const DEAD_ZONE = 12;
/** Points per millisecond from which a short swipe still turns the page. */
const FLICK_SPEED = 0.15;

const pointOf = ({ nativeEvent }: GestureResponderEvent) => ({
  x: nativeEvent.pageX,
  y: nativeEvent.pageY,
  time: performance.now(),
});

/**
 * Pages side by side, for browsers. They are laid out in per cent and not by measure: a covered screen measures 0
 * there, and a pager that went by that would unmount the pages and lose their state.
 */
export function TabPager<Route extends TabRoute>({
  routes,
  index,
  onIndexChange,
  swipeEnabled = true,
  style,
  renderTabBar,
  renderScene,
}: TabPagerProps<Route>) {
  const [position] = useState(() => new Animated.Value(index));
  const [isDragged, setIsDragged] = useState(false);
  const [hasAllPages, setHasAllPages] = useState(false);
  const drag = useRef({ start: { x: 0, y: 0, time: 0 }, last: { x: 0, y: 0, time: 0 }, speed: 0, width: 1 });
  const last = routes.length - 1;

  // The page in front does not wait for the others.
  useEffect(() => {
    const timer = setTimeout(() => setHasAllPages(true));
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => Keyboard.dismiss(), [index]);

  useEffect(() => {
    if (isDragged) return;
    const easing = Easing.out(Easing.cubic);
    const slide = Animated.timing(position, {
      toValue: index,
      duration: 250,
      easing,
      useNativeDriver: false,
    });
    slide.start();
    return () => slide.stop();
  }, [index, isDragged, position]);

  function turnTo(next: number): void {
    if (next !== index && routes[next]) onIndexChange(next);
  }

  function notePress(event: GestureResponderEvent): boolean {
    Object.assign(drag.current, { start: pointOf(event), last: pointOf(event), speed: 0 });
    return false;
  }

  function isSwipe(event: GestureResponderEvent): boolean {
    const { x, y } = pointOf(event);
    const sideways = x - drag.current.start.x;
    const isLevel = Math.abs(sideways) >= Math.max(DEAD_ZONE, 2 * Math.abs(y - drag.current.start.y));
    return swipeEnabled && isLevel && (sideways > 0 ? index > 0 : index < last);
  }

  const draggedPages = () => (drag.current.start.x - drag.current.last.x) / drag.current.width;

  function follow(event: GestureResponderEvent): void {
    const point = pointOf(event);
    const before = drag.current.last;
    drag.current.speed = (before.x - point.x) / Math.max(point.time - before.time, 1);
    drag.current.last = point;
    position.setValue(Math.min(Math.max(index + draggedPages(), 0), last));
  }

  function release(): void {
    const direction = Math.sign(draggedPages());
    if (Math.abs(draggedPages()) > 0.5 || drag.current.speed * direction > FLICK_SPEED)
      turnTo(index + direction);
    setIsDragged(false);
  }

  const translateX = position.interpolate({
    inputRange: [0, routes.length || 1],
    outputRange: ['0%', '-100%'],
  });

  return (
    <View
      style={[styles.frame, style]}
      onLayout={({ nativeEvent }) => (drag.current.width = nativeEvent.layout.width || drag.current.width)}
    >
      {renderTabBar({ position, jumpTo: (key) => turnTo(routes.findIndex((route) => route.key === key)) })}
      <Animated.View
        style={[styles.track, { width: `${routes.length * 100}%`, transform: [{ translateX }] }]}
        onStartShouldSetResponderCapture={notePress}
        onMoveShouldSetResponderCapture={isSwipe}
        onMoveShouldSetResponder={isSwipe}
        onResponderGrant={() => setIsDragged(true)}
        onResponderMove={follow}
        onResponderRelease={release}
        onResponderTerminate={release}
      >
        {routes.map((route, place) => (
          <View
            key={route.key}
            style={[styles.page, isDragged && styles.dragged]}
            aria-hidden={place !== index}
            // The keyboard's focus would drag a hidden page into view.
            {...{ inert: place !== index }}
          >
            {(hasAllPages || place === index) && renderScene({ route })}
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { ...clipOverflow, flex: 1 },
  track: { flex: 1, flexDirection: 'row' },
  page: { ...clipOverflow, flex: 1 },
  // A mouse that lets go of the page would click what it has held it by.
  dragged: { pointerEvents: 'none' },
});
