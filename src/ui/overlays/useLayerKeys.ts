import { useEffect, useEffectEvent } from 'react';

import { offerBackKey } from '@/core/navigation/backKey';

import type { ShownLayers } from './OverlayLayer';

/** Android's back key closes the uppermost modal layer. A dialog passes it on to the screen, but not to a sheet. */
export function useLayerKeys(layers: ShownLayers): void {
  const modals = layers.filter(({ isModal }) => isModal);

  const pressBack = useEffectEvent(() => {
    let isDone = false;
    for (const { onGoBack, onEscape } of [...modals].reverse()) {
      if (!onGoBack) {
        if (!isDone) onEscape?.();
        return true;
      }
      onGoBack();
      isDone = true;
    }
    return false;
  });

  const isCovered = modals.length > 0;
  useEffect(() => (isCovered ? offerBackKey(() => pressBack(), { isAbove: true }) : undefined), [isCovered]);
}
