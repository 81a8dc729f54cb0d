import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/state/store';

/** Calls it whenever what is being written may be lost with its form. */
export function useSaveBeforeLoss(keep: () => void, isSending = false): void {
  const isExpired = useAppSelector(({ auth }) => auth.isExpired);
  const screen = use(NavigationRouteContext)?.key;
  const keepNow = useEffectEvent(() => {
    // What still slides out was sent, saved or discarded.
    if (!screen || getOpenScreens().some(({ key }) => key === screen)) keep();
  });

  // The system may end the app now, or a browser the page.
  useEffect(() => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== 'active') keepNow();
    });
    return () => listener.remove();
  }, []);

  // At the login another member may sign in, and then the form closes. Nobody has to wait for the end of a sending.
  useEffect(() => {
    if (isExpired || isSending) keepNow();
  }, [isExpired, isSending]);
}
