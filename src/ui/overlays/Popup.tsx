import { useImperativeHandle, useState } from 'react';

import { OverlayLayer } from './OverlayLayer';
import { PopupCard, type PopupOptions } from './PopupCard';
import { showFailure } from './showFailure';

type PopupHandle = { show: (options: PopupOptions) => void; close: () => void };

let view: PopupHandle | null = null;

/**
 * The app's one dialog. A call that names a button shows a dialog of its own, with nothing left of the one before.
 * Any other changes the given fields of the dialog that is shown.
 */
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

const hasButton = ({ leftButtonTitle, rightButtonTitle }: PopupOptions) =>
  !!leftButtonTitle || !!rightButtonTitle;

/** Mounted once, by the app container. */
export function PopupView() {
  const [{ isVisible, opening, options }, setDialog] = useState<Dialog>({
    isVisible: false,
    opening: 0,
    options: {},
  });

  function show(changes: PopupOptions): void {
    setDialog((shown) =>
      shown.isVisible && !hasButton(changes)
        ? { ...shown, options: { ...shown.options, ...changes } }
        : // An action inherited from another question would run on a tap that was meant for this one.
          { isVisible: true, opening: shown.opening + 1, options: changes },
    );
  }

  function close(): void {
    setDialog((shown) => ({ isVisible: false, opening: shown.opening, options: {} }));
  }

  function leave(action?: () => unknown): void {
    close();
    options.callbackWithPopupClose?.();
    // Whoever opened the dialog has gone on, and can't catch what fails now.
    Promise.resolve(action?.()).catch((failure) => showFailure(failure, '오류가 발생했습니다.'));
  }

  useImperativeHandle(Popup.setRef, () => ({ show, close }));

  if (!isVisible) return null;
  return (
    <OverlayLayer key={opening} layer="dialog" isModal onEscape={() => leave()}>
      <PopupCard options={options} onLeave={leave} />
    </OverlayLayer>
  );
}
