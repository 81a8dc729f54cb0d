import { useEffect } from 'react';

import { LoadingOverlay } from './LoadingOverlay';

let waiting = 0;

/** Shows the loading overlay while `isLoading`, and no longer than the component lives. The last to wait closes it. */
export function useLoadingOverlay(isLoading: boolean): void {
  useEffect(() => {
    if (!isLoading) return;
    waiting += 1;
    LoadingOverlay.show();
    return () => {
      waiting -= 1;
      if (waiting === 0) LoadingOverlay.close();
    };
  }, [isLoading]);
}
