import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { Animated, Keyboard, View, type ScrollViewInstance } from 'react-native';

import { useScreenSize } from '@/ui/layout/useScreenSize';

import type { TabPagerProps, TabRoute } from './types';

/**
 * The pager of phones for tabs inside a scrolling screen. It is as high as its tallest page. The usual pager,
 * `react-native-tab-view`, needs a fixed height.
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
  const pages = useRef<ScrollViewInstance>(null);
  const [initialOffset] = useState({ x: index * width, y: 0 });
  const [offset] = useState(() => new Animated.Value(initialOffset.x));
  const previousIndex = useRef(index);
  /** True from the beginning of a swipe until the pages have stopped. */
  const isSwiped = useRef(false);
  const contentWidth = useRef(routes.length * width);
  // The current page is rendered first, and the other pages after that.
  const hasAllPages = useDeferredValue(true, false);

  useEffect(() => {
    if (previousIndex.current === index) return;
    previousIndex.current = index;
    // The user may have tapped a tab while the pages were still moving after a swipe. The end of that movement must not
    // select another tab.
    isSwiped.current = false;
    Keyboard.dismiss();
    pages.current?.scrollTo({ x: index * width });
  }, [index, width]);

  /** Scrolls to the current page again if the pages have a new width, for example when the user unfolds a phone. */
  function handleContentSizeChange(newContentWidth: number): void {
    if (newContentWidth === contentWidth.current) return;
    contentWidth.current = newContentWidth;
    pages.current?.scrollTo({ x: index * width, animated: false });
  }

  return (
    <View style={style}>
      {renderTabBar({
        position: Animated.divide(offset, width),
        jumpTo: (key) => onIndexChange(routes.findIndex((route) => route.key === key)),
      })}
      <Animated.ScrollView
        ref={pages}
        horizontal
        pagingEnabled
        bounces={false}
        scrollEnabled={swipeEnabled}
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentOffset={initialOffset}
        onContentSizeChange={handleContentSizeChange}
        scrollEventThrottle={1}
        onScroll={Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], {
          useNativeDriver: true,
        })}
        onScrollBeginDrag={() => {
          isSwiped.current = true;
        }}
        onMomentumScrollEnd={({ nativeEvent }) => {
          const reachedIndex = Math.round(nativeEvent.contentOffset.x / width);
          if (isSwiped.current && reachedIndex !== index) onIndexChange(reachedIndex);
          isSwiped.current = false;
        }}
      >
        {routes.map((route, position) => (
          <View key={route.key} style={{ width }} aria-hidden={position !== index}>
            {(hasAllPages || position === index) && renderScene({ route })}
          </View>
        ))}
      </Animated.ScrollView>
    </View>
  );
}
