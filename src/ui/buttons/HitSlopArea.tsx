import { StyleSheet, View, type Insets } from 'react-native';

import { onAllSides } from './hitSlop';

/**
 * Does in browsers what `hitSlop` does on phones: the control also reacts to touches next to it. For that, this renders
 * an invisible box around the control. The box is behind the neighbours of the control, so that they get their own
 * touches. An `EventButton` renders this box itself if it has a `hitSlop`.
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
