import { useEffect, useRef } from 'react';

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

/** Covers the app from the start, and from each new address, until the returned function is called, or the screen is left. */
export function useOverlayWhileLoading(address?: string): () => void {
  const isLoading = useRef(false);
  useEffect(() => {
    isLoading.current = true;
    LoadingOverlay.show();
    return () => {
      if (isLoading.current) LoadingOverlay.close();
    };
  }, [address]);
  return () => {
    isLoading.current = false;
    LoadingOverlay.close();
  };
}
