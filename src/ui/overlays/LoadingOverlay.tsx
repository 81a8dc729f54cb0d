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

let view: LoadingOverlayHandle | null = null;

/** Covers the app while the user waits for a request. `update` shows how it ended, then closes. */
export const LoadingOverlay = {
  show: (): void => view?.show(),
  close: (): void => view?.close(),
  update: (change: { status?: LoadingStatus } = {}): void => view?.update(change),
  setRef: (mounted: LoadingOverlayHandle | null = null): void => {
    view = mounted;
  },
};

/** Mounted once, by the app container. */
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

  function update({ status: next = 'loading' }: { status?: LoadingStatus }): void {
    show();
    setStatus(next);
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
