import { useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { createObservable } from '@/core/state/observable';

import { focusModalLayer } from './focusModalLayer';
import { LayerArea } from './LayerArea';
import { ChangeLayersContext, type ShownLayer, type ShownLayers } from './OverlayLayer';
import { useModalCloseKeys } from './useModalCloseKeys';

const hasModal = createObservable(false);

/** For a question that comes by itself, and must not cover anything. */
export const useHasOpenModal = () => hasModal.useValue((isOpen) => isOpen);

/** Around the app's content, which every `OverlayLayer` within comes to lie above. */
export function OverlayHost({ children }: { children: ReactNode }) {
  const [layers, changeLayers] = useState<ShownLayers>([]);
  const top = layers.findLastIndex(({ isModal }) => isModal);
  useModalCloseKeys(layers);
  useLayoutEffect(() => {
    hasModal.set(top >= 0);
  }, [top]);

  return (
    <ChangeLayersContext value={changeLayers}>
      {/* A view of its own on Android too, or the shadows in it would rise above the layers. */}
      <View collapsable={false} aria-hidden={isCovered(top >= 0)} style={styles.app}>
        {children}
      </View>
      {layers.map((layer, index) => (
        // Notices can be read out below a dialog, too.
        <Layer key={layer.id} {...layer} isCovered={!!layer.isModal && index < top} />
      ))}
    </ChangeLayersContext>
  );
}

/** Keeps a phone's screen reader out. In a browser `focusModalLayer` does, which also keeps out the keys. */
const isCovered = (isBelow: boolean) => (isBelow && !isWeb) || undefined;

function Layer({
  isModal,
  isHidden,
  onEscape,
  isCovered: isBelow,
  children,
}: ShownLayer & { isCovered: boolean }) {
  const view = useRef<ViewInstance>(null);
  useLayoutEffect(() => (isModal ? focusModalLayer(view.current!) : undefined), [isModal]);
  return (
    <LayerArea
      ref={view}
      isModal={isModal}
      aria-hidden={isCovered(isBelow)}
      onAccessibilityEscape={onEscape}
      style={isHidden && styles.hidden}
    >
      {children}
    </LayerArea>
  );
}

const styles = StyleSheet.create({ app: { flex: 1 }, hidden: { display: 'none' } });
