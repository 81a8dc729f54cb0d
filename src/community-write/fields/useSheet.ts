import { useState } from 'react';
import { Keyboard } from 'react-native';

/** The state of a sheet or a dialog. Pass `modalProps` to its `BottomPopup` or `CenterModal`. */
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
