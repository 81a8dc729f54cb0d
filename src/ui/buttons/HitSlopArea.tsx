import { StyleSheet, View, type Insets } from 'react-native';

/**
 * Browsers ignore `hitSlop`, so an invisible box around the control takes the touches there. It lies
 * below the neighbours: they keep their own touches.
 */
export function HitSlopArea({ hitSlop }: { hitSlop: Insets | number }) {
  const {
    top = 0,
    left = 0,
    bottom = 0,
    right = 0,
  } = typeof hitSlop === 'number'
    ? { top: hitSlop, left: hitSlop, bottom: hitSlop, right: hitSlop }
    : hitSlop;
  return <View style={[styles.margin, { top: -top, left: -left, bottom: -bottom, right: -right }]} />;
}

/** Style of the control: with a z-index of its own it would lift the margin over the neighbours. */
export const hitSlopParentStyle = { zIndex: 'auto' as unknown as number };

const styles = StyleSheet.create({ margin: { position: 'absolute', zIndex: -1 } });
