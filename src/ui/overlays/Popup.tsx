import { useImperativeHandle, useState } from 'react';
import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { OverlayLayer } from './OverlayLayer';
import { PopupCard, type PopupOptions } from './PopupCard';
import { useBackClose } from './useBackClose';

type PopupHandle = { show: (options: PopupOptions) => void; close: () => void };

let view: PopupHandle | null = null;

/** The app's one dialog. Showing another merges the given fields into what is shown. */
export const Popup = {
  show: (options: PopupOptions): void => view?.show(options),
  update: (options: PopupOptions): void => view?.show(options),
  close: (): void => view?.close(),
  setRef: (mounted: PopupHandle | null = null): void => {
    view = mounted;
  },
};

/** `opening` numbers the dialogs, so that one that follows another takes the focus and is read out. */
type Dialog = { isVisible: boolean; opening: number; options: PopupOptions };

/** Mounted once, by the app container. */
export function PopupView() {
  const [{ isVisible, opening, options }, setDialog] = useState<Dialog>({
    isVisible: false,
    opening: 0,
    options: {},
  });

  function show(changes: PopupOptions): void {
    // It would cover the buttons. A browser hides it by itself when the dialog takes the focus.
    if (!isVisible && !isWeb) Keyboard.dismiss();
    setDialog((shown) => ({
      isVisible: true,
      opening: shown.isVisible ? shown.opening : shown.opening + 1,
      options: { ...shown.options, ...changes },
    }));
  }

  function close(): void {
    setDialog((shown) => ({ isVisible: false, opening: shown.opening, options: {} }));
  }

  function leave(action?: () => void): void {
    close();
    options.callbackWithPopupClose?.();
    action?.();
  }

  useImperativeHandle(Popup.setRef, () => ({ show, close }));
  useBackClose(isVisible, () => {
    close();
    options.callbackWithBackKey?.();
  });

  if (!isVisible) return null;
  return (
    <OverlayLayer key={opening} layer="dialog" isModal onEscape={() => leave()}>
      <PopupCard options={options} onLeave={leave} />
    </OverlayLayer>
  );
}
