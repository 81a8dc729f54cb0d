import { StyleSheet, View, type Insets } from 'react-native';

import { onAllSides } from './hitSlop';

/**
 * Replaces the prop `hitSlop`, which browsers ignore. Render this inside a control: it is an invisible box that extends
 * beyond the control's edges, so that touches next to the control count, too. An `EventButton` does this by itself.
 */
export function HitSlopArea({ hitSlop }: { hitSlop: Insets | number }) {
  const insets: Insets = typeof hitSlop === 'number' ? onAllSides(hitSlop) : hitSlop;
  const { top = 0, left = 0, bottom = 0, right = 0 } = insets;
  return <View style={[styles.margin, { top: -top, left: -left, bottom: -bottom, right: -right }]} />;
}

/**
 * The style for a control that contains a `HitSlopArea`. With any other z-index, the control would lift the invisible
 * box above its neighbours.
 */
export const hitSlopParentStyle = { zIndex: 'auto' as unknown as number };

const styles = StyleSheet.create({
  // The box lies behind the neighbouring controls, so that these get their own touches.
  margin: { position: 'absolute', zIndex: -1 },
});
