import { useImperativeHandle, useState } from 'react';

import { useTimers } from '@/core/useTimers';

import { RESULT_DURATION, type LoadingStatus } from './LoadingAnimation';
import { LoadingBackdrop } from './LoadingBackdrop';
import { OverlayLayer } from './OverlayLayer';

type LoadingOverlayHandle = {
  show: () => void;
  close: () => void;
  update: (change: { status?: LoadingStatus }) => void;
};

let mountedView: LoadingOverlayHandle | null = null;

/**
 * Covers the whole app while the user waits for a request. It works outside of components, too. `update` shows whether
 * the request has succeeded or failed, and closes the overlay 700 ms later. Components mostly use `useLoadingOverlay`,
 * which covers only their screen.
 */
export const LoadingOverlay = {
  show: (): void => mountedView?.show(),
  close: (): void => mountedView?.close(),
  update: (change: { status?: LoadingStatus } = {}): void => mountedView?.update(change),
  setRef: (view: LoadingOverlayHandle | null = null): void => {
    mountedView = view;
  },
};

/** Renders what `LoadingOverlay` shows. `AppContainer` mounts it once. */
export function LoadingOverlayView() {
  const [isLoading, setIsLoading] = useState(false);
  const [status, setStatus] = useState<LoadingStatus>('loading');
  const timers = useTimers({ close: RESULT_DURATION });

  function show(): void {
    timers.cancel('close');
    setIsLoading(true);
  }

  function close(): void {
    timers.cancel('close');
    setIsLoading(false);
    setStatus('loading');
  }

  /** Shows if the request has succeeded or failed. The overlay closes when the animation for that has ended. */
  function update({ status: newStatus = 'loading' }: { status?: LoadingStatus }): void {
    show();
    setStatus(newStatus);
    timers.set('close', close);
  }

  useImperativeHandle(LoadingOverlay.setRef, () => ({ show, close, update }));

  if (!isLoading) return null;
  return (
    <OverlayLayer layer="loading" isModal onEscape={close}>
      <LoadingBackdrop status={status} />
    </OverlayLayer>
  );
}
