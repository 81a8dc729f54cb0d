import { useState } from 'react';
import { Keyboard } from 'react-native';

/** A sheet or a dialog of the editor. `frame` is for its `BottomPopup` or `CenterModal`. */
export function useSheet() {
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);

  function open(): void {
    // Otherwise the keyboard would open again when the sheet closes, and cover the form.
    Keyboard.dismiss();
    setIsShow(true);
  }

  return { open, close, modalProps: { isShow, handleClose: close } };
}

export type Sheet = ReturnType<typeof useSheet>;
