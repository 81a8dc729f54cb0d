import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { isWeb } from '@/core/config/platformFlags';

import { addBackKeyHandler } from './backKey';

/**
 * Lets a screen handle Android's back key while it is focused. `goBack` returns true if it has handled the key.
 * Otherwise the screen closes. Pass a `location` that changes when the user moves on inside the screen, such as in a
 * hosted page.
 */
export function useHardwareBack(goBack: () => boolean, location?: unknown): void {
  const navigation = useNavigation();
  const handleBackKey = useEffectEvent(() => navigation.isFocused() && goBack());
  useEffect(() => {
    if (isWeb) return;
    return addBackKeyHandler(() => handleBackKey());
    // The newest handler is called first. Adding this one again puts it before those that React Navigation has added.
  }, [location]);
}
