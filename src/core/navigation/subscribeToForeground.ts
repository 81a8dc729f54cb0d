import { AppState } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** Tells whenever the app comes back to the front. Returns how to stop. */
export function subscribeToForeground(tell: () => void): () => void {
  const appState = AppState.addEventListener('change', (state) => state === 'active' && tell());
  // The browser's back button may bring a page back whole, as it was left.
  const onPageShow = ({ persisted }: PageTransitionEvent) => persisted && tell();
  if (isWeb) window.addEventListener('pageshow', onPageShow);
  return () => {
    appState.remove();
    if (isWeb) window.removeEventListener('pageshow', onPageShow);
  };
}
