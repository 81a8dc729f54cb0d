/*
 * Wraps a `ScrollView` and lays a round button over it that leads back to the top. Each scroll
 * event goes through `handleScroll`, which turns the offset into a direction. The direction drives
 * one animated value, from which both the position and the opacity of the button follow. The
 * button stays mounted while hidden, so touch, keyboard focus and screen readers are switched off
 * separately.
 */
import { useEffect, useRef, useState, type ReactElement, type RefObject } from 'react';
import {
  Animated,
  Easing,
  Pressable,
  ScrollView,
  StyleSheet,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type RefreshControlProps,
  type ScrollViewProps,
} from 'react-native';

import { isWeb } from '@/core/platformFlags';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';

import { Icon } from './Icon';

/** How far below its place the hidden button waits. */
const HIDDEN_SHIFT = 100;

type Props = ScrollViewProps & {
  /**
   * If given, this ref replaces the component's own, so the caller and the button control the same
   * view.
   */
  scrollRef?: RefObject<ScrollView | null>;
  refreshComponent?: () => ReactElement<RefreshControlProps> | undefined;
  /**
   * Replaces the default scroll to the top, so a caller that passes this has to do the scrolling
   * itself.
   */
  onScrollToTopPress?: () => void;
  /** Lifts the button over what stands at the bottom of the comparison result. */
  isFromVS?: boolean;
  /** Has no effect. */
  isFooterShow?: boolean;
};

/** A scroll view whose to-top button shows when the reader turns back. */
export function ScrollToTopScrollView({
  children,
  scrollRef,
  bounces = true,
  refreshComponent,
  onScrollToTopPress,
  isFromVS = false,
  isFooterShow: _,
  onScroll,
  style,
  contentContainerStyle,
  ...rest
}: Props) {
  const ownRef = useRef<ScrollView>(null);
  const view = scrollRef ?? ownRef;
  // The offset at which the direction was last decided, or 0 near the top. It is a ref because
  // changing it needs no render.
  const reference = useRef(0);
  /** Where the reader is heading. The button shows on the way up. */
  const [direction, setDirection] = useState<'up' | 'down'>('down');
  // The initializer creates the value once, so renders don't reset a running animation.
  const [shift] = useState(() => new Animated.Value(HIDDEN_SHIFT));
  const isHidden = direction === 'down';

  // Runs on mount too, where the value is already at its target and nothing moves.
  useEffect(() => {
    Animated.timing(shift, {
      toValue: isHidden ? HIDDEN_SHIFT : 0,
      duration: 100,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();
  }, [isHidden, shift]);

  // Small movements are ignored until they add up to the threshold. With `bounces`, after a
  // decision at 400, an offset of 320 changes nothing, while 300 is 100 away, so the direction
  // becomes up and 300 the new reference.
  function handleScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void {
    onScroll?.(event);
    const { y } = event.nativeEvent.contentOffset;
    const threshold = bounces ? 100 : 10;
    // Near the top the button hides, whichever way the reader scrolls.
    if (y <= threshold) {
      setDirection('down');
      reference.current = 0;
    } else if (Math.abs(y - reference.current) >= threshold) {
      setDirection(y > reference.current ? 'down' : 'up');
      reference.current = y;
    }
  }

  // The opacity follows the shift: halfway, at 50, it is 0.5.
  const opacity = shift.interpolate({ inputRange: [0, HIDDEN_SHIFT], outputRange: [1, 0] });
  return (
    <>
      <ScrollView
        {...rest}
        ref={view}
        bounces={bounces}
        refreshControl={refreshComponent?.()}
        scrollEventThrottle={16}
        onScroll={handleScroll}
        style={[styles.view, style]}
        contentContainerStyle={[styles.content, contentContainerStyle]}
      >
        {children}
      </ScrollView>
      <Animated.View
        style={[styles.place, { bottom: isFromVS ? 40 : 16, opacity, transform: [{ translateY: shift }] }]}
        aria-hidden={isHidden}
        pointerEvents={isHidden ? 'none' : 'auto'}
      >
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="맨 위로"
          tabIndex={isHidden ? -1 : 0}
          style={styles.button}
          onPress={onScrollToTopPress ?? (() => setScrollToTop(view))}
        >
          <Icon name="to_top" color="black" />
        </Pressable>
      </Animated.View>
    </>
  );
}

const styles = StyleSheet.create({
  view: { height: '100%', backgroundColor: Colors.base.white },
  content: { paddingBottom: isWeb ? 0 : 48 },
  place: { position: 'absolute', right: 20 },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});
