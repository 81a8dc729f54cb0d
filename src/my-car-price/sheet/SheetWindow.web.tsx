/*
 * Slides a sheet in from the bottom edge and keeps it mounted until it has slid out again.
 * `isShow` sets the direction of the motion, `progress` holds its state from 0 (hidden) to 1
 * (open), and `isMounted` turns false only after the closing motion.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { OverlayLayer } from '@/ui/overlays/OverlayLayer';

import type { SheetWindowProps } from './SheetWindow';

/** In a browser a modal lies below the dialog, so the sheet is an overlay of its own. */
export function SheetWindow({ label, isShow, onClose, children }: SheetWindowProps) {
  const { width, height } = useScreenSize();
  const [progress] = useState(() => new Animated.Value(0));
  const [isMounted, setIsMounted] = useState(isShow);
  // Set during rendering, so that the sheet is mounted before the effect starts the motion. The
  // check of `isMounted` prevents an endless loop.
  if (isShow && !isMounted) setIsMounted(true);

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: isShow ? 1 : 0,
      duration: 250,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    });
    // If the sheet is reopened while it closes, the cleanup stops this motion. `finished` is then
    // false, and the sheet stays mounted.
    motion.start(({ finished }) => {
      if (finished && !isShow) setIsMounted(false);
    });
    return () => motion.stop();
  }, [isShow, progress]);

  if (!isMounted) return null;
  // With a height of 800, a progress of 0.25 gives an offset of 600.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  return (
    <OverlayLayer layer="formSheet" isModal onEscape={onClose}>
      <Animated.View style={[styles.window, { transform: [{ translateY }] }]}>
        <View role="dialog" aria-modal aria-label={label} tabIndex={-1} style={[styles.column, { width }]}>
          {children}
        </View>
      </Animated.View>
    </OverlayLayer>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: Colors.base.white },
  column: { flex: 1 },
});
