import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * The systems end the pages of an app in the background, and leave white. What calls `restart` then begins again in a
 * new web view, once the app is in front: earlier it would only be ended again.
 */
export function usePageRestarts(url = '') {
  const [run, setRun] = useState({ number: 0, url, isWaiting: false });

  useEffect(() => {
    if (!run.isWaiting) return;
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') setRun((last) => ({ ...last, isWaiting: false }));
    });
    return () => listener.remove();
  }, [run.isWaiting]);

  const restart = (at = url) =>
    setRun({ number: run.number + 1, url: at, isWaiting: AppState.currentState !== 'active' });

  return { run, restart };
}
