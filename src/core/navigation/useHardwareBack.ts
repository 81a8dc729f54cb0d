import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { isWeb } from '@/core/config/platformFlags';

import { addBackKeyHandler } from './backKey';

/**
 * Lets a screen handle Android's back key while it is focused. `goBack` returns true if it has handled the key. If it
 * returns false, the screen closes. If the user can navigate inside the screen, such as in a hosted page, pass the
 * current page as the `location`.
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
