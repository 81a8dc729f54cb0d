import { useEffect, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewInstance } from 'react-native';

type Pages = { pageCount: number; width: number; speed: number };

/** Turns the pages of a strip by themselves, from the last back to the first, but not under a finger. */
export function useAutoplay({ pageCount, width, speed }: Pages) {
  const strip = useRef<ScrollViewInstance>(null);
  const page = useRef(0);
  const isTouched = useRef(false);

  useEffect(() => {
    if (pageCount < 2) return;
    const timer = setInterval(() => {
      if (isTouched.current) return;
      const nextPage = (page.current + 1) % pageCount;
      strip.current?.scrollTo({ x: nextPage * width, animated: true });
    }, speed * 1000);
    return () => clearInterval(timer);
  }, [pageCount, width, speed]);

  return {
    ref: strip,
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      page.current = Math.round(nativeEvent.contentOffset.x / width);
    },
    // On an unfolded phone every page begins elsewhere.
    onContentSizeChange: () => strip.current?.scrollTo({ x: page.current * width, animated: false }),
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
