import { useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { createObservable } from '@/core/state/observable';

import { focusModalLayer } from './focusModalLayer';
import { LayerArea } from './LayerArea';
import { ChangeLayersContext, type ShownLayer, type ShownLayers } from './OverlayLayer';
import { useModalCloseKeys } from './useModalCloseKeys';

const isModalOpen = createObservable(false);

/** True while a sheet, dialog or other modal is open. A dialog that opens by itself can wait until this is false. */
export const useHasOpenModal = () => isModalOpen.useValue((isOpen) => isOpen);

/** Wraps the whole app. Renders the content of each `OverlayLayer` above all screens. */
export function OverlayHost({ children }: { children: ReactNode }) {
  const [layers, changeLayers] = useState<ShownLayers>([]);
  const topModalIndex = layers.findLastIndex(({ isModal }) => isModal);
  useModalCloseKeys(layers);
  useLayoutEffect(() => {
    isModalOpen.set(topModalIndex >= 0);
  }, [topModalIndex]);

  return (
    <ChangeLayersContext value={changeLayers}>
      {/* `collapsable={false}` keeps this view on Android. Otherwise shadows of the screens would cover the layers. */}
      <View collapsable={false} aria-hidden={toAriaHidden(topModalIndex >= 0)} style={styles.app}>
        {children}
      </View>
      {layers.map((layer, index) => (
        // A toast never counts as covered, so screen readers can read it aloud even while a dialog is above it.
        <Layer key={layer.id} {...layer} isCovered={!!layer.isModal && index < topModalIndex} />
      ))}
    </ChangeLayersContext>
  );
}

/** Hides covered content from the screen reader of a phone. In browsers, `focusModalLayer` does that. */
const toAriaHidden = (isCovered: boolean) => (isCovered && !isWeb) || undefined;

/** Renders one layer. A modal layer gets the focus when it opens. */
function Layer({ isModal, isHidden, onEscape, isCovered, children }: ShownLayer & { isCovered: boolean }) {
  const view = useRef<ViewInstance>(null);
  useLayoutEffect(() => (isModal ? focusModalLayer(view.current!) : undefined), [isModal]);
  return (
    <LayerArea
      ref={view}
      isModal={isModal}
      aria-hidden={toAriaHidden(isCovered)}
      onAccessibilityEscape={onEscape}
      style={isHidden && styles.hidden}
    >
      {children}
    </LayerArea>
  );
}

const styles = StyleSheet.create({ app: { flex: 1 }, hidden: { display: 'none' } });
