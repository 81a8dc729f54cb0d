import { useEffect, useLayoutEffect, useRef, type ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, View } from 'react-native';

import { useVisibleArea } from '@/ui/keyboard/visibleArea';

import type { OverlayLayerProps } from './OverlayLayer';
import { getOverlayLevel } from './overlayOrder';
import { addPageLayer, isTopModal } from './pageLayers';

/** The z-index of React Native's modals in a browser. Overlays lie above them. */
const MODAL_LEVEL = 9999;

let openModals = 0;

export const hasOpenModal = (): boolean => openModals > 0;

export function OverlayLayer({
  layer,
  isModal = false,
  isBelowModals,
  onEscape,
  children,
}: OverlayLayerProps) {
  const view = useRef<View>(null);
  const level = getOverlayLevel(layer);
  const visibleArea = useVisibleArea();

  useLayoutEffect(
    () => addPageLayer(view.current as unknown as HTMLElement, { level, isModal }),
    [level, isModal],
  );

  useEffect(() => {
    if (!isModal) return;
    function pressKey(event: KeyboardEvent): void {
      if (event.key !== 'Escape' || !isTopModal(view.current as unknown as HTMLElement)) return;
      event.stopPropagation(); // A sheet below would close too.
      onEscape?.();
    }
    window.addEventListener('keyup', pressKey, true);
    return () => window.removeEventListener('keyup', pressKey, true);
  }, [isModal, onEscape]);

  return createPortal(
    <View
      ref={view}
      tabIndex={isModal ? -1 : undefined}
      style={[
        styles.page,
        { zIndex: isBelowModals ? MODAL_LEVEL - 1 : MODAL_LEVEL + level },
        // A notice must clear the on-screen keyboard. A dialog closes it by taking the focus.
        isModal ? styles.wholePage : visibleArea,
      ]}
      pointerEvents="box-none"
    >
      {children}
    </View>,
    document.body,
  );
}

export const FromOpenModal = ({ children }: { children: ReactNode }) => children;

/** A modal of a browser lies below the overlays by itself. */
export function OverlayOutlet() {
  useLayoutEffect(() => {
    openModals += 1;
    return () => {
      openModals -= 1;
    };
  }, []);
  return null;
}

const styles = StyleSheet.create({
  page: { position: 'fixed' as 'absolute', left: 0, right: 0 },
  wholePage: { top: 0, bottom: 0 },
});
