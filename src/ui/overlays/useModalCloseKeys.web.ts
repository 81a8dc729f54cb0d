import { useEffect, useEffectEvent } from 'react';

import { setBackHandler } from '@/platform/browserSteps';

import type { ShownLayers } from './OverlayLayer';

/** Lets the Escape key and the browser's back button close only the uppermost modal layer. */
export function useModalCloseKeys(layers: ShownLayers): void {
  const modals = layers.filter(({ isModal }) => isModal);
  const topModal = modals.at(-1);
  const handleEscape = useEffectEvent(() => topModal?.onEscape?.());
  // Some modals only have `onEscape`, which then also handles the back button.
  const handleBack = useEffectEvent(() => (topModal?.onGoBack ?? topModal?.onEscape)?.());
  const modalCount = modals.length;

  useEffect(() => {
    setBackHandler(modalCount > 0 ? () => handleBack() : undefined);
    if (modalCount === 0) return undefined;
    const handleKeyUp = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') handleEscape();
    };
    window.addEventListener('keyup', handleKeyUp);
    return () => window.removeEventListener('keyup', handleKeyUp);
  }, [modalCount]);
}
