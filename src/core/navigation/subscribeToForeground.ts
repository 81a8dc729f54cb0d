import { AppState } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** Calls the listener whenever the app returns to the foreground. Returns a function that removes the listener. */
export function subscribeToForeground(listener: () => void): () => void {
  const appState = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener();
  });
  // After the back button, a browser may show the page as the user has left it, without a reload.
  const onPageShow = ({ persisted: isRestored }: PageTransitionEvent) => {
    if (isRestored) listener();
  };
  if (isWeb) window.addEventListener('pageshow', onPageShow);
  return () => {
    appState.remove();
    if (isWeb) window.removeEventListener('pageshow', onPageShow);
  };
}
