import { StyleSheet, View, type Insets } from 'react-native';

import { onAllSides } from './hitSlop';

/**
 * Makes a control react to touches next to it, too. Phones have the prop `hitSlop` for that, but browsers ignore it.
 * Render this inside the control: it is an invisible box that extends beyond the control's edges. The box lies behind
 * neighbouring controls, so that these get their own touches. An `EventButton` with a `hitSlop` already contains one.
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

const styles = StyleSheet.create({ margin: { position: 'absolute', zIndex: -1 } });
