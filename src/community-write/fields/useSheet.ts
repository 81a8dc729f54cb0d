import { useState } from 'react';
import { Keyboard } from 'react-native';

/** Opens and closes a `BottomPopup` or a `CenterModal`. Spread `modalProps` into it. */
export function useSheet() {
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);

  function open(): void {
    // If the keyboard stayed open, it would cover the form when the sheet closes.
    Keyboard.dismiss();
    setIsShow(true);
  }

  return { open, close, modalProps: { isShow, handleClose: close } };
}

export type Sheet = ReturnType<typeof useSheet>;
