import { useEffect, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewInstance } from 'react-native';

type Options = {
  pageCount: number;
  /** The width of a page. */
  pageWidth: number;
  /** Seconds from one page to the next. */
  secondsPerPage: number;
};

/**
 * Scrolls a horizontal list of pages automatically. After the last page it starts again, and it pauses while the user
 * touches the list. Returns the props for the `ScrollView`.
 */
export function useAutoplay({ pageCount, pageWidth, secondsPerPage }: Options) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const page = useRef(0);
  const isTouched = useRef(false);

  useEffect(() => {
    if (pageCount < 2) return;
    const timer = setInterval(() => {
      if (isTouched.current) return;
      const nextPage = (page.current + 1) % pageCount;
      scrollView.current?.scrollTo({ x: nextPage * pageWidth, animated: true });
    }, secondsPerPage * 1000);
    return () => clearInterval(timer);
  }, [pageCount, pageWidth, secondsPerPage]);

  return {
    ref: scrollView,
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      page.current = Math.round(nativeEvent.contentOffset.x / pageWidth);
    },
    // When the user rotates or unfolds the phone, the pages get another width. Scroll to the current page again.
    onContentSizeChange: () => scrollView.current?.scrollTo({ x: page.current * pageWidth, animated: false }),
    onTouchStart: () => {
      isTouched.current = true;
    },
    onTouchEnd: () => {
      isTouched.current = false;
    },
    onTouchCancel: () => {
      isTouched.current = false;
    },
  };
}
