import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * Helps a web view to show its page again after the system has ended the page's process. The web view stays white then.
 * Call `restart`, and render a new web view with `page.key` as its key. This normally happens while the app is in the
 * background, where the system would only end the new process again. So render no web view while `page.isWaiting`.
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
    const isInBackground = AppState.currentState !== 'active';
    setPage({ key: page.key + 1, url: newUrl, isWaiting: isInBackground });
  }

  return { page, restart };
}
