import { useEffect, useEffectEvent } from 'react';

import { addBackKeyHandler } from '@/core/navigation/backKey';

import type { ShownLayers } from './OverlayLayer';

/** Android's back key closes the uppermost modal layer, and that alone. */
export function useModalCloseKeys(layers: ShownLayers): void {
  const top = layers.findLast(({ isModal }) => isModal);
  const close = useEffectEvent(() => (top?.onGoBack ?? top?.onEscape)?.());
  const isCovered = top !== undefined;

  useEffect(() => {
    if (!isCovered) return undefined;
    const pressBack = () => {
      close();
      return true;
    };
    return addBackKeyHandler(pressBack, { isAbove: true });
  }, [isCovered]);
}
