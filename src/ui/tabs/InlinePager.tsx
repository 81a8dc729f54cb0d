import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { Animated, Keyboard, View, type ScrollViewInstance } from 'react-native';

import { useScreenSize } from '@/ui/layout/useScreenSize';

import type { TabPagerProps, TabRoute } from './types';

/**
 * A phone's pages within a page that scrolls. The system's own pager has only the height that it is given; this row
 * is as high as its tallest page.
 */
export function InlinePager<Route extends TabRoute>({
  routes,
  index,
  onIndexChange,
  swipeEnabled,
  isPadding,
  style,
  renderTabBar,
  renderScene,
}: TabPagerProps<Route>) {
  const { width } = useScreenSize(isPadding);
  const row = useRef<ScrollViewInstance>(null);
  const [start] = useState({ x: index * width, y: 0 });
  const [offset] = useState(() => new Animated.Value(start.x));
  const shownIndex = useRef(index);
  const isSwiped = useRef(false);
  const contentWidth = useRef(routes.length * width);
  // The page in front does not wait for the others.
  const hasAllPages = useDeferredValue(true, false);

  useEffect(() => {
    if (shownIndex.current === index) return;
    shownIndex.current = index;
    // A tap on a tab overtakes a swipe that has not come to rest.
    isSwiped.current = false;
    Keyboard.dismiss();
    row.current?.scrollTo({ x: index * width });
  }, [index, width]);

  /** On an unfolded phone every page begins elsewhere. Android can scroll there only when it has laid them out. */
  function followPages(laidOutWidth: number): void {
    if (laidOutWidth === contentWidth.current) return;
    contentWidth.current = laidOutWidth;
    row.current?.scrollTo({ x: index * width, animated: false });
  }

  return (
    <View style={style}>
      {renderTabBar({
        position: Animated.divide(offset, width),
        jumpTo: (key) => onIndexChange(routes.findIndex((route) => route.key === key)),
      })}
      <Animated.ScrollView
        ref={row}
        horizontal
        pagingEnabled
        bounces={false}
        scrollEnabled={swipeEnabled}
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentOffset={start}
        onContentSizeChange={followPages}
        scrollEventThrottle={1}
        onScroll={Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], {
          useNativeDriver: true,
        })}
        onScrollBeginDrag={() => (isSwiped.current = true)}
        onMomentumScrollEnd={({ nativeEvent }) => {
          const next = Math.round(nativeEvent.contentOffset.x / width);
          if (isSwiped.current && next !== index) onIndexChange(next);
          isSwiped.current = false;
        }}
      >
        {routes.map((route, place) => (
          <View key={route.key} style={{ width }} aria-hidden={place !== index}>
            {(hasAllPages || place === index) && renderScene({ route })}
          </View>
        ))}
      </Animated.ScrollView>
    </View>
  );
}
