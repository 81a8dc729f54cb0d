import { useImperativeHandle, useState } from 'react';

import { OverlayLayer } from './OverlayLayer';
import { PopupCard, type PopupOptions } from './PopupCard';
import { showFailure } from './showFailure';

type PopupHandle = { show: (options: PopupOptions) => void; close: () => void };

let mountedView: PopupHandle | null = null;

/** Shows a message or a question in a dialog, with one or two buttons. A new dialog replaces the one that is open. */
export const Popup = {
  show: (options: PopupOptions): void => mountedView?.show(options),
  /** Changes only the given fields of the open dialog. But options with a button open a new dialog, like `show`. */
  update: (options: PopupOptions): void => mountedView?.show(options),
  close: (): void => mountedView?.close(),
  setRef: (view: PopupHandle | null = null): void => {
    mountedView = view;
  },
};

type Dialog = {
  isVisible: boolean;
  /** Counts the dialogs. It is the React key: each new dialog is mounted again, and so gets the focus. */
  openCount: number;
  options: PopupOptions;
};

const hasButton = ({ leftButtonTitle, rightButtonTitle }: PopupOptions) =>
  !!leftButtonTitle || !!rightButtonTitle;

/** Renders the dialog of `Popup`. `AppContainer` mounts it once. */
export function PopupView() {
  const [{ isVisible, openCount, options }, setDialog] = useState<Dialog>({
    isVisible: false,
    openCount: 0,
    options: {},
  });

  /** Opens a new dialog, or changes the dialog that is open if the options contain no button. */
  function show(newOptions: PopupOptions): void {
    setDialog((current) => {
      const isUpdate = current.isVisible && !hasButton(newOptions);
      if (isUpdate) return { ...current, options: { ...current.options, ...newOptions } };
      // The old options are dropped. Otherwise a button of the new dialog could run an action of the old one.
      return { isVisible: true, openCount: current.openCount + 1, options: newOptions };
    });
  }

  function close(): void {
    setDialog((current) => ({ isVisible: false, openCount: current.openCount, options: {} }));
  }

  /** Closes the dialog, and then runs the action of the pressed button. */
  function closeDialogAndRun(action?: () => unknown): void {
    close();
    options.callbackWithPopupClose?.();
    // The function that opened the dialog has ended long ago, so an error of the action has to be handled here.
    Promise.resolve(action?.()).catch((failure) => showFailure(failure, '오류가 발생했습니다.'));
  }

  useImperativeHandle(Popup.setRef, () => ({ show, close }));

  if (!isVisible) return null;
  return (
    <OverlayLayer key={openCount} layer="dialog" isModal onEscape={() => closeDialogAndRun()}>
      <PopupCard options={options} onClose={closeDialogAndRun} />
    </OverlayLayer>
  );
}
