import { use, useId, useLayoutEffect, useState, useSyncExternalStore, type ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { getOverlayLevel, type OverlayName } from './overlayOrder';

type LayerProps = {
  layer: OverlayName;
  /** Nothing below can be used while this layer is there. */
  isModal?: boolean;
  children: ReactNode;
};

export type OverlayLayerProps = LayerProps & {
  /** Sheets and dialogs of screens cover it. */
  isBelowModals?: boolean;
  /** The Escape key of the web build, while the layer is modal. */
  onEscape?: () => void;
};

type Guest = { host: string; modal: ReactNode };
type Stage = { outlets: string[]; layers: LayerProps[]; guests: Guest[] };

let stage: Stage = { outlets: [], layers: [], guests: [] };
const listeners = new Set<() => void>();

function change(changes: Partial<Stage>): void {
  stage = { ...stage, ...changes };
  listeners.forEach((listener) => listener());
}

function watch(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const hasOpenModal = (): boolean => stage.outlets.length > 0;

/**
 * A layer over the whole app. Touches beside its content go to what lies below. On a phone a modal is a window of its
 * own, above the app's: while one is open, the layer is rendered in there.
 */
export function OverlayLayer({ layer, isModal, isBelowModals = false, children }: OverlayLayerProps) {
  const isCovered = useSyncExternalStore(watch, hasOpenModal) && !isBelowModals;

  useLayoutEffect(() => {
    if (isBelowModals) return;
    const shown = { layer, isModal, children };
    change({ layers: [...stage.layers, shown] });
    return () => change({ layers: stage.layers.filter((other) => other !== shown) });
  }, [layer, isModal, isBelowModals, children]);

  // Hidden, not removed: an animation stops when its last view goes.
  return (
    <Layer layer={layer} isModal={isModal} style={isCovered && styles.hidden}>
      {children}
    </Layer>
  );
}

/** iOS shows a modal that opens over another one only from within that. */
export function FromOpenModal({ children }: { children: ReactNode }) {
  const [host] = useState(() => stage.outlets.at(-1));
  const isHosted = useSyncExternalStore(watch, () => stage.outlets.some((outlet) => outlet === host));

  useLayoutEffect(() => {
    if (!host || !isHosted) return;
    const guest = { host, modal: children };
    change({ guests: [...stage.guests, guest] });
    return () => change({ guests: stage.guests.filter((other) => other !== guest) });
  }, [host, isHosted, children]);

  return isHosted ? null : children;
}

/** The place for the layers in a modal. The modal that opened last renders them. */
export function OverlayOutlet() {
  const id = useId();
  const insets = use(SafeAreaInsetsContext);
  const layers = useSyncExternalStore(watch, () => (stage.outlets.at(-1) === id ? stage.layers : null));
  const guest = useSyncExternalStore(watch, () => stage.guests.find(({ host }) => host === id)?.modal);

  useLayoutEffect(() => {
    change({ outlets: [...stage.outlets, id] });
    return () => change({ outlets: stage.outlets.filter((outlet) => outlet !== id) });
  }, [id]);

  return (
    <>
      {guest}
      {layers?.map((shown) => (
        <Layer
          key={shown.layer}
          {...shown}
          style={shown.layer === 'toast' && { bottom: insets?.bottom ?? 0 }}
        />
      ))}
    </>
  );
}

const Layer = ({ layer, isModal, style, children }: LayerProps & { style: ViewStyle | false }) => (
  <View
    style={[StyleSheet.absoluteFill, { zIndex: getOverlayLevel(layer) }, style]}
    pointerEvents="box-none"
    accessibilityViewIsModal={isModal}
  >
    {children}
  </View>
);

const styles = StyleSheet.create({ hidden: { display: 'none' } });
