import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { getOverlayLevel, type OverlayName } from './overlayOrder';

export type OverlayLayerProps = {
  layer: OverlayName;
  /** Nothing below can be used while this layer is there. */
  isModal?: boolean;
  /** Sheets and dialogs of screens cover it. */
  isBelowModals?: boolean;
  /** The Escape key of the web build, while the layer is modal. */
  onEscape?: () => void;
  children: ReactNode;
};

/** A layer over the whole app. Touches beside its content go to what lies below. */
export function OverlayLayer({ layer, isModal, children }: OverlayLayerProps) {
  return (
    <View
      style={[StyleSheet.absoluteFill, { zIndex: getOverlayLevel(layer) }]}
      pointerEvents="box-none"
      accessibilityViewIsModal={isModal}
    >
      {children}
    </View>
  );
}
