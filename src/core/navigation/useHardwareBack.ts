import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * Offers the hardware back key to a screen first, while it is in front. `takeStep` answers whether the screen
 * took the step; `place` is whatever changes when the screen, or a page that it hosts, moves on.
 */
export function useHardwareBack(takeStep: () => boolean, place?: unknown): void {
  const navigation = useNavigation();
  const pressBackKey = useEffectEvent(() => navigation.isFocused() && takeStep());
  useEffect(() => {
    if (isWeb) return;
    const listener = BackHandler.addEventListener('hardwareBackPress', () => pressBackKey());
    return () => listener.remove();
    // The system asks the newest listener first. A new one for each place stays ahead of the navigator's.
  }, [place]);
}
