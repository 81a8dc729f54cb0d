import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { isWeb } from '@/core/config/platformFlags';

import { addBackKeyHandler } from './backKey';

/** Lets a screen handle Android's back key while it is focused. */
export function useHardwareBack(
  /** Returns true if it has handled the key. Otherwise the screen closes. */
  goBack: () => boolean,
  /** The current page, if the screen itself has several pages. */
  location?: unknown,
): void {
  const navigation = useNavigation();
  const handleBackKey = useEffectEvent(() => navigation.isFocused() && goBack());
  // The system calls the newest handler first, and React Navigation may have added one meanwhile. So add this handler
  // again whenever the screen shows another page.
  useEffect(() => {
    if (isWeb) return;
    return addBackKeyHandler(() => handleBackKey());
  }, [location]);
}
