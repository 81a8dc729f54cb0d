import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from '@/core/navigation/navigation';

import type { ShownLayers } from './OverlayLayer';

/** The Escape key closes the uppermost modal layer, and the browser's back button the dialogs of the screen it leaves. */
export function useLayerKeys(layers: ShownLayers): void {
  const escape = useEffectEvent(() => layers.findLast(({ isModal }) => isModal)?.onEscape?.());
  const goBack = useEffectEvent(() => layers.forEach(({ onGoBack }) => onGoBack?.()));

  useEffect(() => {
    const pressKey = ({ key }: KeyboardEvent) => key === 'Escape' && escape();
    window.addEventListener('keyup', pressKey);
    const unsubscribe = navigationRef.addListener('state', () => {
      // Only for the browser's buttons: code may open another screen under a dialog that stays.
      if (window.event?.type === 'popstate') goBack();
    });
    return () => {
      window.removeEventListener('keyup', pressKey);
      unsubscribe();
    };
  }, []);
}
