import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { isWeb } from '@/core/config/platformFlags';

import { addBackKeyHandler } from './backKey';

/** Lets a screen handle Android's back key while it is focused. */
export function useHardwareBack(
  /** Returns true if it has handled the key. Otherwise the screen closes. */
  goBack: () => boolean,
  /** The page that the screen shows, if the user can move between pages inside the screen. */
  location?: unknown,
): void {
  const navigation = useNavigation();
  const handleBackKey = useEffectEvent(() => navigation.isFocused() && goBack());
  useEffect(() => {
    if (isWeb) return;
    return addBackKeyHandler(() => handleBackKey());
    // The newest handler is called first, and React Navigation may have added one meanwhile. So add this one again
    // whenever the screen shows another page.
  }, [location]);
}
