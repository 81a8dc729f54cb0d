import { useState } from 'react';
import { Keyboard } from 'react-native';

/** Opens and closes a sheet or a dialog. Pass `modalProps` to the `BottomPopup` or `CenterModal`. */
export function useSheet() {
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);

  function open(): void {
    // Close the keyboard first. Otherwise, it would open again when the sheet closes, and cover the form.
    Keyboard.dismiss();
    setIsShow(true);
  }

  return { open, close, modalProps: { isShow, handleClose: close } };
}

export type Sheet = ReturnType<typeof useSheet>;
