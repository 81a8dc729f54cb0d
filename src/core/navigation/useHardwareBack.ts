import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { isWeb } from '@/core/config/platformFlags';

import { addBackKeyHandler } from './backKey';

/**
 * Offers the hardware back key to a screen first, while it is in front. `takeStep` answers whether the screen
 * took the step; `place` is whatever changes when the screen, or a page that it hosts, moves on.
 */
export function useHardwareBack(takeStep: () => boolean, place?: unknown): void {
  const navigation = useNavigation();
  const pressBackKey = useEffectEvent(() => navigation.isFocused() && takeStep());
  useEffect(() => {
    if (isWeb) return;
    return addBackKeyHandler(() => pressBackKey());
    // A new offer for each place stays ahead of the navigator's.
  }, [place]);
}
