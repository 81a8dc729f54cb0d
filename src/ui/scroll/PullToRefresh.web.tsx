import { cloneElement, useEffect, useEffectEvent, useRef, useState, type ReactElement } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import type { PullToRefreshProps } from './PullToRefresh';

const BADGE_SIZE = 36;
/** How far the badge has to come down for a refresh. It follows the finger at half its pace. */
const TRIGGER = 56;
const LONGEST_PULL = 84;
/** A finger has to travel this far before its direction counts. */
const SLOP = 8;

/** React Native's own control does nothing in browsers. The scroll view hands itself over as the child. */
export function PullToRefresh({ children, enabled = true, ...props }: PullToRefreshProps) {
  const scrollView = children as ReactElement<ViewProps>;
  return cloneElement(scrollView, undefined, scrollView.props.children, enabled && <Badge {...props} />);
}

function Badge({ isRefreshing, onRefresh, progressViewOffset = 0 }: PullToRefreshProps) {
  const place = useRef<ViewInstance>(null);
  const [pull, setPull] = useState(0);
  const release = useEffectEvent((distance: number) => {
    setPull(0);
    if (distance >= TRIGGER && !isRefreshing) onRefresh();
  });
  useEffect(() => {
    const scroller = (place.current as unknown as HTMLElement).parentElement!;
    return followPulls(scroller, setPull, (distance) => release(distance));
  }, []);

  const drop = isRefreshing ? TRIGGER : pull;
  const motion = {
    opacity: Math.min(drop / TRIGGER, 1),
    transform: [{ translateY: drop - BADGE_SIZE }],
    transitionDuration: pull > 0 ? '0ms' : '200ms',
  };
  return (
    <View ref={place} style={[styles.place, { top: progressViewOffset }]}>
      <View style={[styles.badge, motion]}>
        {isRefreshing && <LoadingSpinner label="새로고침 중" />}
        {!isRefreshing && pull > 0 && (
          <View style={{ transform: [{ rotate: `${pull * 4}deg` }] }}>
            <Icon name="reload" color={pull >= TRIGGER ? Colors.primary.red_kavrin : Colors.base.grey400} />
          </View>
        )}
      </View>
    </View>
  );
}

/** Reports how far one finger pulls down from the very top. Returns what ends the watch. */
function followPulls(
  scroller: HTMLElement,
  onPull: (distance: number) => void,
  onRelease: (distance: number) => void,
): () => void {
  // Safari may go on changing the touch itself.
  let start: { x: number; y: number } | undefined;
  let distance = 0;
  const finish = (reached: number) => {
    start = undefined;
    distance = 0;
    onRelease(reached);
  };
  const watch = new AbortController();
  const listen = (
    type: `touch${'start' | 'move' | 'end' | 'cancel'}`,
    handle: (touches: TouchList) => void,
  ) =>
    scroller.addEventListener(type, ({ touches }) => handle(touches), {
      passive: true,
      signal: watch.signal,
    });

  listen('touchstart', ({ length, 0: touch }) => {
    finish(0);
    if (touch && length === 1 && scroller.scrollTop <= 0) start = { x: touch.clientX, y: touch.clientY };
  });
  listen('touchmove', (touches) => {
    if (!start || !touches[0]) return;
    const down = touches[0].clientY - start.y;
    const aside = Math.abs(touches[0].clientX - start.x);
    const isSwipe = distance === 0 && aside > Math.max(down, SLOP);
    if (isSwipe || scroller.scrollTop > 0) return finish(0);
    distance = down > SLOP ? Math.min(down / 2, LONGEST_PULL) : 0;
    onPull(distance);
  });
  listen('touchend', () => finish(distance));
  listen('touchcancel', () => finish(0));
  // Otherwise the same pull makes the browser reload the whole page.
  scroller.style.overscrollBehaviorY = 'contain';
  return () => watch.abort();
}

const styles = StyleSheet.create({
  // Above sticky headers, which stand at 10.
  place: { position: 'absolute', left: 0, right: 0, zIndex: 11, alignItems: 'center', pointerEvents: 'none' },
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
