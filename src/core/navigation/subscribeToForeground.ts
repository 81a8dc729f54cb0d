import { AppState } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** Calls the listener whenever the app returns to the foreground. Returns a function that ends this. */
export function subscribeToForeground(listener: () => void): () => void {
  const appState = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener();
  });
  // With the back button, a browser may show the page again as it was, without reloading it.
  const onPageShow = ({ persisted: isRestored }: PageTransitionEvent) => {
    if (isRestored) listener();
  };
  if (isWeb) window.addEventListener('pageshow', onPageShow);
  return () => {
    appState.remove();
    if (isWeb) window.removeEventListener('pageshow', onPageShow);
  };
}
