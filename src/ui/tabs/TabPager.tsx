import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Keyboard, StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { clipOverflow } from '@/ui/layout/clipped';

import type { TabPagerProps, TabRoute } from './types';

/** The pages move only after the finger has moved this far sideways, in pixels. */
const MIN_SWIPE_LENGTH = 12;
/** A swipe that is shorter than half a page shows the next page only if it is faster than this, in pixels per ms. */
const QUICK_SWIPE_SPEED = 0.15;

/** Returns the position of the finger or the mouse, and the current time in milliseconds. */
const getTouchPoint = ({ nativeEvent }: GestureResponderEvent) => ({
  x: nativeEvent.pageX,
  y: nativeEvent.pageY,
  time: performance.now(),
});

/** The pager for browsers. The pages stand side by side, and the user can swipe between them. */
export function TabPager<Route extends TabRoute>({
  routes,
  index,
  onIndexChange,
  swipeEnabled = true,
  style,
  renderTabBar,
  renderScene,
}: TabPagerProps<Route>) {
  /** The index of the visible page. It has decimals while the pages move. */
  const [position] = useState(() => new Animated.Value(index));
  const [isSwiping, setIsSwiping] = useState(false);
  const [hasAllPages, setHasAllPages] = useState(false);
  /** Where the touch began, where the finger is now, and its speed. The speed is positive towards the next page. */
  const touch = useRef({ start: { x: 0, y: 0, time: 0 }, latest: { x: 0, y: 0, time: 0 }, speed: 0 });
  const pageWidth = useRef(1);
  const lastIndex = routes.length - 1;

  // The current page is rendered first, and the other pages after that.
  useEffect(() => {
    const timer = setTimeout(() => setHasAllPages(true));
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => Keyboard.dismiss(), [index]);

  useEffect(() => {
    if (isSwiping) return;
    const slide = Animated.timing(position, {
      toValue: index,
      duration: 250,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    });
    slide.start();
    return () => slide.stop();
  }, [index, isSwiping, position]);

  function showPage(newIndex: number): void {
    const isOtherPage = newIndex !== index && routes[newIndex] !== undefined;
    if (isOtherPage) onIndexChange(newIndex);
  }

  /** Stores where a touch begins. */
  function startTouch(event: GestureResponderEvent): boolean {
    const point = getTouchPoint(event);
    touch.current = { start: point, latest: point, speed: 0 };
    return false; // The page gets the touch, which may be a tap on a button.
  }

  /** True if the finger moves sideways, and there is a page in that direction. */
  function isSwipeToOtherPage(event: GestureResponderEvent): boolean {
    const { x, y } = getTouchPoint(event);
    const { start } = touch.current;
    const distanceToRight = x - start.x;
    const verticalDistance = Math.abs(y - start.y);
    const isSideways = Math.abs(distanceToRight) >= Math.max(MIN_SWIPE_LENGTH, 2 * verticalDistance);
    // A swipe to the right shows the previous page, a swipe to the left the next one.
    const hasPageThere = distanceToRight > 0 ? index > 0 : index < lastIndex;
    return swipeEnabled && isSideways && hasPageThere;
  }

  /** Returns how far the finger has moved the pages. 0.5 is half a page towards the next one. */
  const getSwipedPages = () => (touch.current.start.x - touch.current.latest.x) / pageWidth.current;

  /** Moves the pages together with the finger. */
  function continueSwipe(event: GestureResponderEvent): void {
    const point = getTouchPoint(event);
    const previous = touch.current.latest;
    // A finger that moves to the left shows the next page, so its speed is positive.
    touch.current.speed = (previous.x - point.x) / Math.max(point.time - previous.time, 1);
    touch.current.latest = point;
    position.setValue(Math.min(Math.max(index + getSwipedPages(), 0), lastIndex));
  }

  /** Shows the next or the previous page if the swipe was long or quick. Otherwise the current page slides back. */
  function endSwipe(): void {
    const swipedPages = getSwipedPages();
    const direction = Math.sign(swipedPages);
    const isLong = Math.abs(swipedPages) > 0.5;
    const isQuick = touch.current.speed * direction > QUICK_SWIPE_SPEED;
    if (isLong || isQuick) showPage(index + direction);
    setIsSwiping(false);
  }

  // The widths are in per cent. Measured widths would be 0 while another screen covers this one.
  const translateX = position.interpolate({
    inputRange: [0, routes.length || 1],
    outputRange: ['0%', '-100%'],
  });

  return (
    <View
      style={[styles.frame, style]}
      onLayout={({ nativeEvent: { layout } }) => {
        // A covered screen has the width 0.
        if (layout.width > 0) pageWidth.current = layout.width;
      }}
    >
      {renderTabBar({ position, jumpTo: (key) => showPage(routes.findIndex((route) => route.key === key)) })}
      <Animated.View
        style={[styles.track, { width: `${routes.length * 100}%`, transform: [{ translateX }] }]}
        onStartShouldSetResponderCapture={startTouch}
        onMoveShouldSetResponderCapture={isSwipeToOtherPage}
        onMoveShouldSetResponder={isSwipeToOtherPage}
        onResponderGrant={() => setIsSwiping(true)}
        onResponderMove={continueSwipe}
        onResponderRelease={endSwipe}
        onResponderTerminate={endSwipe}
      >
        {routes.map((route, pageIndex) => (
          <View
            key={route.key}
            style={[styles.page, isSwiping && styles.swiping]}
            aria-hidden={pageIndex !== index}
            // `inert` prevents that the Tab key focuses a button of a hidden page. The browser would scroll to it.
            {...{ inert: pageIndex !== index }}
          >
            {(hasAllPages || pageIndex === index) && renderScene({ route })}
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
  // If the user swipes with the mouse, the end of the swipe must not be a click on the button under the mouse.
  swiping: { pointerEvents: 'none' },
});
