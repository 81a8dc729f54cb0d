import { cloneElement, useEffect, useEffectEvent, useRef, useState, type ReactElement } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import type { PullToRefreshProps } from './PullToRefresh';

const BADGE_SIZE = 36;
/** A refresh begins if the user has pulled the badge down by this many pixels. */
const REFRESH_DISTANCE = 56;
const MAX_DISTANCE = 84;
/** After a movement of fewer pixels, the direction of the finger is not certain yet. */
const MIN_MOVEMENT = 8;

/** Refreshes a scroll view when the user pulls it down. Meanwhile, a round badge follows the finger. */
export function PullToRefresh({ children, enabled = true, ...props }: PullToRefreshProps) {
  // In a browser, a scroll view passes itself as the child to its `refreshControl`, which has to render it. This adds
  // the badge to the content of the scroll view.
  const scrollView = children as ReactElement<ViewProps>;
  return cloneElement(
    scrollView,
    undefined,
    scrollView.props.children,
    enabled && <RefreshBadge {...props} />,
  );
}

/** The badge lies hidden above the scroll view until the user pulls the screen down. */
function RefreshBadge({ isRefreshing, onRefresh, progressViewOffset = 0 }: PullToRefreshProps) {
  const container = useRef<ViewInstance>(null);
  const [pullDistance, setPullDistance] = useState(0);
  const handleRelease = useEffectEvent((distance: number) => {
    setPullDistance(0);
    if (distance >= REFRESH_DISTANCE && !isRefreshing) onRefresh();
  });
  useEffect(() => {
    const scrollElement = (container.current as unknown as HTMLElement).parentElement!;
    return trackPulls(scrollElement, setPullDistance, (distance) => handleRelease(distance));
  }, []);

  const isPulled = pullDistance > 0;
  const isPulledFarEnough = pullDistance >= REFRESH_DISTANCE;
  const badgeOffset = isRefreshing ? REFRESH_DISTANCE : pullDistance;
  const badgePosition = {
    opacity: Math.min(badgeOffset / REFRESH_DISTANCE, 1),
    transform: [{ translateY: badgeOffset - BADGE_SIZE }],
    transitionDuration: isPulled ? '0ms' : '200ms',
  };
  return (
    <View ref={container} style={[styles.container, { top: progressViewOffset }]}>
      <View style={[styles.badge, badgePosition]}>
        {isRefreshing && <LoadingSpinner label="새로고침 중" />}
        {!isRefreshing && isPulled && (
          <View style={{ transform: [{ rotate: `${pullDistance * 4}deg` }] }}>
            <Icon name="reload" color={isPulledFarEnough ? Colors.primary.red_kavrin : Colors.base.grey400} />
          </View>
        )}
      </View>
    </View>
  );
}

/** Reports how far the user pulls an element down that is scrolled to its top. Returns a cleanup function. */
function trackPulls(
  scrollElement: HTMLElement,
  onPull: (distance: number) => void,
  onRelease: (distance: number) => void,
): () => void {
  /** Where the pull began. This is a copy, because Safari may change the touch object afterwards. */
  let start: { x: number; y: number } | undefined;
  let distance = 0;
  const endPull = (finalDistance: number) => {
    start = undefined;
    distance = 0;
    onRelease(finalDistance);
  };
  const cancelPull = () => endPull(0);
  const listeners = new AbortController();
  /** Calls `handle` for each event, with the fingers that touch the screen after the event. */
  const listenForTouches = (
    type: `touch${'start' | 'move' | 'end' | 'cancel'}`,
    handle: (touches: TouchList) => void,
  ) =>
    scrollElement.addEventListener(type, ({ touches }) => handle(touches), {
      passive: true,
      signal: listeners.signal,
    });

  listenForTouches('touchstart', (touches) => {
    cancelPull(); // A second finger ends the pull.
    const finger = touches[0];
    const isOnlyFinger = touches.length === 1;
    const isAtTop = scrollElement.scrollTop <= 0;
    if (finger && isOnlyFinger && isAtTop) start = { x: finger.clientX, y: finger.clientY };
  });
  listenForTouches('touchmove', (touches) => {
    const finger = touches[0];
    if (!start || !finger) return;
    const downwards = finger.clientY - start.y;
    const sideways = Math.abs(finger.clientX - start.x);
    const isSidewaysSwipe = distance === 0 && sideways > Math.max(downwards, MIN_MOVEMENT);
    const hasScrolled = scrollElement.scrollTop > 0;
    if (isSidewaysSwipe || hasScrolled) return cancelPull();
    // The badge moves half as far as the finger.
    distance = downwards > MIN_MOVEMENT ? Math.min(downwards / 2, MAX_DISTANCE) : 0;
    onPull(distance);
  });
  listenForTouches('touchend', () => endPull(distance));
  listenForTouches('touchcancel', cancelPull);
  // The browser must not reload the whole page when the user pulls it down.
  scrollElement.style.overscrollBehaviorY = 'contain';
  return () => listeners.abort();
}

const styles = StyleSheet.create({
  // Above sticky headers, whose `zIndex` is 10.
  container: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 11,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  badge: {
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: BADGE_SIZE / 2,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});
