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

/** If a finger moves more than this many pixels to the side, the touch is a swipe, and no tap. */
const MIN_SWIPE_DISTANCE = 8;
/** Only a swipe over more than this many pixels shows another slide. */
const MIN_PAGE_CHANGE_DISTANCE = 40;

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

/** A carousel without an end: after the last slide, the first one follows again. */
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
  /** Returns which slide a page shows. With three slides, the pages 0, 3 and -3 show the first one. */
  const getSlideIndex = (page: number) => ((page % slides.length) + slides.length) % slides.length;
  const [width, setWidth] = useState(0);
  /** The visible page. With three slides, page 3 follows page 2, and shows the first slide again. */
  const [page, setPage] = useState(0);
  /** The current position, in pages. During a swipe from page 1 to page 2, it may be 1.5. */
  const [position] = useState(() => new Animated.Value(0));
  const touch = useRef({ x: 0, y: 0, isSwipe: false });

  function showPage(newPage: number): void {
    setPage(newPage);
    Animated.timing(position, { toValue: newPage, duration: 250, useNativeDriver: !isWeb }).start();
  }

  useEffect(() => {
    if (!isAutoplay) return undefined;
    const timer = setTimeout(() => showPage(page + 1), speed * 1000);
    return () => clearTimeout(timer);
  });

  /** Returns how far the finger has moved to the left since the touch began. */
  const getSwipeDistance = ({ nativeEvent }: GestureResponderEvent) => touch.current.x - nativeEvent.pageX;

  function handleTouchStart({ nativeEvent }: GestureResponderEvent): boolean {
    touch.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, isSwipe: false };
    // The touch may be a tap. Leave it to the `Pressable` inside.
    return false;
  }

  /** Runs when the finger moves. Returns true if the touch is a swipe. The `Pressable` inside gets no tap then. */
  function detectSwipe(event: GestureResponderEvent): boolean {
    const horizontalDistance = Math.abs(getSwipeDistance(event));
    const verticalDistance = Math.abs(touch.current.y - event.nativeEvent.pageY);
    const isHorizontal = horizontalDistance > Math.max(MIN_SWIPE_DISTANCE, verticalDistance);
    if (slides.length > 1 && isHorizontal) touch.current.isSwipe = true;
    return touch.current.isSwipe;
  }

  function finishSwipe(event: GestureResponderEvent): void {
    const distance = getSwipeDistance(event);
    const isLongSwipe = Math.abs(distance) > MIN_PAGE_CHANGE_DISTANCE;
    const neighbourPage = distance > 0 ? page + 1 : page - 1;
    showPage(isLongSwipe ? neighbourPage : page);
  }

  function handlePress(): void {
    // With a mouse, this also runs after a swipe.
    if (!touch.current.isSwipe) handleSlideClick?.();
    touch.current.isSwipe = false;
  }

  return (
    <View
      style={[styles.frame, isWeb && browserStyle, { height }]}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponderCapture={handleTouchStart}
      onMoveShouldSetResponderCapture={detectSwipe}
      onResponderMove={(event) => position.setValue(page + getSwipeDistance(event) / (width || 1))}
      onResponderRelease={finishSwipe}
      onResponderTerminationRequest={() => false}
      onResponderTerminate={() => showPage(page)}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`사진 ${slides.length}장 중 ${getSlideIndex(page) + 1}번째`}
        disabled={!handleSlideClick}
        style={StyleSheet.absoluteFill}
        onPress={handlePress}
      >
        {[page - 1, page, page + 1].map((renderedPage) => {
          const translateX = position.interpolate({
            inputRange: [renderedPage, renderedPage + 1],
            outputRange: [0, -width],
          });
          return (
            <Animated.View key={renderedPage} style={[styles.slide, { transform: [{ translateX }] }]}>
              {slides[getSlideIndex(renderedPage)]}
            </Animated.View>
          );
        })}
      </Pressable>
      <View style={styles.dots}>
        {slides.map((_, slide) => (
          <View
            key={slide}
            style={[
              styles.dot,
              dotStyle,
              slide === getSlideIndex(page) && [styles.activeDot, activeDotStyle],
            ]}
          />
        ))}
      </View>
    </View>
  );
}

/** Tells the browser to leave horizontal swipes to the carousel. */
const browserStyle = { touchAction: 'pan-y', userSelect: 'none' } as ViewStyle;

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
