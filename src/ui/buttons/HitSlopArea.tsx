import { StyleSheet, View, type Insets } from 'react-native';

import { onAllSides } from './hitSlop';

/**
 * An invisible box that extends beyond the edges of a control, so that touches next to the control count, too. Browsers
 * need it, because they ignore the prop `hitSlop`. An `EventButton` contains one already.
 */
export function HitSlopArea({ hitSlop }: { hitSlop: Insets | number }) {
  const insets: Insets = typeof hitSlop === 'number' ? onAllSides(hitSlop) : hitSlop;
  const { top = 0, left = 0, bottom = 0, right = 0 } = insets;
  return <View style={[styles.margin, { top: -top, left: -left, bottom: -bottom, right: -right }]} />;
}

/**
 * The style for a control that contains a `HitSlopArea`. With any other z-index, the invisible box would cover the
 * neighbouring controls.
 */
export const hitSlopParentStyle = { zIndex: 'auto' as unknown as number };

const styles = StyleSheet.create({
  // The box lies behind the neighbouring controls, so that these get their own touches.
  margin: { position: 'absolute', zIndex: -1 },
});
