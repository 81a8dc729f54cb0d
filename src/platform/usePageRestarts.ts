import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * For web views: the system may stop a page to free memory, and the web view stays white. In that case, call
 * `restart`. It changes `page.key`. Use this as the key of the web view, to create a new one. While `page.isWaiting`
 * is true, render no web view.
 */
export function usePageRestarts(url = '') {
  const [page, setPage] = useState({ key: 0, url, isWaiting: false });

  useEffect(() => {
    if (!page.isWaiting) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') setPage((current) => ({ ...current, isWaiting: false }));
    });
    return () => listener.remove();
  }, [page.isWaiting]);

  function restart(newUrl = url): void {
    // In the background, the system would soon stop the new page as well. So wait until the app is active again.
    const isInBackground = AppState.currentState !== 'active';
    setPage({ key: page.key + 1, url: newUrl, isWaiting: isInBackground });
  }

  return { page, restart };
}
