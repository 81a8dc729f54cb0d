import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/state/store';

/** Calls `save` when a form could get lost: in the background, after the session has expired, or while it is sent. */
export function useSaveDraftBeforeLoss(save: () => void, isSending = false): void {
  const isExpired = useAppSelector(({ auth }) => auth.isExpired);
  const screenKey = use(NavigationRouteContext)?.key;
  const saveIfOpen = useEffectEvent(() => {
    // A closed screen stays mounted until its animation ends. Its form was already sent, saved or discarded.
    const isClosed = !!screenKey && !getOpenScreens().some(({ key }) => key === screenKey);
    if (!isClosed) save();
  });

  // While the app is in the background, the system may end it, and a browser may close the page.
  useEffect(() => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== 'active') saveIfOpen();
    });
    return () => listener.remove();
  }, []);

  // After the session has expired, another member may sign in, which closes the form. And while the form is being sent,
  // the user may leave the screen.
  useEffect(() => {
    if (isExpired || isSending) saveIfOpen();
  }, [isExpired, isSending]);
}
