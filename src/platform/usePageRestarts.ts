import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * The system may end the process of a web view's page, and the web view stays white. Then call `restart`, and render a
 * new web view with `page.key` as its key. While `page.isWaiting`, render no web view.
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
    // In the background, the system would soon end the new process as well. So wait until the app is active again.
    const isInBackground = AppState.currentState !== 'active';
    setPage({ key: page.key + 1, url: newUrl, isWaiting: isInBackground });
  }

  return { page, restart };
}
