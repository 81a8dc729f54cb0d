import { useEffect, useEffectEvent } from 'react';

import { holdSteps } from '@/core/navigation/browserSteps';

import type { ShownLayers } from './OverlayLayer';

/** The Escape key and the browser's back button close the uppermost modal layer, and that alone. */
export function useLayerKeys(layers: ShownLayers): void {
  const top = layers.findLast(({ isModal }) => isModal);
  const close = useEffectEvent(() => top?.onEscape?.());
  const isCovered = top !== undefined;

  useEffect(() => {
    holdSteps(isCovered ? () => close() : undefined);
    if (!isCovered) return undefined;
    const pressKey = ({ key }: KeyboardEvent) => key === 'Escape' && close();
    window.addEventListener('keyup', pressKey);
    return () => window.removeEventListener('keyup', pressKey);
  }, [isCovered]);
}
