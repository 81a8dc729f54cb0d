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
 * Covers the whole app while the user waits for a request. To cover only the screen of a component, use
 * `useLoadingOverlay`.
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

  /** Shows that the request has succeeded or failed, and closes the overlay after this animation. */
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
