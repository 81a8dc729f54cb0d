import { useEffect, useEffectEvent } from 'react';

import { addBackKeyHandler } from '@/core/navigation/backKey';

import type { ShownLayers } from './OverlayLayer';

/** Lets Android's back key close only the uppermost modal layer. */
export function useModalCloseKeys(layers: ShownLayers): void {
  const topModal = layers.findLast(({ isModal }) => isModal);
  // Some modals only have `onEscape`, which then also handles the back key.
  const closeTopModal = useEffectEvent(() => (topModal?.onGoBack ?? topModal?.onEscape)?.());
  const isModalOpen = topModal !== undefined;

  useEffect(() => {
    if (!isModalOpen) return undefined;
    const handleBackKey = () => {
      closeTopModal();
      return true; // The key is handled, so nothing below the modal reacts to it.
    };
    // `isAbove` puts this handler before those of the screens.
    return addBackKeyHandler(handleBackKey, { isAbove: true });
  }, [isModalOpen]);
}
