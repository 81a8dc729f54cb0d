import { useEffect, useEffectEvent } from 'react';

import { holdSteps } from '@/platform/browserSteps';

import type { ShownLayers } from './OverlayLayer';

/** The Escape key and the browser's back button close the uppermost modal layer, and that alone. */
export function useModalCloseKeys(layers: ShownLayers): void {
  const modals = layers.filter(({ isModal }) => isModal);
  const top = modals.at(-1);
  const escape = useEffectEvent(() => top?.onEscape?.());
  const goBack = useEffectEvent(() => (top?.onGoBack ?? top?.onEscape)?.());
  const { length } = modals;

  useEffect(() => {
    holdSteps(length > 0 ? () => goBack() : undefined);
    if (length === 0) return undefined;
    const pressKey = ({ key }: KeyboardEvent) => key === 'Escape' && escape();
    window.addEventListener('keyup', pressKey);
    return () => window.removeEventListener('keyup', pressKey);
  }, [length]);
}
