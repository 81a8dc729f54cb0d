import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * Offers the hardware back key to the page first, while its screen is in front. `goBackInPage` answers
 * whether the page took the step; `place` is whatever changes when the page moves.
 */
export function usePageBackKey(goBackInPage: () => boolean, place?: unknown): void {
  const navigation = useNavigation();
  const pressBackKey = useEffectEvent(() => navigation.isFocused() && goBackInPage());
  useEffect(() => {
    if (isWeb) return;
    const listener = BackHandler.addEventListener('hardwareBackPress', () => pressBackKey());
    return () => listener.remove();
    // The system asks the newest listener first. A new one for each place stays ahead of the navigator's.
  }, [place]);
}
