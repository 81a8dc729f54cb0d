import { Children, useEffect, useRef, useState, type ReactNode } from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type ViewStyle,
} from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';

/** How far a finger moves sideways before it swipes, and before the swipe turns the page. */
const SWIPE_START = 8;
const PAGE_TURN = 40;

type Props = {
  height?: number;
  isAutoplay?: boolean;
  /** Seconds between two slides. */
  speed?: number;
  dotStyle?: ViewStyle;
  activeDotStyle?: ViewStyle;
  handleSlideClick?: () => void;
  children: ReactNode;
};

/** A carousel without an end: pages count on in both directions, and each shows the slide of its remainder. */
export function ImageSwiper({
  height = 200,
  isAutoplay = false,
  speed = 2,
  dotStyle,
  activeDotStyle,
  handleSlideClick,
  children,
}: Props) {
  const slides = Children.toArray(children);
  const slideOf = (page: number) => ((page % slides.length) + slides.length) % slides.length;
  const [width, setWidth] = useState(0);
  const [page, setPage] = useState(0);
  const [offset] = useState(() => new Animated.Value(0));
  const touch = useRef({ x: 0, y: 0, isSwipe: false });

  function turnTo(next: number): void {
    setPage(next);
    Animated.timing(offset, { toValue: next, duration: 250, useNativeDriver: !isWeb }).start();
  }

  useEffect(() => {
    if (!isAutoplay) return undefined;
    const timer = setTimeout(() => turnTo(page + 1), speed * 1000);
    return () => clearTimeout(timer);
  });

  const distanceOf = ({ nativeEvent }: GestureResponderEvent) => touch.current.x - nativeEvent.pageX;

  function notePress({ nativeEvent }: GestureResponderEvent): boolean {
    touch.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, isSwipe: false };
    return false;
  }

  function takeSwipe(event: GestureResponderEvent): boolean {
    const upright = Math.abs(touch.current.y - event.nativeEvent.pageY);
    touch.current.isSwipe ||=
      slides.length > 1 && Math.abs(distanceOf(event)) > Math.max(SWIPE_START, upright);
    return touch.current.isSwipe;
  }

  function release(event: GestureResponderEvent): void {
    const distance = distanceOf(event);
    turnTo(Math.abs(distance) > PAGE_TURN ? page + Math.sign(distance) : page);
  }

  function press(): void {
    // A mouse clicks at the end of a swipe too.
    if (!touch.current.isSwipe) handleSlideClick?.();
    touch.current.isSwipe = false;
  }

  return (
    <View
      style={[styles.frame, isWeb && ownsSideSwipes, { height }]}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponderCapture={notePress}
      onMoveShouldSetResponderCapture={takeSwipe}
      onResponderMove={(event) => offset.setValue(page + distanceOf(event) / (width || 1))}
      onResponderRelease={release}
      onResponderTerminationRequest={() => false}
      onResponderTerminate={() => turnTo(page)}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`사진 ${slides.length}장 중 ${slideOf(page) + 1}번째`}
        disabled={!handleSlideClick}
        style={StyleSheet.absoluteFill}
        onPress={press}
      >
        {[page - 1, page, page + 1].map((shown) => {
          const translateX = offset.interpolate({ inputRange: [shown, shown + 1], outputRange: [0, -width] });
          return (
            <Animated.View key={shown} style={[styles.slide, { transform: [{ translateX }] }]}>
              {slides[slideOf(shown)]}
            </Animated.View>
          );
        })}
      </Pressable>
      <View style={styles.dots}>
        {slides.map((_, slide) => (
          <View
            key={slide}
            style={[styles.dot, dotStyle, slide === slideOf(page) && [styles.activeDot, activeDotStyle]]}
          />
        ))}
      </View>
    </View>
  );
}

const ownsSideSwipes = { touchAction: 'pan-y', userSelect: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  frame: { borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.base.grey100 },
  slide: { position: 'absolute', width: '100%', height: '100%', pointerEvents: 'none' },
  dots: {
    position: 'absolute',
    bottom: 15,
    width: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 6,
    pointerEvents: 'none',
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: Colors.base.white, opacity: 0.33 },
  activeDot: { opacity: 1 },
});
