import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * For pages in a web view. While the app is in the background, the system may end the process of a page, and the web
 * view stays white. Call `restart` then, and render a new web view with `run.number` as its key. In the background the
 * new page would only be ended again, so render none while `run.isWaiting`.
 */
export function usePageRestarts(url = '') {
  const [run, setRun] = useState({ number: 0, url, isWaiting: false });

  useEffect(() => {
    if (!run.isWaiting) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') setRun((current) => ({ ...current, isWaiting: false }));
    });
    return () => listener.remove();
  }, [run.isWaiting]);

  const restart = (newUrl = url) =>
    setRun({ number: run.number + 1, url: newUrl, isWaiting: AppState.currentState !== 'active' });

  return { run, restart };
}
